#include "promotions/game/carousel/VazizoPromoCarouselData.h"

void VazizoPromoCarouselData::AddBadge(UIPromoBadgeController* controller, engine::SceneObject* badge) {
    if (!controller || !badge) return;
    std::erase_if(badges_, [&](const BadgeData& earlier) { return earlier.controller.Get() == controller; });
    badges_.push_back({{controller, badge}, 0, 0, controller->GetExitAnimationDuration()});
}

void VazizoPromoCarouselData::SetCooldown(float seconds) {
    for (BadgeData& badge : badges_) {
        badge.cooldown = seconds;
        badge.ResetRemainingTime();
    }
}

void VazizoPromoCarouselData::Activate() {
    for (BadgeData& badge : badges_) {
        badge.ResetRemainingTime();
        badge.Appear();
    }
}

void VazizoPromoCarouselData::SetFixedState(bool fix) {
    fix_ = fix;
    if (!fix) return;
    for (BadgeData& badge : badges_) badge.ResetRemainingTime();
}

bool VazizoPromoCarouselData::Update(float deltaTime) {
    if (fix_) return false;
    bool isUp = false;
    for (BadgeData& badge : badges_) {
        badge.DecreaseTime(deltaTime);
        if (!badge.triggeredExitAnim && badge.remainingTime <= badge.exitAnimTime) {
            badge.triggeredExitAnim = true;
            badge.controller->StartExitAnim();
        }
        isUp |= badge.remainingTime <= 0;
    }
    return isUp;
}

void VazizoPromoCarouselData::Deactivate() {
    for (const BadgeData& badge : badges_) badge.Hide();
}
