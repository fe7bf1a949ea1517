#pragma once
// Moves the opacity of the canvas group on the same object towards a value, always at the same speed.
#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
}

class CanvasGroupAlphaAnimatorScript : public engine::Component {
public:
    float alpha = 1;                           // where it goes
    float completeAlphaAnimationDuration = 0;  // seconds from 0 to 1; 0: at once
    bool autoDisableWhenZero = false;          // the object is switched off when nothing shows

    void SetAlpha(float newAlpha);  // at once
    void AnimateAlpha(float newAlpha) { alpha = newAlpha; }

    void OnFrame() override;

private:
    engine::CanvasGroup* Group();
    engine::Ref<engine::CanvasGroup> myCanvasGroup_;
};
