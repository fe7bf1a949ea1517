// Downloads the tiers' pictures that come in packages.
#include "app/packages/AssetBundleLoadOperation.h"
#include "app/packages/AssetBundleManager2.h"
#include "app/packages/DownloadsManager.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "engine/device/DeviceProfile.h"
#include "ui/UIRoot.h"

void UIRoot::StartTierImagesDownload() {
    tiersAwaitingImages_.clear();
    for (const auto& [id, tier] : ConfigurationManager::Instance()->tiersData) {
        if (tier->imagesBundleName.empty() || tier->imagesBundleName == "none") continue;
        tiersAwaitingImages_.push_back(tier);
        tier->BeginDownloadImages();
    }
    tierImagesDownloadStarted_ = true;
}

void UIRoot::UpdateTierImagesDownload() {
    if (!tierImagesDownloadStarted_) {
        if (AssetBundles2::AssetBundleManager2::IsInitialized(DownloadsManager::kManifestName()))
            StartTierImagesDownload();
        return;
    }
    for (; !tiersAwaitingImages_.empty(); tiersAwaitingImages_.pop_back()) {
        TierData& tier = *tiersAwaitingImages_.back();
        if (!tier.imagesDownload) continue;  // downloads are switched off, or the package is loaded already
        if (tier.imagesDownload->error.empty()) {
            if (tier.UpdateImagesDownload()) continue;
        } else if (engine::DeviceProfile::Current().reachability != engine::Reachability::None) {
            tier.ResetDownloadImages();
            tier.BeginDownloadImages();
        }
        return;
    }
}
