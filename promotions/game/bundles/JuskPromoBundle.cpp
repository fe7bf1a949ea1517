#include "promotions/game/bundles/JuskPromoBundle.h"

#include "app/packages/AssetBundleLoadOperation.h"
#include "app/packages/AssetBundleManager2.h"
#include "app/packages/ContentPackage.h"
#include "engine/scene/Content.h"
#include "promotions/game/bundles/JuskPromoBundlesDownloadManager.h"

using AssetBundles2::AssetBundleManager2;

std::shared_ptr<ContentPackage> JuskPromoBundle::LoadedBundle() const {
    std::string error;
    return manifestName_.empty() ? nullptr : AssetBundleManager2::GetLoadedAssetBundle(manifestName_, AssetID, error);
}

engine::SceneObject* JuskPromoBundle::DataObject() const {
    const auto package = LoadedBundle();
    const auto data = package ? package->LoadAsset("data") : nullptr;
    return data ? engine::Content::Template("packages/" + AssetID + "/data", data->text) : nullptr;
}

bool JuskPromoBundle::HasError() const {
    std::string error;
    return !manifestName_.empty() && AssetBundleManager2::GetAssetBundleError(manifestName_, AssetID, error);
}

void JuskPromoBundle::ResetDownload() {
    downloadOp_ = nullptr;
    started_ = finished_ = false;
}

void JuskPromoBundle::BeginDownload() {
    manifestName_.clear();
    for (const std::string& manifest : JuskPromoBundlesDownloadManager::GetAllManifestNames())
        if (manifestName_.empty() && AssetBundleManager2::BundleBelongsToManifest(manifest, AssetID))
            manifestName_ = manifest;
    if (!manifestName_.empty() && !downloadOp_)
        downloadOp_ = AssetBundleManager2::PreLoadAssetBundle(manifestName_, AssetID);
    started_ = true;
    finished_ = !downloadOp_;
}

void JuskPromoBundle::FinishDownload() {
    downloadOp_ = nullptr;
    finished_ = true;
}

bool JuskPromoBundle::IsDownloadedCompleted() const {
    return downloadOp_ && downloadOp_->IsDone();
}

bool JuskPromoBundle::UpdateDownload() {
    if (!IsDownloadedCompleted()) return false;
    FinishDownload();
    return true;
}
