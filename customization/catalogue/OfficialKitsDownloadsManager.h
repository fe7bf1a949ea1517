#pragma once
// Downloads the content packages with banners of official kits. A banner is the first child of an object whose name is
// "data_" and the kit's id, as in "data_12".
#include "app/AssetBundleDownloadsManager.h"
#include "core/Manager.h"

class OfficialKitsDownloadsManager : public Manager<OfficialKitsDownloadsManager, AssetBundleDownloadsManager> {
public:
    std::string GetManifestName() const override;

protected:
    void FinalizeLoading(AssetBundlePackState& packState) override;
};
