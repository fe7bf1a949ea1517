#pragma once
// Three deals, one for each tier, which sell one ball card each. The clock chooses the balls. Each deal can be bought
// once in a rotation. The daily deal is the first of the three under another name.
#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "protocol/forward.h"

struct OfflineBackendState;

struct OfflineShopDealsHelper {
    static constexpr int ShopBallRotationPeriodSeconds = 120;
    static constexpr std::array<std::string_view, 3> DealPurchaseIds{"deal_common", "deal_premium", "deal_vip"};
    static constexpr std::string_view kDailyDealId = "deal_daily";

    struct Deal {
        int ballId = 0;
        int quantityId = 0;  // product id of the ball's cards
        int price = 0;
        std::string currency = "cash";
    };

    struct RotationTiming {
        int secondsRemaining = 0;
        int64_t now = 0;  // Unix seconds
    };

    static int GetCurrentRotationSlot();
    static RotationTiming GetRotationTiming();
    static bool HasRotated(const OfflineBackendState& state);  // since the game last received the deals
    static void SyncRotationState(OfflineBackendState& state);

    static bool TryGetDealSlotIndex(std::string_view purchaseId, int& slot);
    static bool IsSlotPurchased(OfflineBackendState& state, int slot);
    static void MarkSlotPurchased(OfflineBackendState& state, int slot);
    // Empty once it is bought.
    static std::optional<Deal> TryGetCardForSlot(int slot, OfflineBackendState& state);
    static std::optional<Deal> TryGetDailyDealGrant(OfflineBackendState& state) { return TryGetCardForSlot(0, state); }

    static std::vector<int> GetBallIdsForCategory(std::string_view category);
    static int PickBallIdForTier(std::string_view category, std::span<const int> fallbackBallIds, int rotationSeed);
    static int ResolveQuantityId(int ballId);  // 0: none

    static vazizo::shop_cards BuildShopCards(OfflineBackendState& state);
    static vazizo::shop_deal_status BuildShopDealStatus(OfflineBackendState& state);
    static void DispatchShopCardsRefresh(OfflineBackendState& state);
};
