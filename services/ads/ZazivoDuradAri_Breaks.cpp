// Breaks: videos between matches, without a reward.
#include <utility>

#include "app/settings/GameSettings.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "services/ads/AdsManager.h"
#include "services/ads/InterstitialsUtils.h"
#include "services/ads/UIAdBreakPanel.h"
#include "services/ads/ZazivoDuradAri.h"
#include "ui/UIFader.h"
#include "ui/UIRoot.h"

static constexpr float kAdBreakPatienceSeconds = 5;

static GenericParameters ParametersOfBreak(const std::string& placement) {
    GenericParameters parameters;
    parameters.AddParameter("placement", placement);
    return parameters;
}

static bool MenusAreAtRest() {
    return !UIFader::IsActive() && UIRoot::InputsEnabled();
}

// ---- When a break is due

void ZazivoDuradAri::OnNewGameStarted() {
    pseudoInterstitialShownSinceLastMatch_ = false;
    videoAdsConfig.interstitialConfig.OnNewGameStarted();
}

void ZazivoDuradAri::OnMatchPlayed() {
    ++matchesPlayedInThisSession;
    videoAdsConfig.interstitialConfig.OnMatchPlayed();
}

std::string ZazivoDuradAri::BreakPlacement() {
    return GameSettings::UseRewardedAdsAsInterstitial() ? pseudoInterstitialPlacement : interstitialPlacement;
}

bool ZazivoDuradAri::CanShowConfiguredInterstitial() const {
    if (const TutorialManager* tutorial = TutorialManager::Get(); tutorial && !tutorial->IsCompleted()) return false;
    return Breaks().isEnabled && Breaks().CanShowInterstitial(sessionsCounter, matchesPlayedInThisSession);
}

bool ZazivoDuradAri::IsBreakDue() const {
    return CanShowConfiguredInterstitial() &&
           !(GameSettings::UseRewardedAdsAsInterstitial() && pseudoInterstitialShownSinceLastMatch_);
}

bool ZazivoDuradAri::ShouldShowInterstitial() const {
    return CanShowConfiguredInterstitial() && InterstitialVideoIsAvailable();
}

bool ZazivoDuradAri::ShouldShowAdBreak() const {
    return IsBreakDue() && IsVideoAvailable(BreakPlacement());
}

// ---- A break that the player waits for

VideoPlayResult ZazivoDuradAri::NormalizePseudoInterstitialResult(VideoPlayResult result) {
    return result == VideoPlayResult::Skipped ? VideoPlayResult::FinishedSuccessfully : result;
}

void ZazivoDuradAri::ShowBreak(const std::string& placement, Callback callback) {
    requestedPlacement = placement;
    ShowVideo(ParametersOfBreak(placement), [=, this](VideoPlayResult result) {
        if (placement == pseudoInterstitialPlacement) {
            result = NormalizePseudoInterstitialResult(result);
            FinishPseudoInterstitialPlayback(result);
        } else {
            FinishInterstitialPlayback(result);
        }
        Trigger(callback, result);
    });
}

bool ZazivoDuradAri::TryShowBreak(const std::string& placement, Callback callback) {
    if (!IsVideoAvailable(placement)) return false;
    ShowBreak(placement, std::move(callback));
    return true;
}

void ZazivoDuradAri::FinishPseudoInterstitialPlayback(VideoPlayResult result) {
    if (result != VideoPlayResult::RequestFailed) pseudoInterstitialShownSinceLastMatch_ = true;
    FinishInterstitialPlayback(result);
}

void ZazivoDuradAri::FinishInterstitialPlayback(VideoPlayResult result) {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->EnableConnectionTimeout();
    if (result != VideoPlayResult::RequestFailed) videoAdsConfig.interstitialConfig.OnInterstitialShown();
    InterstitialsUtils::CompleteInterstitialFlow(result);
    HideAdBreakPanel();
}

void ZazivoDuradAri::HideAdBreakPanel() {
    const UIRoot* root = UIRoot::Instance();
    if (root && root->AdBreakPanel.IsActive()) root->AdBreakPanel.Object()->Get<UIAdBreakPanel>()->OnHide();
}

// ---- A break that waits for a quiet moment

bool ZazivoDuradAri::CanRequestNonBlockingAdBreak() const {
    return !nonBlockingAdBreakPending_ && !IsBusy() && IsBreakDue();
}

void ZazivoDuradAri::RequestNonBlockingAdBreak(std::function<bool()> isContextValid) {
    if (!isContextValid || !CanRequestNonBlockingAdBreak() || !isContextValid()) return;
    nonBlockingAdBreakCancelled_ = false;
    nonBlockingAdBreakPending_ = true;
    nonBlockingAdBreakContext_ = std::move(isContextValid);
    StartRoutine(PlayAdBreakWhenReady());
}

bool ZazivoDuradAri::AdBreakIsStillWanted() const {
    return !nonBlockingAdBreakCancelled_ && nonBlockingAdBreakContext_ && nonBlockingAdBreakContext_();
}

engine::Routine ZazivoDuradAri::PlayAdBreakWhenReady() {
    const std::string placement = BreakPlacement();
    Nool::Ads::AdsManager::Instance()->PrepareAllPlacements();
    const double deadline = engine::Time::SinceStartup() + kAdBreakPatienceSeconds;
    while (AdBreakIsStillWanted() && !IsBusy()) {
        if (MenusAreAtRest() && IsVideoAvailable(placement)) {
            requestedPlacement = placement;
            nonBlockingAdBreakRequested_ = true;
            ShowVideoWhenReady(
                ParametersOfBreak(placement),
                [this, placement](VideoPlayResult result) { EndNonBlockingAdBreak(placement, result); },
                [this] { return AdBreakIsStillWanted() && MenusAreAtRest(); });
            co_return;
        }
        if (engine::Time::SinceStartup() >= deadline) break;
        co_await engine::NextFrame();
    }
    ClearNonBlockingAdBreak();
}

void ZazivoDuradAri::EndNonBlockingAdBreak(const std::string& placement, VideoPlayResult result) {
    if (!nonBlockingAdBreakCancelled_ && result != VideoPlayResult::RequestFailed) {
        if (placement == pseudoInterstitialPlacement) pseudoInterstitialShownSinceLastMatch_ = true;
        videoAdsConfig.interstitialConfig.OnInterstitialShown();
    }
    ClearNonBlockingAdBreak();
}

void ZazivoDuradAri::ClearNonBlockingAdBreak() {
    nonBlockingAdBreakContext_ = nullptr;
    nonBlockingAdBreakPending_ = nonBlockingAdBreakRequested_ = nonBlockingAdBreakPlaying_ = false;
}
