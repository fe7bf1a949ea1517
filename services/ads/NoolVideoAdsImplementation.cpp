#include "services/ads/NoolVideoAdsImplementation.h"

#include <utility>

#include "analytics/GameAnalyticsTracker.h"
#include "analytics/MetrixEvents.h"
#include "engine/scene/Type.h"
#include "services/ads/AdsManager.h"
#include "services/platform/GenericParameters.h"

using Nool::Ads::AdsManager;

static constexpr float kCachePollSeconds = 4;

DESCRIBE(NoolVideoAdsImplementation) {}

static std::string PlacementIn(const GenericParameters& parameters) {
    return parameters.TryGetParamterValue<std::string>("placement", "");
}

void NoolVideoAdsImplementation::Initialize() {
    AdsManager::Instance()->Init();
    AdsManager::Instance()->PrepareAllPlacements();
}

bool NoolVideoAdsImplementation::IsVideoAvailable(const std::string& placement) const {
    return !placement.empty() && AdsManager::Instance()->IsReady(placement);
}

void NoolVideoAdsImplementation::CacheVideo(const GenericParameters& extraParameters) {
    poll_.Stop();
    const std::string placement = PlacementIn(extraParameters);
    if (placement.empty() || IsVideoAvailable(placement)) return ReportCache(!placement.empty());
    AdsManager::Instance()->PrepareAllPlacements();
    poll_ = StartRoutine(PollUntilReady(placement));
}

engine::Routine NoolVideoAdsImplementation::PollUntilReady(std::string placement) {
    float elapsed = 0;
    for (; elapsed < kCachePollSeconds && !IsVideoAvailable(placement); elapsed += CachePollIntervalSeconds)
        co_await engine::RealSeconds(CachePollIntervalSeconds);
    ReportCache(elapsed < kCachePollSeconds);
}

void NoolVideoAdsImplementation::ReportCache(bool available) {
    if (flowDelegate_) flowDelegate_->OnVideoCacheFinished(available);
}

void NoolVideoAdsImplementation::PlayVideo() {
    PlayVideo(GenericParameters::NullObject());
}

void NoolVideoAdsImplementation::PlayVideo(const GenericParameters& extraParameters) {
    using enum VideoPlayResult;
    const std::string placement = PlacementIn(extraParameters);
    if (!IsVideoAvailable(placement)) return ReportResult(RequestFailed);
    activePlacement_ = placement;
    if (!std::exchange(videoStarted_, true) && flowDelegate_) flowDelegate_->OnVideoStarted();
    const auto report = [self = engine::Ref<NoolVideoAdsImplementation>(this)](VideoPlayResult result) {
        return [self, result] {
            if (self) self->ReportResult(result);
        };
    };
    AdsManager::Instance()->Show(placement, report(FinishedSuccessfully), report(RequestFailed), {}, report(Skipped));
}

void NoolVideoAdsImplementation::ReportResult(VideoPlayResult result) {
    const std::string placement = std::exchange(activePlacement_, {});
    if (std::exchange(videoStarted_, false)) {
        if (flowDelegate_) flowDelegate_->OnVideoStopped();
        if (result != VideoPlayResult::RequestFailed) {
            GameAnalyticsTracker::TrackAdWatch(placement);
            MetrixEvents::TrackAdWatch(placement);
        }
    }
    if (flowDelegate_) flowDelegate_->OnVideoResult(result);
}
