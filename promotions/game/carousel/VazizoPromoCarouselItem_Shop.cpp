#include "promotions/game/carousel/VazizoPromoCarouselItem_Shop.h"

#include "promotions/game/VazizoPromotions.h"

void VazizoPromoCarouselItem_Shop::ShowBadge(bool advanceForward) {
    VazizoPromotions::Instance()->ShopBadge_ShowBadge(ItemId(), advanceForward);
}

void VazizoPromoCarouselItem_Shop::TriggerBadgeExitAnimation(bool advanceForward) {
    VazizoPromotions::Instance()->ShopBadge_TriggerBadgeExitAnimation(ItemId(), advanceForward);
}

void VazizoPromoCarouselItem_Shop::HideBadge() {
    VazizoPromotions::Instance()->ShopBadge_HideBadge(ItemId());
}
