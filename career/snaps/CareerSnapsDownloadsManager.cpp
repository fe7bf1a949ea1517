#include "career/snaps/CareerSnapsDownloadsManager.h"

#include <algorithm>

#include "app/packages/AssetBundleManager2.h"
#include "career/snaps/CareerSnapsLocalLoader.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"

DESCRIBE(CareerSnapsDownloadsManager, AssetBundleDownloadsManager) {
    METHODS(RefreshLoadRequest);
}

std::string CareerSnapsDownloadsManager::GetManifestName() const {
    return AssetBundles2::Utility::GetPlatformName() + "_career_snaps";
}

void CareerSnapsDownloadsManager::OnStart() {
    if (!allPackages_) RefreshLoadRequest();
}

void CareerSnapsDownloadsManager::RefreshLoadRequest() {
    if (!ConfigurationManager::Instance() || CareerSnapsLocalLoader::AreAllLocalSnapsAvailable()) return;
    allPackages_.reset();
    LoadRequest(GetCareerSnapsAssetBundlePacks());
}

const CareerSnapsDownloadsManager::Names& CareerSnapsDownloadsManager::GetCareerSnapsAssetBundlePacks() {
    if (allPackages_) return *allPackages_;
    Names& packages = allPackages_.emplace();
    if (const ConfigurationManager* configuration = ConfigurationManager::Instance())
        for (const auto& [spriteName, package] : configuration->careerSnapsPackages)
            if (std::ranges::count(packages, package) == 0) packages.push_back(package);
    return packages;
}

void CareerSnapsDownloadsManager::DownloadSpecific(const Names& packageNames) {
    for (const std::string& name : packageNames)
        if (!CareerSnapsLocalLoader::IsPackageAvailableLocally(name)) SetRequestAsDownloadable(name, true);
}

void CareerSnapsDownloadsManager::LoadSpecific(const Names& packageNames) {
    DownloadSpecific(packageNames);
    for (const std::string& name : packageNames)
        if (!CareerSnapsLocalLoader::IsPackageAvailableLocally(name)) SetRequestLoadInRam(name, true);
}

void CareerSnapsDownloadsManager::UnloadAll() {
    SetRequestsLoadInRam(GetCareerSnapsAssetBundlePacks(), false);
}

void CareerSnapsDownloadsManager::FinalizeLoading(AssetBundlePackState& pack) {
    if (pack.assets)
        for (const PackageAsset& asset : *pack.assets)
            if (asset.sprite) CareerSnapsLocalLoader::RegisterSprite(asset.name, asset.sprite);
    AssetBundleDownloadsManager::FinalizeLoading(pack);
}
