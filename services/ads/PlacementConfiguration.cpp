#include "services/ads/PlacementConfiguration.h"

#include <algorithm>

#include "core/native/PluginsUtils.h"
#include "economy/goods/RezideDoVeda.h"
#include "engine/base/Math.h"
#include "engine/storage/Settings.h"
#include "protocol/video_ads.h"
#include "protocol/video_cooldown.h"
#include "protocol/video_interstitial.h"

// ---- Rewarded videos

void CooldownPlacementConfiguration::OnDataFromSessionStateReceived(const vazizo::video_cooldown* received) {
    isEnabled = received != nullptr;
    if (!received) return;
    initTimestamp = received->timestamp;
    ResetCooldownFromServer(received->cooldown);
}

void CooldownPlacementConfiguration::ResetCooldownFromServer(int cooldown) {
    initCooldown = cooldown;
    initRealTimeSinceStartUp = PluginsUtils::GetNativeRealtimeSinceStartup();
}

int CooldownPlacementConfiguration::GetCooldownTime() const {
    int elapsed = engine::RoundToInt(PluginsUtils::GetNativeRealtimeSinceStartup() - initRealTimeSinceStartUp);
    return std::max(initCooldown - elapsed, 0);
}

void ProgressivePlacementConfiguration::OnDataFromSessionStateReceived(const vazizo::video_progressive* received) {
    isEnabled = received != nullptr;
    isResetting = false;
    if (!received) return data.reset();
    initTimestamp = received->timestamp;
    ResetCooldownFromServer(received->cooldown);
    data = *received;
}

bool ProgressivePlacementConfiguration::IsCompleted() const {
    return data && data->prize_index > std::ssize(data->prize_list);
}

// ---- Ad breaks

static constexpr const char* kMatchesSinceBreakKey = "_ppk_vamp";

static void StoreMatchesSinceBreak(int matches) {
    engine::Settings::Shared().SetInt(kMatchesSinceBreakKey, matches);
    engine::Settings::Shared().Save();
}

int InterstitialPlacementConfiguration::matchesPlayed() {
    return engine::Settings::Shared().GetInt(kMatchesSinceBreakKey);
}

bool InterstitialPlacementConfiguration::CanShowInterstitial(int sessionCounter, int matchesPlayedInThisSession) const {
    const RezideDoVeda* store = RezideDoVeda::Instance();
    return sessionCounter >= sessionsToSkip && matchesPlayedInThisSession >= 2 && matchesPlayed() >= matchRate &&
           numberOfVideoAdsSeen < maxPerSession && !(store && store->userIsPurchaser);
}

void InterstitialPlacementConfiguration::OnDataFromSessionStateReceived(const vazizo::video_interstitial* received) {
    interstitialWasShownAfterLastSessionState = false;
    isEnabled = received != nullptr;
    if (!received) return;
    matchRate = received->match_rate;
    maxPerSession = received->max_per_session;
    sessionsToSkip = received->num_sessions_to_skip;
}

void InterstitialPlacementConfiguration::OnInterstitialShown() {
    interstitialWasShownAfterLastMatch = interstitialWasShownAfterLastSessionState = true;
    ++numberOfVideoAdsSeen;
    StoreMatchesSinceBreak(0);
}

void InterstitialPlacementConfiguration::OnMatchPlayed() {
    interstitialWasShownAfterLastMatch = false;
    StoreMatchesSinceBreak(matchesPlayed() + 1);
}

// ---- All placements

template <class T>
static const T* PlacementOrNone(const vazizo::Nested<T>& part) {
    return part ? &*part : nullptr;
}

bool VideoAdsConfiguration::AreVideoAdsEnabled(const vazizo::video_ads& data) {
    return data.video_open_timed_bag_data || data.video_progressive_reward_data || data.video_cup_event_data;
}

bool VideoAdsConfiguration::AreJustInterstitialsEnabled(const vazizo::video_ads& data) {
    return !data.video_progressive_reward_data && !data.video_open_timed_bag_data && data.video_interstitial_data;
}

void VideoAdsConfiguration::OnDataFromSessionStateReceived(const vazizo::video_ads* data) {
    const vazizo::video_ads none;
    const vazizo::video_ads& ads = data ? *data : none;
    videoAdsAreEnabled = AreVideoAdsEnabled(ads);
    justInterstitialsAreEnabled = AreJustInterstitialsEnabled(ads);
    progressivePrizeConfig.OnDataFromSessionStateReceived(PlacementOrNone(ads.video_progressive_reward_data));
    timedBagConfig.OnDataFromSessionStateReceived(PlacementOrNone(ads.video_open_timed_bag_data));
    cupEventConfig.OnDataFromSessionStateReceived(PlacementOrNone(ads.video_cup_event_data));
    interstitialConfig.OnDataFromSessionStateReceived(PlacementOrNone(ads.video_interstitial_data));
}
