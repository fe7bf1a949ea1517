#include "promotions/game/panels/UIPromoBadgeController.h"

#include "engine/scene/Type.h"
#include "promotions/game/panels/BadgeClips.h"

DESCRIBE(UIPromoBadgeController) {
    FIELDS(isVisibilityLocked);
    type.Needs<engine::Animator>();
}

void UIPromoBadgeController::OnShow() {
    if (isVisibilityLocked) return;
    Owner().SetActive(true);
    Get<engine::Animator>()->Play("Enter", 0, 0);
}

void UIPromoBadgeController::Hide() {
    Owner().SetActive(false);
}

void UIPromoBadgeController::StartExitAnim() {
    Get<engine::Animator>()->Play("Exit", 0, 0);
}

float UIPromoBadgeController::GetExitAnimationDuration() const {
    return ExitClipLength(Get<engine::Animator>());
}
