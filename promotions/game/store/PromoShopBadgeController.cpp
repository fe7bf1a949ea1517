#include "promotions/game/store/PromoShopBadgeController.h"

#include "engine/scene/Type.h"
#include "promotions/game/panels/BadgeClips.h"
#include "promotions/game/panels/UIPromoGfx.h"

DESCRIBE(PromoShopBadgeController) {
    FIELDS(animator);
    METHODS(IdleEnterAnimationEvent);
}

bool PromoShopBadgeController::IsInIdleState() const {
    return animator->Current().Is("Idle");
}

float PromoShopBadgeController::ExitAnimationDuration() const {
    return ExitClipLength(animator);
}

// Badges with the same animator share the clip, so the event is added only once.
void PromoShopBadgeController::SetupIdleEnterAnimationEvent(Action action) {
    idleEnterAction_ = std::move(action);
    for (const auto& clip : animator->Clips()) {
        if (!engine::Lower(clip->Name()).ends_with("idle")) continue;
        if (clip->Events().empty()) clip->AddEvent({0, "IdleEnterAnimationEvent", {}});
        return;
    }
}

void PromoShopBadgeController::IdleEnterAnimationEvent() {
    UnlockBuyButtons();
    if (idleEnterAction_) idleEnterAction_();
}

void PromoShopBadgeController::ForceIdleState() {
    animator->SetTrigger("ForceIdle");
    UnlockBuyButtons();
}

void PromoShopBadgeController::TriggerEnterAnimation(bool advanceForward) {
    animator->SetTrigger(advanceForward ? "EnterFromRight" : "EnterFromLeft");
    LockBuyButtons();
}

void PromoShopBadgeController::TriggerExitAnimation(bool advanceForward) {
    animator->SetTrigger(advanceForward ? "ExitToLeft" : "ExitToRight");
    LockBuyButtons();
}

// ---- Calls that are passed on to the graphic

void PromoShopBadgeController::SetPromoGfx(UIPromoGfx* promoGfx) {
    if (promoGfx) promoGfx_ = promoGfx;
}

void PromoShopBadgeController::SetupPrices(const std::string& productId) {
    if (promoGfx_) promoGfx_->SetupPrices(productId);
}

void PromoShopBadgeController::SetupCustomGfx() {
    if (promoGfx_) promoGfx_->SetupCustomGfx();
}

void PromoShopBadgeController::UnlockBuyButtons() {
    if (promoGfx_) promoGfx_->UnlockBuyButtons();
}

void PromoShopBadgeController::LockBuyButtons() {
    if (promoGfx_) promoGfx_->LockBuyButtons();
}
