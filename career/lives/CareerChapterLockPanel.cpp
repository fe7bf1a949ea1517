#include "career/lives/CareerChapterLockPanel.h"

#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"

DESCRIBE(CareerChapterLockPanel) {
    FIELDS(RequiredMedalsText, isAnimating);
    METHODS(Setup, StartUnlockAnimation, UnlockAnimationEnded);
    type.Needs<engine::CanvasGroup>();
}

void CareerChapterLockPanel::Setup(int requiredStars) {
    Get<engine::CanvasGroup>()->SetAlpha(1);
    RequiredMedalsText->SetText(engine::Str("x", requiredStars));
    Get<engine::Animator>()->Play("Idle");
    isAnimating = false;
}

void CareerChapterLockPanel::StartUnlockAnimation() {
    isAnimating = true;
    Get<engine::Animator>()->Play("UnlockBarrierAnimation", 0, 0);
}

void CareerChapterLockPanel::UnlockAnimationEnded() {
    isAnimating = false;
    OnUnlockAnimationCompleted.Invoke(this);
}
