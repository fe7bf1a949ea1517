#include "localbackend/OfflineVideoAdsHelper.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "localbackend/economy/OfflineBagRewardHelper.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/economy/OfflineInventoryHelper.h"
#include "localbackend/economy/OfflineTimedBagRewardHelper.h"
#include "localbackend/OfflineBackendState.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "protocol/video_ads.h"
#include "protocol/video_ads_reset_progressive_response.h"
#include "protocol/video_ads_response.h"
#include "protocol/video_cooldown.h"
#include "protocol/video_interstitial.h"
#include "protocol/video_progressive.h"

using namespace vazizo;

static bool Mentions(std::string_view text, std::string_view word) {
    return text.find(word) != text.npos;
}

static int VideoTimestamp() {
    return SaturatedInt(OfflineProtobufBuilders::CurrentServerSeconds());
}

static int VideoPauseLeft(int64_t since, int pause) {
    return since <= 0 ? 0 : std::max(0, SaturatedInt(since + pause - OfflineProtobufBuilders::CurrentServerSeconds()));
}

std::string_view OfflineVideoAdsHelper::ParsePlacementFromSid(std::string_view sid) {
    for (std::string_view placement : {kOpenTimedBag, kProgressiveReward, kCupEvent, kInterstitial})
        if (Mentions(sid, placement)) return placement;
    return kProgressiveReward;
}

int OfflineVideoAdsHelper::ParseTimedBagSlotFromSid(std::string_view sid) {
    int slot = 1;
    if (size_t last = sid.rfind('_'); last != sid.npos) engine::Parse(sid.substr(last + 1), slot);
    return std::max(slot, 1);
}

// ---- The state of the placements

video_ads OfflineVideoAdsHelper::BuildVideoAdsStatus(const OfflineBackendState& state) {
    return {.video_progressive_reward_data = BuildProgressiveRewardData(state),
            .video_open_timed_bag_data = BuildTimedBagCooldown(state),
            .video_interstitial_data = BuildInterstitialData()};
}

video_cooldown OfflineVideoAdsHelper::BuildTimedBagCooldown(const OfflineBackendState& state) {
    return {.cooldown = GetRemainingTimedBagCooldownSecs(state), .timestamp = VideoTimestamp()};
}

video_progressive OfflineVideoAdsHelper::BuildProgressiveRewardData(const OfflineBackendState& state) {
    return {.cooldown = GetProgressiveCooldownSecs(state),
            .timestamp = VideoTimestamp(),
            .prize_index = std::max(state.progressiveVideoPrizeIndex, 1),
            .prize_list = {{.type = "coins", .quantity = 250},
                           {.type = "coins", .quantity = 500},
                           {.type = "coins", .quantity = 1000},
                           {.type = "common", .quantity = 1}}};
}

video_interstitial OfflineVideoAdsHelper::BuildInterstitialData() {
    return {.num_sessions_to_skip = 0, .max_per_session = 10, .match_rate = 2};
}

int OfflineVideoAdsHelper::GetRemainingTimedBagCooldownSecs(const OfflineBackendState& state) {
    return VideoPauseLeft(state.lastTimedBagVideoAdUnixSecs, TimedBagAdCooldownSecs);
}

int OfflineVideoAdsHelper::GetProgressiveCooldownSecs(const OfflineBackendState& state) {
    if (state.progressiveVideoPrizeIndex <= ProgressivePrizeCount) return -1;
    int left = VideoPauseLeft(state.lastProgressiveVideoAdUnixSecs, ProgressiveCycleCooldownSecs);
    return left > 0 ? left : -1;
}

// ---- Rewards

video_ads_response OfflineVideoAdsHelper::BuildVideoAdsEndResponse(OfflineBackendState& state,
                                                                   std::string_view placement, int slot) {
    using Placement = video_ads_response::placement_id;
    video_ads_response response{.result = video_ads_response::video_result_id::success};
    video_ads& status = response.video_ads_data.Make();
    if (placement == kOpenTimedBag) {  // the game checks the cooldown itself
        OfflineTimedBagRewardHelper::TryMarkTimedBagReadyForAdOpen(state, slot);
        state.lastTimedBagVideoAdUnixSecs = OfflineProtobufBuilders::CurrentServerSeconds();
        response.placement = Placement::openTimedBag;
        status.video_open_timed_bag_data = BuildTimedBagCooldown(state);
    } else if (placement == kCupEvent) {
        response.placement = Placement::cupevent;
        status.video_cup_event_data = video_cooldown{.timestamp = VideoTimestamp()};
    } else if (placement == kProgressiveReward) {
        ApplyProgressiveReward(state, response);
    } else {
        response.result = video_ads_response::video_result_id::not_eligible;
        response.placement = Placement::unknown;
    }
    return response;
}

void OfflineVideoAdsHelper::ApplyProgressiveReward(OfflineBackendState& state, video_ads_response& response) {
    response.placement = video_ads_response::placement_id::progressiveReward;
    video_progressive ladder = BuildProgressiveRewardData(state);
    if (ladder.prize_index > ProgressivePrizeCount) {
        response.result = video_ads_response::video_result_id::not_eligible;
    } else {
        prize_item prize = ladder.prize_list[ladder.prize_index - 1];
        state.progressiveVideoPrizeIndex = ladder.prize_index + 1;
        state.lastProgressiveVideoAdUnixSecs = OfflineProtobufBuilders::CurrentServerSeconds();
        ladder = BuildProgressiveRewardData(state);
        GrantProgressivePrize(state, prize, ladder);
    }
    response.video_ads_data.Make().video_progressive_reward_data = std::move(ladder);
}

void OfflineVideoAdsHelper::GrantProgressivePrize(OfflineBackendState& state, const prize_item& prize,
                                                  video_progressive& data) {
    std::string type = prize.type.value_or("");
    if (type == "coins" || type == "cash") {
        user_info_update update = OfflineCurrencyHelper::Credit(state, type == "cash", prize.quantity);
        data.given_items.push_back({.quantity = prize.quantity});
        OfflineCurrencyHelper::DispatchUserInfoUpdate(update.type, update.delta_amount, update.final_amount);
    } else if (IsBagPrizeType(type)) {
        OfflineBagRewardItems items = OfflineBagRewardHelper::BuildShopBagRewards(ResolveBagCategory(type));
        OfflineInventoryHelper::ApplyItemsWon(state, items);
        for (const item_won& item : OfflineInventoryHelper::ToItemsWon(items)) data.given_items.push_back(item);
    }
}

video_ads_reset_progressive_response OfflineVideoAdsHelper::ResetProgressiveReward(OfflineBackendState& state) {
    using Response = video_ads_reset_progressive_response;
    Response response{.placement = Response::placement_id::progressiveReward};
    if (state.progressiveVideoPrizeIndex <= ProgressivePrizeCount || GetProgressiveCooldownSecs(state) > 0) {
        response.result = Response::video_result_id::cooldown_not_expired;
        response.video_ads_data = BuildVideoAdsStatus(state);
        return response;
    }
    state.lastProgressiveVideoAdUnixSecs = 0;
    state.progressiveVideoPrizeIndex = 1;
    response.result = Response::video_result_id::success;
    response.video_ads_data = video_ads{.video_progressive_reward_data = BuildProgressiveRewardData(state)};
    return response;
}

bool OfflineVideoAdsHelper::IsBagPrizeType(std::string_view type) {
    return Mentions(type, ResolveBagCategory(type));
}

std::string_view OfflineVideoAdsHelper::ResolveBagCategory(std::string_view type) {
    return Mentions(type, "premium") ? "premium" : Mentions(type, "vip") ? "vip" : "common";
}
