#pragma once
// Networks whose libraries are not part of the build: they have nothing ready, and fail at once.
#include "services/ads/AdsProviderBase.h"

namespace Nool::Ads {

class AdsProvider_Shell : public AdsProviderBase {
public:
    void Init(AdsProvidersConfig* providersConfig) override;
    bool IsPlacementReady(AdsPlacementType, const std::string&) const override { return false; }
    void ShowPlacement(const ShowRequest& request) override;
    void HideBanner() override {}
};

class AdsProvider_Google : public AdsProvider_Shell {
public:
    AdsProvider ProviderType() const override { return AdsProvider::Google; }
};

class AdsProvider_Pellaro : public AdsProvider_Shell {
public:
    AdsProvider ProviderType() const override { return AdsProvider::Pellaro; }
};

}  // namespace Nool::Ads
