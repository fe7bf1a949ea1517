#pragma once
// The small badges of one offer in several places, which are shown and hidden together.
#include <string>
#include <vector>

#include "promotions/game/carousel/SmallBadge.h"

class VazizoPromoCarouselData {
public:
    struct BadgeData : SmallBadge {
        float remainingTime = 0, cooldown = 0, exitAnimTime = 0;  // seconds
        bool triggeredExitAnim = false;

        void ResetRemainingTime() { remainingTime = cooldown + exitAnimTime; }
        void DecreaseTime(float deltaTime) { remainingTime -= deltaTime; }
    };

    explicit VazizoPromoCarouselData(std::string id) : promoId(std::move(id)) {}

    const std::string promoId;

    void AddBadge(UIPromoBadgeController* controller, engine::SceneObject* badge);  // one for each controller
    void SetCooldown(float seconds);
    void Activate();
    void SetFixedState(bool fix);  // true: they stay
    bool Update(float deltaTime);  // true: the time of a badge is up
    void Deactivate();

private:
    std::vector<BadgeData> badges_;
    bool fix_ = false;
};
