#pragma once
// Shows how many medals a chapter requires, and plays an animation when the player has them.
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

namespace engine {
class Text;
}

class CareerChapterLockPanel : public engine::Component {
public:
    engine::Event<CareerChapterLockPanel*> OnUnlockAnimationCompleted;
    engine::Ref<engine::Text> RequiredMedalsText;  // set by the scene
    bool isAnimating = false;

    void Setup(int requiredStars);
    void Show() {}
    void StartUnlockAnimation();
    void UnlockAnimationEnded();  // called by that animation
};
