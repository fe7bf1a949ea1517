#include "localbackend/economy/OfflineShopDealsHelper.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "localbackend/OfflineBackendState.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "protocol/shop_cards.h"
#include "protocol/shop_deal_status.h"

using namespace vazizo;

namespace {

struct DealTier {
    std::string_view name;
    int fallbackBallIds[3];
    int price;
};

constexpr DealTier DealTiers[] = {
    {"common", {5001, 5002, 5003}, 100}, {"premium", {5006, 5016, 5017}, 300}, {"vip", {5011, 5013, 5027}, 600}};

OfflineShopDealsHelper::Deal DealInSlot(int slot) {
    const DealTier& tier = DealTiers[slot];
    int ballId = OfflineShopDealsHelper::PickBallIdForTier(tier.name, tier.fallbackBallIds,
                                                           OfflineShopDealsHelper::GetCurrentRotationSlot() + slot);
    return {.ballId = ballId, .quantityId = OfflineShopDealsHelper::ResolveQuantityId(ballId), .price = tier.price};
}

}  // namespace

// ---- Rotations

int OfflineShopDealsHelper::GetCurrentRotationSlot() {
    return SaturatedInt(OfflineProtobufBuilders::CurrentServerSeconds() / ShopBallRotationPeriodSeconds);
}

OfflineShopDealsHelper::RotationTiming OfflineShopDealsHelper::GetRotationTiming() {
    int64_t now = OfflineProtobufBuilders::CurrentServerSeconds();
    return {ShopBallRotationPeriodSeconds - static_cast<int>(now % ShopBallRotationPeriodSeconds), now};
}

bool OfflineShopDealsHelper::HasRotated(const OfflineBackendState& state) {
    return state.shopDealRotationSlot != GetCurrentRotationSlot();
}

void OfflineShopDealsHelper::SyncRotationState(OfflineBackendState& state) {
    if (!HasRotated(state)) return;
    state.shopDealRotationSlot = GetCurrentRotationSlot();
    state.shopDealPurchasedSlots.clear();
}

// ---- Buying

bool OfflineShopDealsHelper::TryGetDealSlotIndex(std::string_view purchaseId, int& slot) {
    auto found = std::ranges::find(DealPurchaseIds, purchaseId);
    if (found != DealPurchaseIds.end()) slot = static_cast<int>(found - DealPurchaseIds.begin());
    return found != DealPurchaseIds.end();
}

bool OfflineShopDealsHelper::IsSlotPurchased(OfflineBackendState& state, int slot) {
    SyncRotationState(state);
    return std::ranges::count(state.shopDealPurchasedSlots, slot) > 0;
}

void OfflineShopDealsHelper::MarkSlotPurchased(OfflineBackendState& state, int slot) {
    if (slot >= 0 && !IsSlotPurchased(state, slot)) state.shopDealPurchasedSlots.push_back(slot);
}

std::optional<OfflineShopDealsHelper::Deal> OfflineShopDealsHelper::TryGetCardForSlot(int slot,
                                                                                      OfflineBackendState& state) {
    if (slot < 0 || slot >= std::ssize(DealTiers) || IsSlotPurchased(state, slot)) return std::nullopt;
    Deal deal = DealInSlot(slot);
    return deal.quantityId > 0 ? std::optional(deal) : std::nullopt;
}

// ---- Balls

std::vector<int> OfflineShopDealsHelper::GetBallIdsForCategory(std::string_view category) {
    std::vector<int> ids;
    BallsManager* balls = BallsManager::Get();
    auto add = [&](std::string_view name, BallCategory kind) {
        if (!balls || !engine::SameIgnoringCase(category, name)) return;
        for (const auto& ball : balls->GetBallListByCategory(kind))
            if (ball->ID != BallsManager::kFirstBallID) ids.push_back(ball->ID);
    };
    add("common", BallCategory::common);
    add("premium", BallCategory::premium);
    add("vip", BallCategory::vip);
    add("vip", BallCategory::legendary);
    return ids;
}

int OfflineShopDealsHelper::PickBallIdForTier(std::string_view category, std::span<const int> fallbackBallIds,
                                              int rotationSeed) {
    std::vector<int> ids = GetBallIdsForCategory(category);
    if (ids.empty()) ids.assign(fallbackBallIds.begin(), fallbackBallIds.end());
    return ids.empty() ? 0 : ids[static_cast<unsigned>(rotationSeed) % ids.size()];
}

int OfflineShopDealsHelper::ResolveQuantityId(int ballId) {
    BallsManager* balls = BallsManager::Get();
    auto ball = balls ? balls->GetBall(ballId) : nullptr;
    if (ball && ball->BallData) return std::max(ball->BallData->QuantityId, 0);
    return PlayerData::ProductIsBall(ballId) ? ballId + 1000 : 0;
}

// ---- Replies

shop_cards OfflineShopDealsHelper::BuildShopCards(OfflineBackendState& state) {
    shop_cards offers{.seconds_remaining = GetRotationTiming().secondsRemaining};
    for (int slot = 0; slot < std::ssize(DealTiers); ++slot) {
        Deal deal = DealInSlot(slot);
        offers.cards.push_back({.id = deal.ballId,
                                .quantity = 1,
                                .prizes = {deal.price},
                                .currencies = {deal.currency},
                                .remaining = !IsSlotPurchased(state, slot),
                                .max_buyable = 1});
    }
    return offers;
}

// The creation time is the start of the rotation, so that the shop recognises a deal when it asks again.
shop_deal_status OfflineShopDealsHelper::BuildShopDealStatus(OfflineBackendState& state) {
    auto [secondsRemaining, now] = GetRotationTiming();
    Deal deal = DealInSlot(0);
    shop_deal_card card{.box_type = shop_deal_card::box_enum::small,
                        .id = std::string(kDailyDealId),
                        .items = {deal.ballId},
                        .quantities = {1},
                        .costs = {deal.price},
                        .currencies = {deal.currency},
                        .remaining = !IsSlotPurchased(state, 0),
                        .max_buyable = 1};
    return {.cards = {card},
            .seconds_remaining = secondsRemaining,
            .creation_timestamp = static_cast<int>(now + secondsRemaining - ShopBallRotationPeriodSeconds)};
}

void OfflineShopDealsHelper::DispatchShopCardsRefresh(OfflineBackendState& state) {
    req update = OfflineProtobufBuilders::WrapResponse(req::type_enum::update_shop_cards);
    update.shop_card_data = BuildShopCards(state);
    update.shop_deal_status_data = BuildShopDealStatus(state);
    OfflineProtobufBuilders::Dispatch(std::move(update));
}
