#include "services/ads/VideoAdsManager.h"

#include <utility>

#include "engine/scene/Type.h"
#include "services/platform/GenericParameters.h"

static constexpr float kCacheTimeoutSeconds = 5;

DESCRIBE(VideoAdsManager) {
    FIELDS(enableAutomaticCache);
}

void VideoAdsManager::Initialize(VideoAdsImplementation& implementation) {
    implementation_ = &implementation;
    implementation.PreInit();
    implementation.SetVideoFlowDelegate(this);
    implementation.Initialize();
}

bool VideoAdsManager::IsVideoAvailable(const std::string& placement) const {
    return implementation_ && implementation_->IsVideoAvailable(placement);
}

void VideoAdsManager::ShowVideo(Callback callback) {
    ShowVideo(GenericParameters::NullObject(), std::move(callback));
}

void VideoAdsManager::ShowVideo(const GenericParameters& parameters, Callback callback) {
    ShowVideoWhenReady(parameters, std::move(callback), {});
}

void VideoAdsManager::ShowVideoWhenReady(const GenericParameters& parameters, Callback callback,
                                         std::function<bool()> canPlay) {
    OnVideoLoadStart();
    if (implementation_ && !showIsWaiting_ && state != State::VideoPlaying) {
        StartRoutine(CacheAndPlay(parameters, std::move(callback), std::move(canPlay)));
    } else {
        OnVideoLoadFinish();
        Trigger(callback, VideoPlayResult::RequestFailed);
    }
}

engine::Routine VideoAdsManager::Cache(GenericParameters parameters) {
    if (state == State::VideoCached) co_return;
    state = State::CacheInProgress;
    implementation_->CacheVideo(parameters);
    const double deadline = GetTime() + kCacheTimeoutSeconds;
    while (state == State::CacheInProgress && GetTime() < deadline) co_await engine::NextFrame();
    if (state == State::CacheInProgress) state = State::EmptyCache;
}

engine::Routine VideoAdsManager::CacheAndPlay(GenericParameters parameters, Callback callback,
                                              std::function<bool()> canPlay) {
    showIsWaiting_ = true;
    co_await Cache(parameters);
    showIsWaiting_ = false;
    OnVideoLoadFinish();
    const bool isCached = state == State::VideoCached;
    if (!isCached) OnNoVideosAvailable();
    if (!isCached || (canPlay && !canPlay())) {
        Trigger(callback, VideoPlayResult::RequestFailed);
        co_return;
    }
    state = State::VideoPlaying;
    onFinished_ = [this, callback, parameters](VideoPlayResult result) {
        Trigger(callback, result);
        if (enableAutomaticCache) StartRoutine(CacheNext(parameters));
    };
    implementation_->PlayVideo(parameters);
}

engine::Routine VideoAdsManager::CacheNext(GenericParameters parameters) {
    co_await engine::EndOfFrame();
    if (state == State::EmptyCache) co_await Cache(parameters);
}

void VideoAdsManager::OnVideoCacheFinished(bool videoIsAvailable) {
    if (state == State::VideoPlaying) return;
    state = videoIsAvailable ? State::VideoCached : State::EmptyCache;
    OnCacheSituationChanged();
}

void VideoAdsManager::OnVideoResult(VideoPlayResult result) {
    state = State::EmptyCache;
    Trigger(std::exchange(onFinished_, {}), result);
}
