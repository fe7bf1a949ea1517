#pragma once
// An offer in a carousel of small badges. No screen has such a carousel.
#include "promotions/game/carousel/SmallBadge.h"
#include "promotions/game/carousel/VazizoPromoCarouselItem.h"

class VazizoPromoCarouselItem_Main : public VazizoPromoCarouselItem {
public:
    VazizoPromoCarouselItem_Main(std::string itemId, int priority, float cooldown, const Carousel& carousel,
                                 engine::SceneObject& smallBadge, UIPromoBadgeController& badgeController)
        : VazizoPromoCarouselItem(std::move(itemId), priority, cooldown, carousel,
                                  badgeController.GetExitAnimationDuration()),
          badge_{&badgeController, &smallBadge} {}

private:
    void ShowBadge(bool /*advanceForward*/) override { badge_.Appear(); }
    void TriggerBadgeExitAnimation(bool /*advanceForward*/) override { badge_.controller->StartExitAnim(); }
    void HideBadge() override { badge_.Hide(); }

    SmallBadge badge_;
};
