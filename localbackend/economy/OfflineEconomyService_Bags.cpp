// Bags from the shop, and timed ones.
#include "localbackend/economy/OfflineBagRewardHelper.h"
#include "localbackend/economy/OfflineEconomyService.h"
#include "localbackend/economy/OfflineInventoryHelper.h"
#include "localbackend/economy/OfflineTimedBagRewardHelper.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineLog.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "protocol/bag_response.h"
#include "protocol/open_timed_bag_for_product_response.h"
#include "protocol/open_timed_bag_for_slot_response.h"
#include "protocol/start_timed_bag_for_slot_response.h"

using namespace vazizo;

void OfflineEconomyService::HandleBagRequest(const bag_request& request) {
    std::string category(OfflineBagRewardHelper::MapBagRequestCategory(request));
    OfflineBagRewardItems items = OfflineBagRewardHelper::BuildShopBagRewards(category);
    bag_response response;
    if (OfflineBagRewardHelper::TryConsumeShopBag(state_, category)) {
        OfflineInventoryHelper::ApplyItemsWon(state_, items);
        AppendItemsWon(response, items);
        OfflineBackendPersistence::Save(state_, "bag-open-" + category);
        OfflineLog::Info("bag_request category=", category, " items=", items.size());
    } else {
        OfflineLog::Warning("bag_request failed — no ", category, " bag owned");
    }
    OfflineInventoryHelper::AppendOwnedBagProducts(response, state_);
    OfflineProtobufBuilders::Reply(req::type_enum::bag_response, &req::bag_response_data, std::move(response));
}

void OfflineEconomyService::AppendItemsWon(bag_response& response, const OfflineBagRewardItems& items) {
    response.items_won = OfflineInventoryHelper::ToItemsWon(items);
}

// ---- Timed bags. A failed request gets a reply without a result.

void OfflineEconomyService::HandleOpenTimedBagForProduct(int slot) {
    open_timed_bag_for_product_response response;
    if (int price; OfflineTimedBagRewardHelper::TryPayToOpenTimedBag(state_, std::max(slot, 1), price)) {
        response.result = open_timed_bag_for_product_response::result_enum::success;
        OfflineBackendPersistence::Save(state_, "timed-bag-pay-open");
    }
    OfflineProtobufBuilders::Reply(req::type_enum::open_timed_bag_for_product_response,
                                   &req::open_timed_bag_for_product_response_field, response);
}

void OfflineEconomyService::HandleStartTimedBag(int slot) {
    start_timed_bag_for_slot_response response;
    if (OfflineTimedBagRewardHelper::StartTimedBagForSlot(state_, std::max(slot, 1))) {
        response.result = start_timed_bag_for_slot_response::result_enum::success;
        OfflineBackendPersistence::Save(state_, "timed-bag-start");
    }
    OfflineTimedBagRewardHelper::AppendResponseTimedBags(response, state_);
    OfflineProtobufBuilders::Reply(req::type_enum::start_timed_bag_for_slot_response,
                                   &req::start_timed_bag_for_slot_response_field, std::move(response));
}

// The game decides when a bag may be opened. If the bag isn't ready here yet, it is made ready.
void OfflineEconomyService::HandleOpenTimedBag(int slot) {
    slot = std::max(slot, 1);
    open_timed_bag_for_slot_response response;
    if (OfflineTimedBagRewardHelper::TryMarkTimedBagReadyForAdOpen(state_, slot)) {
        int bagId = OfflineTimedBagRewardHelper::TakeBagFromSlot(state_, slot);
        OfflineBagRewardItems items = OfflineBagRewardHelper::BuildTimedBagRewards(bagId);
        OfflineInventoryHelper::ApplyItemsWon(state_, items);
        OfflineBackendPersistence::Save(state_, "timed-bag-open");
        response.result = open_timed_bag_for_slot_response::result_enum::success;
        response.items_won = OfflineInventoryHelper::ToItemsWon(items);
        OfflineLog::Info("open_timed_bag slot=", slot, " bagId=", bagId, " items=", items.size());
    }
    OfflineProtobufBuilders::Reply(req::type_enum::open_timed_bag_for_slot_response,
                                   &req::open_timed_bag_for_slot_response_field, std::move(response));
}
