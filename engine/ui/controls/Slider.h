#pragma once
// Picks a number by a handle on a track.
#include "engine/ui/controls/SlideControl.h"

namespace engine {

class Slider : public SlideControl {
public:
    Ref<RectTransform> fill;  // reaches from the track's beginning to the handle
    bool wholeNumbers = false;

    float Least() const { return least_; }
    void SetLeast(float least);
    float Most() const { return most_; }
    void SetMost(float most);
    float Value() const { return value_; }
    void SetValue(float value);  // within its bounds
    float NormalizedValue() const { return InverseLerp(least_, most_, value_); }
    void SetNormalizedValue(float share) { SetValue(Lerp(least_, most_, share)); }

    void OnFieldsChanged() override { Show(); }

protected:
    void MoveTo(float share) override { SetNormalizedValue(share); }

private:
    void Show();
    float least_ = 0, most_ = 1, value_ = 0;
};

}  // namespace engine
