// Rewarded videos, and what all videos have in common. Breaks are in ZazivoDuradAri_Breaks.cpp.
#include "services/ads/ZazivoDuradAri.h"

#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/LocalizationManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameSettings.h"
#include "app/sound/GameAudioManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "economy/shop/sections/UIShopDailyOffersSection.h"
#include "economy/timedbags/TimedBag.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/device/DeviceProfile.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "events/entry/SpecialEventExtraLifePopup.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "screens/menu/rewards/UIFreeCashPopup.h"
#include "services/ads/NoolVideoAdsImplementation.h"
#include "services/platform/ZazudoVURO.h"
#include "ui/UIRoot.h"

static constexpr const char* kVideoSessionsKey = "_ppk_vasc";

DESCRIBE(ZazivoDuradAri, VideoAdsManager) {
    METHODS(OnConfigDataParsed, OnMatchPlayed, VideoIsPlaying, IsVideoAdReadyForBag, ProgressiveVideoAdsProgress,
            ProgressiveVideoAdsCooldown);
}

ZazivoDuradAri* ZazivoDuradAri::Instance() {
    return *engine::instanceOf<ZazivoDuradAri>;
}

void ZazivoDuradAri::OnCreate() {
    *engine::instanceOf<ZazivoDuradAri> = this;
    engine::World::Keep(Owner());
}

void ZazivoDuradAri::OnStart() {
    Initialize(*Owner().AddComponent<NoolVideoAdsImplementation>());
    ConnectionReceivedAfterVideo = false;
    sessionsCounter = engine::Settings::Shared().GetInt(kVideoSessionsKey);
}

void ZazivoDuradAri::OnConfigDataParsed() {
    REWARD_TIMEOUT_SECONDS = ConfigurationManager::Instance()->GetFloat("VideoAdsRewardTimeout", 13);
}

void ZazivoDuradAri::OnDataFromSessionStateReceived(const vazizo::video_ads* data) {
    if (!std::exchange(isFirstConnection_, false)) ConnectionReceivedAfterVideo = true;
    matchesPlayedInThisSession = 0;
    engine::Settings& settings = engine::Settings::Shared();
    sessionsCounter = settings.GetInt(kVideoSessionsKey);
    settings.SetInt(kVideoSessionsKey, sessionsCounter + 1);
    settings.Save();
    videoAdsConfig.OnDataFromSessionStateReceived(data);
}

double ZazivoDuradAri::GetTime() const {
    return TimeManager::time();
}

void ZazivoDuradAri::OnFrame() {
    if (nonBlockingAdBreakPending_ && !nonBlockingAdBreakPlaying_ && !AdBreakIsStillWanted())
        nonBlockingAdBreakCancelled_ = true;
    updateTimer_ -= engine::Time::Delta();
    if (updateTimer_ > 0) return;
    updateTimer_ = UPDATE_TIMER_PERIOD;
    ResetLadderWhenDue();
}

void ZazivoDuradAri::ResetLadderWhenDue() {
    if (!Ladder().isEnabled || !Ladder().canResetCooldown) return;
    // The server sends -1 (no pause) when the pause ended while the game was closed.
    const int left = Ladder().GetResetTime();
    if (left == 0 || (left == -1 && Ladder().IsCompleted()))
        ServerConnection::Instance()->RequestVideoAdsResetProgressive(progressiveRewardPlacement);
}

bool ZazivoDuradAri::IsVideoAdReadyForBag() const {
    return videoAdsConfig.timedBagConfig.isEnabled && videoAdsConfig.timedBagConfig.IsReady();
}

float ZazivoDuradAri::VideoAdForBagCooldown() const {
    const CooldownPlacementConfiguration& bag = videoAdsConfig.timedBagConfig;
    return bag.isEnabled && !bag.IsReady() ? static_cast<float>(bag.GetResetTime()) : 0;
}

// ---- A rewarded video, from the request to its end

void ZazivoDuradAri::RequestVideoAds(const std::string& placement, Callback callback) {
    requestedPlacement = placement;
    videoResultCallback_ = std::move(callback);
    ZazudoVURO* consent = ZazudoVURO::Instance();
    if (GameSettings::SkipPrivacyPolicyForAds() || !consent)
        StartRewardedRequest();
    else
        consent->HandleVideoRequest([this] { StartRewardedRequest(); });
}

void ZazivoDuradAri::StartRewardedRequest() {
    ConnectionReceivedAfterVideo = serverCallbackReceived = false;
    videoWasAvailable = true;
    UIRoot::Instance()->ShowWaitingPanel(Translate("feedback_please_wait"));

    activeTimedBagSlot = 1;
    if (requestedPlacement == openTimedBagPlacement)
        if (const auto& bag = TimedBagManager::Get()->currentSelectedBag) activeTimedBagSlot = bag->slotId + 1;
    const std::string sid = GamerSid();
    videoAdsParameters_ = {};
    videoAdsParameters_.AddParameter("placement", requestedPlacement);
    videoAdsParameters_.AddParameter("gamerSid", sid);

    ServerConnection& connection = *ServerConnection::Instance();
    if (!connection.PellaroAdsNewFlowEnabled()) return ShowRewardedVideo();
    RestartRewardTimeout();  // the token may never come
    connection.SendVideoAdsTokenRequest(sid);
}

