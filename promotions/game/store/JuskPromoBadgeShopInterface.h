#pragma once
// The interface through which the shop's carousel controls the big badge of an offer.
#include <functional>
#include <string>

#include "engine/scene/Component.h"

class UIPromoGfx;

class JuskPromoBadgeShopInterface : public engine::Component {
public:
    using Action = std::function<void()>;

    virtual bool IsInIdleState() const = 0;
    virtual float ExitAnimationDuration() const = 0;  // seconds
    virtual void SetupPrices(const std::string& productId) = 0;
    virtual void SetupIdleEnterAnimationEvent(Action action) = 0;  // called when it stops moving
    virtual void SetButtonUnlockedState(bool value) = 0;
    virtual void SetPromoGfx(UIPromoGfx* promoGfx) = 0;
    virtual void SetupCustomGfx() = 0;
    virtual void ForceIdleState() = 0;
    virtual void TriggerEnterAnimation(bool advanceForward) = 0;
    virtual void TriggerExitAnimation(bool advanceForward) = 0;

    // For a badge that has no graphic.
    virtual void SetupLanguageContents() {}
    virtual void SetupTimer(double /*remainingTime*/) {}
    virtual void SetupButtonAction(Action /*action*/) {}
};
