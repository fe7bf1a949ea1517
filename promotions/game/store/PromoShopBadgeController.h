#pragma once
// Slides an offer's graphic through the shop. While it moves, nothing can be bought.
#include "promotions/game/store/JuskPromoBadgeShopInterface.h"

namespace engine {
class Animator;
}

class PromoShopBadgeController : public JuskPromoBadgeShopInterface {
public:
    engine::Ref<engine::Animator> animator;

    bool IsInIdleState() const override;
    float ExitAnimationDuration() const override;
    void SetupPrices(const std::string& productId) override;
    void SetupIdleEnterAnimationEvent(Action action) override;
    void SetButtonUnlockedState(bool value) override { value ? UnlockBuyButtons() : LockBuyButtons(); }
    void SetPromoGfx(UIPromoGfx* promoGfx) override;
    void SetupCustomGfx() override;
    void ForceIdleState() override;
    void TriggerEnterAnimation(bool advanceForward) override;
    void TriggerExitAnimation(bool advanceForward) override;

    void IdleEnterAnimationEvent();
    void UnlockBuyButtons();
    void LockBuyButtons();

private:
    engine::Ref<UIPromoGfx> promoGfx_;
    Action idleEnterAction_;
};
