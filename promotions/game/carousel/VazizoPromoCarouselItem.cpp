#include "promotions/game/carousel/VazizoPromoCarouselItem.h"

// The time until the exit animation begins stays the same.
void VazizoPromoCarouselItem::SetExitAnimDuration(float seconds) {
    remainingTime_ += seconds - exitAnimDuration_;
    exitAnimDuration_ = seconds;
}

void VazizoPromoCarouselItem::NotifyActivation(bool advanceForward) {
    ResetLogic();
    ShowBadge(advanceForward);
}

void VazizoPromoCarouselItem::ResetLogic() {
    triggeredExitAnim_ = logicIsPaused_ = false;
    remainingTime_ = cooldown_ + exitAnimDuration_;
}

void VazizoPromoCarouselItem::Update(float deltaTime) {
    if (carousel_.GetPresentableItems().size() == 1 && !triggeredExitAnim_) {
        remainingTime_ = cooldown_ + exitAnimDuration_;
        return;
    }
    if (logicIsPaused_) return;
    remainingTime_ -= deltaTime;
    if (!triggeredExitAnim_ && remainingTime_ <= exitAnimDuration_) {
        triggeredExitAnim_ = true;
        TriggerBadgeExitAnimation(willAutomaticallyAdvanceForward_);
    }
    if (remainingTime_ <= 0) Deactivate(willAutomaticallyAdvanceForward_);
}

void VazizoPromoCarouselItem::RequestNextItem(bool advanceForward) {
    if (triggeredExitAnim_) return;
    willAutomaticallyAdvanceForward_ = advanceForward;
    remainingTime_ = exitAnimDuration_;
}

void VazizoPromoCarouselItem::Deactivate(bool advanceForward) {
    HideBadge();
    OnDeactivated(advanceForward);
    willAutomaticallyAdvanceForward_ = true;
}
