#pragma once
// Loads and plays videos through a replaceable implementation.
#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "services/ads/types.h"

class GenericParameters;

// Callbacks from an implementation. PlayVideo always leads to OnVideoResult; OnVideoStarted and OnVideoStopped come
// before it, unless no video is available.
class VideoAdsFlowDelegate {
public:
    virtual void OnVideoCacheFinished(bool videoIsAvailable) = 0;
    virtual void OnVideoStarted() = 0;
    virtual void OnVideoStopped() = 0;
    virtual void OnVideoResult(VideoPlayResult result) = 0;

protected:
    ~VideoAdsFlowDelegate() = default;
};

class VideoAdsImplementation {
public:
    virtual void PreInit() = 0;
    virtual void Initialize() = 0;
    virtual void SetVideoFlowDelegate(VideoAdsFlowDelegate* delegate) = 0;
    virtual bool IsVideoAvailable(const std::string& placement) const = 0;
    virtual void CacheVideo(const GenericParameters& extraParameters) = 0;
    virtual void PlayVideo() = 0;
    virtual void PlayVideo(const GenericParameters& extraParameters) = 0;
    virtual void SetTargetedAdsConsentState(bool given) = 0;

protected:
    ~VideoAdsImplementation() = default;
};

class VideoAdsManager : public engine::Component, public VideoAdsFlowDelegate {
public:
    enum class State { EmptyCache, CacheInProgress, VideoCached, VideoPlaying };
    using Callback = std::function<void(VideoPlayResult)>;

    bool enableAutomaticCache = false;  // loads the next video after each one
    State state = State::EmptyCache;

    void Initialize(VideoAdsImplementation& implementation);  // it must outlive this
    bool IsVideoAvailable(const std::string& placement) const;

    // The callback is called once. `canPlay` is called when the video has loaded; on false the request fails.
    void ShowVideo(Callback callback);
    void ShowVideo(const GenericParameters& parameters, Callback callback);
    void ShowVideoWhenReady(const GenericParameters& parameters, Callback callback, std::function<bool()> canPlay);

    template <class T>
    static void Trigger(const std::function<void(T)>& callback, T value) {
        if (callback) callback(value);
    }

    void OnVideoCacheFinished(bool videoIsAvailable) override;
    void OnVideoResult(VideoPlayResult result) override;

protected:
    virtual double GetTime() const = 0;  // seconds; for the time-out of loading
    virtual void OnCacheSituationChanged() {}
    virtual void OnVideoLoadStart() {}
    virtual void OnVideoLoadFinish() {}
    virtual void OnNoVideosAvailable() {}

private:
    engine::Routine Cache(GenericParameters parameters);
    engine::Routine CacheAndPlay(GenericParameters parameters, Callback callback, std::function<bool()> canPlay);
    engine::Routine CacheNext(GenericParameters parameters);

    VideoAdsImplementation* implementation_ = nullptr;
    bool showIsWaiting_ = false;  // a request waits for its video to load
    Callback onFinished_;
};
