#pragma once
// Plays videos through AdsManager. The parameter "placement" is the id of an AdsPlacement.
#include "services/ads/VideoAdsManager.h"

class NoolVideoAdsImplementation : public engine::Component, public VideoAdsImplementation {
public:
    static constexpr float CachePollIntervalSeconds = 0.25f;

    void PreInit() override {}
    void Initialize() override;
    void SetVideoFlowDelegate(VideoAdsFlowDelegate* delegate) override { flowDelegate_ = delegate; }
    bool IsVideoAvailable(const std::string& placement) const override;
    void CacheVideo(const GenericParameters& extraParameters) override;
    void PlayVideo() override;
    void PlayVideo(const GenericParameters& extraParameters) override;
    void SetTargetedAdsConsentState(bool) override {}  // AdsManager doesn't use it

private:
    engine::Routine PollUntilReady(std::string placement);
    void ReportCache(bool available);
    void ReportResult(VideoPlayResult result);

    VideoAdsFlowDelegate* flowDelegate_ = nullptr;
    std::string activePlacement_;
    bool videoStarted_ = false;
    engine::RoutineHandle poll_;
};
