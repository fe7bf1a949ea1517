#include "localbackend/economy/OfflineShopService.h"

#include "localbackend/economy/OfflineShopDealsHelper.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "protocol/shop_cards.h"

void OfflineShopService::HandleBundlesStatus() {
    OfflineProtobufBuilders::Reply(vazizo::req::type_enum::shop_cards, &vazizo::req::shop_card_data,
                                   OfflineShopDealsHelper::BuildShopCards(state_));
}

void OfflineShopService::HandleShopDealStatusRequest() {
    OfflineShopDealsHelper::DispatchShopCardsRefresh(state_);
}
