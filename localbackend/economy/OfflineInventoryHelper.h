#pragma once
// All goods are added to the profile through these functions.
#include "localbackend/economy/OfflineBagRewardItem.h"
#include "protocol/forward.h"

struct OfflineBackendState;

struct OfflineInventoryHelper {
    // What an item that the player has already is worth: common, premium, vip.
    static constexpr int DuplicateCoinsByRarity[3] = {50, 150, 0};
    static constexpr int DuplicateCashByRarity[3] = {0, 0, 5};

    // Of a ball or a skill, the quantity is the new level.
    static void ApplyProductGrant(OfflineBackendState& state, int productId, int quantity);
    static void ApplyItemsWon(OfflineBackendState& state, OfflineBagRewardItems& items);  // duplicates become money
    static void ResolveCustomizationDuplicates(const OfflineBackendState& state, OfflineBagRewardItems& items);
    static bool CanShowDuplicateCosmetic(int productId);

    static std::vector<vazizo::item_won> ToItemsWon(const OfflineBagRewardItems& items);
    static void AppendOwnedBagProducts(vazizo::bag_response& response, const OfflineBackendState& state);
};
