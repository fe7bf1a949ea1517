#pragma once
// Shows which part of something long is in view, and moves it.
#include "engine/ui/controls/SlideControl.h"

namespace engine {

class Scrollbar : public SlideControl {
public:
    float Value() const { return value_; }  // 0 to 1
    void SetValue(float value);
    float Size() const { return size_; }  // of the handle, as a share of the track
    void SetSize(float size);             // never too small for a finger

    void OnFieldsChanged() override { Show(); }

protected:
    void MoveTo(float share) override;

private:
    static constexpr float kLeastSize = 0.08f;
    void Show();
    float value_ = 0, size_ = 0.2f;
};

}  // namespace engine
