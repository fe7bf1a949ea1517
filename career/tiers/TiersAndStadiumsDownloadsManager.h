#pragma once
// The content packages of tiers and stadiums. Their pictures go to DynamicImageCacher.
#include "app/AssetBundleDownloadsManager.h"
#include "core/Manager.h"

class TiersAndStadiumsDownloadsManager : public Manager<TiersAndStadiumsDownloadsManager, AssetBundleDownloadsManager> {
public:
    std::string GetManifestName() const override;

protected:
    void FinalizeLoading(AssetBundlePackState& pack) override;
};
