#pragma once
// Providers that show a card in place of an ad. They are always ready, and need no unit ids.
#include "engine/base/Math.h"
#include "services/ads/AdsProviderBase.h"

namespace Nool::Ads {

class AdsFakeAdDisplay;

class AdsProvider_FakeVisual : public AdsProviderBase {
public:
    virtual std::string DisplayTitle() const = 0;
    virtual engine::Color AccentColor() const = 0;

    bool IsPlacementReady(AdsPlacementType, const std::string&) const override { return IsReady(); }
    void ShowPlacement(const ShowRequest& request) override;
    void LoadNativeAd(const std::string& unitId, NativeAdLoaded onLoaded, Action onFail) override;
    void HideBanner() override;
    void Shutdown() override;

private:
    engine::Ref<AdsFakeAdDisplay> display_;
};

class AdsProvider_Editor : public AdsProvider_FakeVisual {
public:
    AdsProvider ProviderType() const override { return AdsProvider::Editor; }
    std::string DisplayTitle() const override { return "EDITOR AD"; }
    engine::Color AccentColor() const override { return {0.35f, 0.55f, 0.95f, 1}; }
};

class AdsProvider_Test : public AdsProvider_FakeVisual {
public:
    AdsProvider ProviderType() const override { return AdsProvider::Test; }
    std::string DisplayTitle() const override { return "TEST AD"; }
    engine::Color AccentColor() const override { return {0.95f, 0.55f, 0.15f, 1}; }
};

}  // namespace Nool::Ads
