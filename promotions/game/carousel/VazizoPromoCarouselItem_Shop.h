#pragma once
// An offer in the shop's carousel. UIShopOfferSection builds and draws its badge.
#include "engine/scene/SceneObject.h"
#include "promotions/game/carousel/VazizoPromoCarouselItem.h"

class VazizoPromoCarouselItem_Shop : public VazizoPromoCarouselItem {
public:
    static constexpr float kExitSecondsWithoutBadge = 100.2f;

    VazizoPromoCarouselItem_Shop(std::string itemId, int priority, float cooldown, const Carousel& carousel,
                                 engine::SceneObject* bigBadge, engine::SceneObject* graphic)
        : VazizoPromoCarouselItem(std::move(itemId), priority, cooldown, carousel, kExitSecondsWithoutBadge),
          bigBadgePrefab_(bigBadge),
          gfxPrefab_(graphic) {}

    const engine::SceneObject* BigBadgePrefab() const { return bigBadgePrefab_; }
    const engine::SceneObject* GfxPrefab() const { return gfxPrefab_; }

private:
    void ShowBadge(bool advanceForward) override;
    void TriggerBadgeExitAnimation(bool advanceForward) override;
    void HideBadge() override;

    engine::Ref<engine::SceneObject> bigBadgePrefab_, gfxPrefab_;
};
