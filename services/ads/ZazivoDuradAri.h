#pragma once
// Decides when the game offers or shows a video: rewarded videos, and "breaks" (videos between matches).
#include <functional>
#include <string>

#include "services/ads/PlacementConfiguration.h"
#include "services/ads/VideoAdsManager.h"
#include "services/platform/GenericParameters.h"

class ZazivoDuradAri : public VideoAdsManager {
public:
    static constexpr const char* progressiveRewardPlacement = "progressiveReward";
    static constexpr const char* openTimedBagPlacement = "openTimedBag";
    static constexpr const char* cupEventPlacement = "cupevent";
    static constexpr const char* interstitialPlacement = "interstitial";
    static constexpr const char* pseudoInterstitialPlacement = "pseudoInterstitial";

    static ZazivoDuradAri* Instance();  // or nullptr

    static constexpr float UPDATE_TIMER_PERIOD = 0.3f;  // seconds between two checks of the ladder's pause

    float REWARD_TIMEOUT_SECONDS = 13;  // for the server's answer; the time of the video itself doesn't count
    VideoAdsConfiguration videoAdsConfig;
    int sessionsCounter = 0;  // sessions on this device before this one
    int matchesPlayedInThisSession = 0;
    bool videoWasAvailable = true;
    std::string requestedPlacement;       // of the request under way
    int activeTimedBagSlot = 1;           // from 1
    bool serverCallbackReceived = false;  // the server has answered the request, or the request has failed
    bool adsPauseGraceActive = false;     // a video plays, or has just ended
    bool ConnectionReceivedAfterVideo = false;

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnVideoStarted() override;
    void OnVideoStopped() override;

    void OnConfigDataParsed();
    void OnDataFromSessionStateReceived(const vazizo::video_ads* data);
    void OnNewGameStarted();
    void OnMatchPlayed();  // called when a match's results are shown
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
    bool VideoIsPlaying() const { return state == State::VideoPlaying; }

    // The reward comes with the server's answer.
    void RequestVideoAds(const std::string& placement, Callback callback = {});
    void ShowRewardedVideo(const std::string& token = {});
    void OnRewardTokenRefused() { EndRewardedVideo(VideoPlayResult::RequestFailed, {}); }
    void HandleRewardedVideoPlaybackFailed(VideoPlayResult result);

    // ==== Ad breaks
    bool InterstitialsAreEnalbed() const { return Breaks().isEnabled; }
    bool JustInterstitialsAreEnabled() const { return videoAdsConfig.justInterstitialsAreEnabled; }
    bool InterstitialWasShownAfterLastMatch() const { return Breaks().interstitialWasShownAfterLastMatch; }
    bool InterstitialWasShownAfterLastSessionState() const {
        return Breaks().interstitialWasShownAfterLastSessionState;
    }
    bool CanShowConfiguredInterstitial() const;
    bool ShouldShowInterstitial() const;
    bool ShouldShowAdBreak() const;
    bool InterstitialVideoIsAvailable() const { return IsVideoAvailable(interstitialPlacement); }
    bool PseudoInterstitialVideoIsAvailable() const { return IsVideoAvailable(pseudoInterstitialPlacement); }

    // A pseudo-interstitial is a rewarded video shown instead of an interstitial. GameSettings chooses between the two.
    void ShowInterstitialVideo(Callback callback = {}) { ShowBreak(interstitialPlacement, std::move(callback)); }
    void ShowPseudoInterstitialVideo(Callback callback = {}) {
        ShowBreak(pseudoInterstitialPlacement, std::move(callback));
    }
    void ShowAdBreakVideo(Callback callback = {}) { ShowBreak(BreakPlacement(), std::move(callback)); }
    bool TryShowInterstitialVideo(Callback callback = {}) {
        return TryShowBreak(interstitialPlacement, std::move(callback));
    }
    bool TryShowPseudoInterstitialVideo(Callback callback = {}) {
        return TryShowBreak(pseudoInterstitialPlacement, std::move(callback));
    }
    bool TryShowAdBreakVideo(Callback callback = {}) { return TryShowBreak(BreakPlacement(), std::move(callback)); }
    static VideoPlayResult NormalizePseudoInterstitialResult(VideoPlayResult result);
    void FinishInterstitialPlayback(VideoPlayResult result);
    void FinishPseudoInterstitialPlayback(VideoPlayResult result);

    // Shows a break within the next few seconds, as long as `isContextValid` stays true.
    bool CanRequestNonBlockingAdBreak() const;
    void RequestNonBlockingAdBreak(std::function<bool()> isContextValid);
    void ClearNonBlockingAdBreak();

private:
    double GetTime() const override;
    void OnNoVideosAvailable() override;

    void StartRewardedRequest();
    std::string GamerSid() const;
    void RestartRewardTimeout();
    engine::Routine WaitForReward();
    void EndRewardedVideo(VideoPlayResult result, const std::string& token);
    void ResetLadderWhenDue();
    engine::Routine EndPauseGrace();

    static std::string BreakPlacement();
    static void HideAdBreakPanel();
    bool IsBreakDue() const;
    bool IsBusy() const { return state == State::CacheInProgress || state == State::VideoPlaying; }
    void ShowBreak(const std::string& placement, Callback callback);
    bool TryShowBreak(const std::string& placement, Callback callback);
    bool AdBreakIsStillWanted() const;
    engine::Routine PlayAdBreakWhenReady();
    void EndNonBlockingAdBreak(const std::string& placement, VideoPlayResult result);

    const ProgressivePlacementConfiguration& Ladder() const { return videoAdsConfig.progressivePrizeConfig; }
    const InterstitialPlacementConfiguration& Breaks() const { return videoAdsConfig.interstitialConfig; }

    bool isFirstConnection_ = true;
    float lastGameVolume_ = 0;
    float updateTimer_ = 0;
    GenericParameters videoAdsParameters_;
    Callback videoResultCallback_;
    engine::RoutineHandle rewardTimeout_, graceEnd_;

    bool pseudoInterstitialShownSinceLastMatch_ = false;
    bool nonBlockingAdBreakPending_ = false;
    bool nonBlockingAdBreakRequested_ = false;  // its video is loading or playing
    bool nonBlockingAdBreakPlaying_ = false;
    bool nonBlockingAdBreakCancelled_ = false;  // stays set until the next request
    std::function<bool()> nonBlockingAdBreakContext_;
};
