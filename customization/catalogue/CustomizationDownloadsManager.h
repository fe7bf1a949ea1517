#pragma once
// Downloads the content packages with models of items and looks of balls, and adds what they contain to the catalogue.
#include "app/AssetBundleDownloadsManager.h"
#include "core/Manager.h"

class CustomizationDownloadsManager : public Manager<CustomizationDownloadsManager, AssetBundleDownloadsManager> {
public:
    bool BundleCacheReady() const { return bundleCacheReady_; }  // the manifest is loaded, or downloads are skipped

protected:
    void OnManifestInitialized() override;
    void OnTimeouted() override;
    void OnDownloadsSkipped() override;
    void FinalizePackageCacheHitAtInitialization(AssetBundlePackState& packState) override;
    void FinalizeDownloadSuccess(AssetBundlePackState& packState) override;
    void FinalizeLoading(AssetBundlePackState& packState) override;

private:
    bool bundleCacheReady_ = false;
};
