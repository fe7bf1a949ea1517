#pragma once
// Fills or drains the image on the same object at an even pace, and colours it by how full it is.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class ImageFillerAnimatorScript : public engine::Component {
public:
    float fillAmount = 1;                     // the image's fill moves towards this
    float completeFillAnimationDuration = 1;  // seconds from empty to full
    engine::Color emptyColor, fullColor;

    void SetFill(float value) { AnimateFillFromTo(value, value); }
    void AnimateFill(float value) { fillAmount = value; }
    void AnimateFillFromTo(float start, float end);
    void AnimateFillFromToDealyed(float start, float end);  // after half a second

    void OnFrame() override;

private:
    void ShowFill(float value);
    engine::Routine SweepLater(float start, float end);

    engine::RoutineHandle delayed_;
};
