#pragma once
// What watched videos earn: a timed bag opens at once, or the next prize of a ladder of four is paid.
#include <string_view>

#include "protocol/forward.h"

struct OfflineBackendState;

struct OfflineVideoAdsHelper {
    static constexpr int TimedBagAdCooldownSecs = 14'400;
    static constexpr int ProgressiveCycleCooldownSecs = 14'400;  // after the ladder's last prize
    static constexpr int ProgressivePrizeCount = 4;

    static constexpr std::string_view kProgressiveReward = "progressiveReward", kOpenTimedBag = "openTimedBag",
                                      kCupEvent = "cupevent", kInterstitial = "interstitial";

    // A video's session id holds its placement, and may end in "_" and a slot.
    static std::string_view ParsePlacementFromSid(std::string_view sid);
    static int ParseTimedBagSlotFromSid(std::string_view sid);

    static vazizo::video_ads BuildVideoAdsStatus(const OfflineBackendState& state);
    static vazizo::video_cooldown BuildTimedBagCooldown(const OfflineBackendState& state);
    static vazizo::video_progressive BuildProgressiveRewardData(const OfflineBackendState& state);
    static vazizo::video_interstitial BuildInterstitialData();
    static int GetRemainingTimedBagCooldownSecs(const OfflineBackendState& state);
    static int GetProgressiveCooldownSecs(const OfflineBackendState& state);  // -1: no cooldown

    static vazizo::video_ads_response BuildVideoAdsEndResponse(OfflineBackendState& state, std::string_view placement,
                                                               int slot);
    static void ApplyProgressiveReward(OfflineBackendState& state, vazizo::video_ads_response& response);
    static void GrantProgressivePrize(OfflineBackendState& state, const vazizo::prize_item& prize,
                                      vazizo::video_progressive& data);
    static vazizo::video_ads_reset_progressive_response ResetProgressiveReward(OfflineBackendState& state);

    static bool IsBagPrizeType(std::string_view type);
    static std::string_view ResolveBagCategory(std::string_view type);
};
