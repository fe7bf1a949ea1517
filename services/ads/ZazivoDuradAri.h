#pragma once
// When the game offers or shows a video: those that the player is rewarded for, and breaks between matches.
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "services/ads/PlacementConfiguration.h"

enum class VideoPlayResult { FinishedSuccessfully, Skipped, RequestFailed };

class ZazivoDuradAri : public engine::Component {
public:
    using Callback = std::function<void(VideoPlayResult)>;

    static constexpr const char* progressiveRewardPlacement = "progressiveReward";
    static constexpr const char* openTimedBagPlacement = "openTimedBag";
    static constexpr const char* cupEventPlacement = "cupevent";
    static constexpr const char* interstitialPlacement = "interstitial";
    static constexpr const char* pseudoInterstitialPlacement = "pseudoInterstitial";

    static ZazivoDuradAri* Instance();  // or none

    VideoAdsConfiguration videoAdsConfig;
    std::string requestedPlacement;       // of the request under way
    int activeTimedBagSlot = 1;           // from 1
    bool serverCallbackReceived = false;  // the server has answered it, or it has failed
    bool adsPauseGraceActive = false;     // a video plays, or has just ended
    bool ConnectionReceivedAfterVideo = false;

    void OnConfigDataParsed();
    void OnDataFromSessionStateReceived(const vazizo::video_ads* data);
    void OnNewGameStarted();
    void OnMatchPlayed();  // its results are shown
    void OnServerCallback() {}

    // ==== Rewarded videos
    VideoAdsConfiguration& GetVideoAdsConfig() { return videoAdsConfig; }
    bool VideoAdsAreEnabled() const { return videoAdsConfig.videoAdsAreEnabled; }
    bool ShouldShowVideoButtonForProgressiveRewards() const { return Ladder().isEnabled; }
    bool ShouldShowVideoButtonForBag() const { return videoAdsConfig.timedBagConfig.isEnabled; }
    bool ShouldShowVideoButtonForCupEvent() const { return videoAdsConfig.cupEventConfig.isEnabled; }
    bool IsVideoAdReadyForBag() const;
    float VideoAdForBagCooldown() const;  // seconds

    const vazizo::video_progressive* ProgressiveVideoAdsCurrent() const {
        return Ladder().data ? &*Ladder().data : nullptr;
    }
    const vazizo::video_progressive* ProgressiveVideoAdsPrevious() const {
        return Ladder().prevData ? &*Ladder().prevData : nullptr;
    }
    int ProgressiveVideoAdsProgress() const { return Ladder().data ? Ladder().data->prize_index : 0; }
    int ProgressiveVideoAdsCooldown() const { return Ladder().GetResetTime(); }
    bool IsProgressivePrizeCompleted() const { return Ladder().IsCompleted(); }
    bool CanResetCooldownForProgressiveVideoAds() const { return Ladder().canResetCooldown; }
    void SetCanResetCooldownForProgressiveVideoAds(bool can) {
        videoAdsConfig.progressivePrizeConfig.canResetCooldown = can;
    }

    const std::string& ActiveRewardedPlacement() const { return requestedPlacement; }
    int ActiveTimedBagSlot() const { return activeTimedBagSlot; }
    bool AdsPauseGraceActive() const { return adsPauseGraceActive; }
    bool VideoIsPlaying() const;

    // The reward comes with the server's answer.
    void RequestVideoAds(const std::string& placement, Callback callback = {});
    void ShowRewardedVideo(const std::string& token = {});

    // ==== Breaks
    bool InterstitialsAreEnalbed() const { return Breaks().isEnabled; }
    bool JustInterstitialsAreEnabled() const { return videoAdsConfig.justInterstitialsAreEnabled; }
    bool InterstitialWasShownAfterLastMatch() const { return Breaks().interstitialWasShownAfterLastMatch; }
    bool InterstitialWasShownAfterLastSessionState() const {
        return Breaks().interstitialWasShownAfterLastSessionState;
    }
    bool CanShowConfiguredInterstitial() const;
    bool ShouldShowInterstitial() const;
    bool ShouldShowAdBreak() const;
    void ShowAdBreakVideo(Callback callback = {});
    bool TryShowAdBreakVideo(Callback callback = {});

    // Shows one within the next few seconds, as long as the player stays where he is.
    bool CanRequestNonBlockingAdBreak() const;
    void RequestNonBlockingAdBreak(std::function<bool()> isContextValid);
    void ClearNonBlockingAdBreak();

private:
    const ProgressivePlacementConfiguration& Ladder() const { return videoAdsConfig.progressivePrizeConfig; }
    const InterstitialPlacementConfiguration& Breaks() const { return videoAdsConfig.interstitialConfig; }
};
