#pragma once
// Fetches the packages of one promotion system, and hands the object "data" of each to VazizoPromotions.
#include "app/AssetBundleDownloadsManager.h"
#include "core/Manager.h"

class AllPromotionsDownloadsManager : public AssetBundleDownloadsManager {
public:
    virtual std::string GetPromoSystemId() const = 0;

protected:
    void FinalizeLoading(AssetBundlePackState& packState) override;
};

class PromoDownloadsManager : public Manager<PromoDownloadsManager, AllPromotionsDownloadsManager> {
public:
    static constexpr const char* PROMO_SYSTEM_ID = "Promotion";

    std::string GetPromoSystemId() const override { return PROMO_SYSTEM_ID; }
    std::string GetManifestName() const override;
};

class PomDownloadsManager : public Manager<PomDownloadsManager, AllPromotionsDownloadsManager> {
public:
    static constexpr const char* PROMO_SYSTEM_ID = "Pom";

    std::string GetPromoSystemId() const override { return PROMO_SYSTEM_ID; }
    std::string GetManifestName() const override;
};
