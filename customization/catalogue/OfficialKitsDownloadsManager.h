#pragma once
// The content packages with banners of official kits: each is the first child of an object "data_" and the kit's id.
#include "app/AssetBundleDownloadsManager.h"
#include "core/Manager.h"

class OfficialKitsDownloadsManager : public Manager<OfficialKitsDownloadsManager, AssetBundleDownloadsManager> {
public:
    std::string GetManifestName() const override;

protected:
    void FinalizeLoading(AssetBundlePackState& packState) override;
};
