#pragma once
// The content packages with models of items and looks of balls: hands what they bring to the catalogue.
#include "app/AssetBundleDownloadsManager.h"
#include "core/Manager.h"

class CustomizationDownloadsManager : public Manager<CustomizationDownloadsManager, AssetBundleDownloadsManager> {
public:
    bool BundleCacheReady() const { return bundleCacheReady_; }  // the manifest is there, or downloads are skipped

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
