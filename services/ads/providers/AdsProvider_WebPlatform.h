#pragma once
// Ads of the web page that the game runs in, where there is one.
#include <memory>

#include "engine/scene/Event.h"
#include "engine/scene/PerRun.h"
#include "services/ads/AdsProviderBase.h"

namespace Nool::Ads {

class IWebPlatformAds {
public:
    virtual ~IWebPlatformAds() = default;
    virtual bool IsAvailable() const = 0;
    virtual void EnsureReady(Action onReady) = 0;
    virtual void PrepareRewarded() = 0;
    virtual void PrepareInterstitial() = 0;
    virtual void ShowRewarded(Action onSuccess, Action onFail) = 0;  // calls one of the two
    virtual void ShowInterstitial(Action onSuccess, Action onFail) = 0;
    virtual void ShowBanner(AdsBannerPosition position) = 0;
    virtual void HideBanner() = 0;
};

// The web page sets its implementation here.
class WebPlatformAds {
public:
    static inline engine::PerRun<engine::Event<>> Changed;

    static std::shared_ptr<IWebPlatformAds> Current() { return *current_; }
    static void Set(std::shared_ptr<IWebPlatformAds> ads);
    static void Clear();

private:
    static inline engine::PerRun<std::shared_ptr<IWebPlatformAds>> current_;
};

class AdsProvider_WebPlatform : public AdsProviderBase {
public:
    AdsProvider ProviderType() const override { return AdsProvider::WebPlatform; }
    void Init(AdsProvidersConfig* providersConfig) override;
    bool IsReady() const override;
    bool IsPlacementReady(AdsPlacementType type, const std::string& unitId) const override;
    void PreparePlacement(AdsPlacementType type, const std::string& unitId, AdsBannerSize bannerSize) override;
    void ShowPlacement(const ShowRequest& request) override;
    void HideBanner() override;
    void Shutdown() override;

    void OnEnd() override { WebPlatformAds::Changed->Remove(this); }

private:
    void OnBridgeChanged();
    void ShowOn(IWebPlatformAds& bridge, const ShowRequest& request);
};

}  // namespace Nool::Ads