std::string ZazivoDuradAri::GamerSid() const {
    using engine::Platform;
    const Platform platform = engine::DeviceProfile::Current().platform;
    const char* system = platform == Platform::Ios ? "ios" : platform == Platform::Android ? "android" : "unknown";
    const std::string sid = engine::Str(PlayerData::Instance()->userData.id, "_", requestedPlacement, "_", system);
    return requestedPlacement == openTimedBagPlacement ? engine::Str(sid, "_", activeTimedBagSlot) : sid;
}

void ZazivoDuradAri::ShowRewardedVideo(const std::string& token) {
    if (!token.empty())
        videoAdsParameters_.AddParameter(
            "gamerSid", videoAdsParameters_.TryGetParamterValue<std::string>("gamerSid", "") + "_" + token);
    RestartRewardTimeout();
    ShowVideo(videoAdsParameters_, [this, token](VideoPlayResult result) { EndRewardedVideo(result, token); });
}

void ZazivoDuradAri::RestartRewardTimeout() {
    rewardTimeout_.Stop();
    rewardTimeout_ = StartRoutine(WaitForReward());
}

engine::Routine ZazivoDuradAri::WaitForReward() {
    for (double waited = 0; waited < REWARD_TIMEOUT_SECONDS && !serverCallbackReceived;) {
        const double before = engine::Time::SinceStartup();
        const bool wasPlaying = VideoIsPlaying();
        co_await engine::NextFrame();
        if (!wasPlaying && !VideoIsPlaying()) waited += engine::Time::SinceStartup() - before;
    }
    if (!serverCallbackReceived) EndRewardedVideo(VideoPlayResult::RequestFailed, {});
    serverCallbackReceived = false;
}

void ZazivoDuradAri::EndRewardedVideo(VideoPlayResult result, const std::string& token) {
    UIRoot::Instance()->RemoveWaitingPanel();
    Trigger(std::exchange(videoResultCallback_, {}), result);
    if (result != VideoPlayResult::FinishedSuccessfully)
        HandleRewardedVideoPlaybackFailed(result);
    else if (!token.empty() || *ServerConnection::UseOfflineBackend)
        ServerConnection::Instance()->OnVideoAdsFinished(token.empty() ? "local" : token);
}

void ZazivoDuradAri::HandleRewardedVideoPlaybackFailed(VideoPlayResult result) {
    rewardTimeout_.Stop();
    serverCallbackReceived = true;
    UIRoot& root = *UIRoot::Instance();
    if (root.freeCashGo.IsActive()) root.freeCashGo.Object()->Get<UIFreeCashPopup>()->ProgressiveRewardFail();
    if (SpecialEventExtraLifePopup* popup = root.GetExtraLifePopup(); popup && popup->Owner().IsActive())
        popup->ExtraLifeFail();
    const char* text =
        result == VideoPlayResult::Skipped ? "video_ads_not_finish_text" : "video_ads_not_available_text";
    if (LocalizationManager::Instance())
        root.ShowFeedbackMessage(Translate("video_ads_not_available_title"), Translate(text), 0.58f);
}

// Right after this the request's callback gets RequestFailed, which tells the player and the open popup.
void ZazivoDuradAri::OnNoVideosAvailable() {
    if (nonBlockingAdBreakRequested_) return;
    videoWasAvailable = false;
    if (auto* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnVideoAdsWatched(requestedPlacement, "not_available");
    if (requestedPlacement == interstitialPlacement || requestedPlacement == pseudoInterstitialPlacement) return;
    if (const auto sections = net::DailyOffersSections(); !sections.empty())
        sections.front()->OnFreeRewardResponse(false);
}

// ---- All videos

void ZazivoDuradAri::OnVideoStarted() {
    nonBlockingAdBreakPlaying_ = nonBlockingAdBreakRequested_;
    adsPauseGraceActive = true;
    graceEnd_.Stop();
    lastGameVolume_ = GameAudioManager::Instance()->MusicGoal();
    GameAudioManager::Instance()->SetMusicVolume(0);
    ServerConnection::Instance()->DisableConnectionTimeout();
    if (!nonBlockingAdBreakPlaying_) UIRoot::Instance()->RemoveWaitingPanel();
}

void ZazivoDuradAri::OnVideoStopped() {
    if (!nonBlockingAdBreakPlaying_) {
        UIRoot::SetInputsEnabled(true);
        HideAdBreakPanel();
        UIRoot::Instance()->RemoveWaitingPanel();
    }
    GameAudioManager::Instance()->SetMusicVolume(lastGameVolume_);
    graceEnd_.Stop();
    graceEnd_ = StartRoutine(EndPauseGrace());
}

engine::Routine ZazivoDuradAri::EndPauseGrace() {
    co_await engine::RealSeconds(3);
    adsPauseGraceActive = false;
    if (ServerConnection* connection = ServerConnection::Instance()) connection->EnableConnectionTimeout();
}
