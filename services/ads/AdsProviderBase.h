#pragma once
// The interface between AdsManager and a provider of ads.
#include <memory>
#include <string>
#include <string_view>
#include <utility>

#include "engine/scene/Component.h"
#include "services/ads/types.h"

namespace engine {
class Texture;
}

namespace Nool::Ads {

class AdsProvidersConfig;

// An ad that the game draws itself. The code that requested it must call Destroy().
class AdsNativeAd {
public:
    AdsNativeAd(Action recordClick, Action destroy)
        : recordClick_(std::move(recordClick)), destroy_(std::move(destroy)) {}

    std::string Headline, Description, Advertiser, CallToAction;
    std::shared_ptr<engine::Texture> Image, Icon;  // or nullptr

    void RecordClick() const {
        if (!destroyed_) CallIfSet(recordClick_);
    }
    void Destroy() {
        if (!std::exchange(destroyed_, true)) CallIfSet(destroy_);
    }

private:
    Action recordClick_, destroy_;
    bool destroyed_ = false;
};

using NativeAdLoaded = std::function<void(std::shared_ptr<AdsNativeAd>)>;

struct ShowRequest {
    AdsPlacementType type = AdsPlacementType::Rewarded;
    std::string unitId = {};
    AdsBannerPosition bannerPosition = AdsBannerPosition::Bottom;
    AdsBannerSize bannerSize = AdsBannerSize::Banner;
    Action onSuccess = {}, onFail = {}, onSkipped = {};  // each may be empty
};

class IAdsProvider {
public:
    virtual AdsProvider ProviderType() const = 0;
    virtual void Init(AdsProvidersConfig* providersConfig) = 0;
    virtual bool IsReady() const = 0;  // able to take requests
    virtual bool IsPlacementReady(AdsPlacementType type, const std::string& unitId) const = 0;
    virtual void PreparePlacement(AdsPlacementType type, const std::string& unitId, AdsBannerSize bannerSize) = 0;
    virtual void ShowPlacement(const ShowRequest& request) = 0;
    virtual void LoadNativeAd(const std::string& unitId, NativeAdLoaded onLoaded, Action onFail) = 0;
    virtual void HideBanner() = 0;
    virtual void Shutdown() = 0;

protected:
    ~IAdsProvider() = default;
};

class AdsProviderBase : public engine::Component, public IAdsProvider {
public:
    engine::Ref<AdsProvidersConfig> ProvidersConfig;
    bool Initialized = false;

    void Init(AdsProvidersConfig* providersConfig) override;
    bool IsReady() const override { return Initialized; }
    bool IsPlacementReady(AdsPlacementType type, const std::string& unitId) const override;
    void PreparePlacement(AdsPlacementType, const std::string&, AdsBannerSize) override {}
    void LoadNativeAd(const std::string&, NativeAdLoaded, Action onFail) override { CallIfSet(onFail); }
    void Shutdown() override { Initialized = false; }

protected:
    // To the log, under the provider's name.
    void Note(std::string_view line) const;
    void Warn(std::string_view line) const;
};

}  // namespace Nool::Ads
