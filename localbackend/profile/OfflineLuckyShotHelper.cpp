#include "localbackend/profile/OfflineLuckyShotHelper.h"

#include <algorithm>

#include "config/ConfigurationManager.h"
#include "economy/bags/BagData.h"
#include "localbackend/economy/OfflineBagRewardHelper.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/economy/OfflineInventoryHelper.h"
#include "localbackend/OfflineBackendState.h"
#include "progression/minigames/LuckyShotPrize.h"
#include "protocol/lucky_shot.h"
#include "protocol/minigame_response.h"
#include "protocol/minigame_result.h"

using namespace vazizo;

static bool IsRingWon(const OfflineBackendState& state, int ring) {
    return std::ranges::count(state.luckyShotCollectedPrizes, ring) > 0;
}

static uint32_t PremiumShotsOwned(const OfflineBackendState& state) {
    return std::max(0, state.GetProductQuantity(OfflineLuckyShotHelper::PremiumShotProductId));
}

int64_t OfflineLuckyShotHelper::SecondsUntilFree(const OfflineBackendState& state, int64_t nowUnixMs) {
    if (state.lastFreeLuckyShotUnixMs < 1) return 0;
    return std::max<int64_t>(0, (state.lastFreeLuckyShotUnixMs + FreeCooldownSeconds * 1000 - nowUnixMs + 999) / 1000);
}

lucky_shot OfflineLuckyShotHelper::BuildStatus(OfflineBackendState& state, int64_t nowUnixMs) {
    constexpr int kFreeSet = 1, kPremiumSet = 4;
    int64_t wait = SecondsUntilFree(state, nowUnixMs);
    int set = wait == 0 ? kFreeSet : kPremiumSet;
    if (std::exchange(state.luckyShotPrizeSetId, set) != set) state.luckyShotCollectedPrizes.clear();

    lucky_shot status{.setupId = 1, .prizeId = set, .secs_until_next_free_lucky_shot = wait};
    for (int ring = 0; ring < RingCount; ++ring) status.already_won.push_back(IsRingWon(state, ring));
    return status;
}

static bool GrantRingBag(OfflineBackendState& state, const PrizeData& prize, minigame_response& response) {
    auto shopBag = ConfigurationManager::Instance()->bagsDictionary.Get(prize.bagId);
    OfflineBagRewardItems items = shopBag
                                      ? OfflineBagRewardHelper::BuildShopBagRewards(engine::NameOf(shopBag->category))
                                      : OfflineBagRewardHelper::BuildTimedBagRewards(prize.bagId);
    if (items.empty()) return false;
    OfflineInventoryHelper::ApplyItemsWon(state, items);
    response.items_won = OfflineInventoryHelper::ToItemsWon(items);
    response.timed_bag_id = prize.bagId;
    response.prize = user_info_update{.type = prize.prizeType, .delta_amount = prize.prizeAmount};
    return true;
}

static bool GrantRingPrize(OfflineBackendState& state, int prizeSetId, int ring, minigame_response& response) {
    using Type = user_info_update::type_enum;
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    auto set = configuration ? configuration->GetLuckyShotPrizeById(prizeSetId) : nullptr;
    if (!set || ring >= std::ssize(set->prizes) || set->prizes[ring].prizeAmount <= 0) return false;
    const PrizeData& prize = set->prizes[ring];
    if (prize.prizeType == Type::timed_bag) return GrantRingBag(state, prize, response);
    if (prize.prizeType != Type::coins && prize.prizeType != Type::cash) return false;
    response.prize = OfflineCurrencyHelper::Credit(state, prize.prizeType == Type::cash, prize.prizeAmount);
    return true;
}

minigame_response OfflineLuckyShotHelper::ResolveShot(OfflineBackendState& state, const minigame_result* shot,
                                                      bool wasFree, int prizeSetId, int64_t nowUnixMs) {
    minigame_response response{.result = minigame_response::result_enum::not_eligible,
                               .attempts_left = PremiumShotsOwned(state)};
    if (!shot || shot->result < -1 || shot->result >= RingCount) return response;
    if (wasFree ? SecondsUntilFree(state, nowUnixMs) > 0 : PremiumShotsOwned(state) == 0) return response;

    if (wasFree)
        state.lastFreeLuckyShotUnixMs = nowUnixMs;
    else
        state.AddProductQuantity(PremiumShotProductId, -1);
    response.attempts_left = PremiumShotsOwned(state);
    response.secs_until_next_free_bonus = SecondsUntilFree(state, nowUnixMs);
    response.is_gold = !wasFree;

    int ring = shot->result;
    if (ring >= 0 && !IsRingWon(state, ring) && GrantRingPrize(state, prizeSetId, ring, response)) {
        state.luckyShotCollectedPrizes.push_back(ring);
        response.result = minigame_response::result_enum::success;
    }
    return response;
}
