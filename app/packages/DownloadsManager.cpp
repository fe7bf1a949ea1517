#include "app/packages/DownloadsManager.h"

#include "app/packages/AssetBundleDownloadSettings.h"
#include "app/packages/AssetBundleManager2.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "engine/device/DeviceProfile.h"
#include "ui/UIManager.h"

using namespace engine;
using AssetBundles2::AssetBundleManager2;

DESCRIBE(DownloadsManager) {}

static const TierData* TierOfStage(int stageId) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    auto* tier = configuration ? configuration->tiersData.Find(stageId) : nullptr;
    return tier ? tier->get() : nullptr;
}

static bool CanDownloadStages() {
    return !*AssetBundleDownloadSettings::SkipAllDownloads &&
           AssetBundleManager2::IsInitialized(DownloadsManager::kManifestName());
}

std::string DownloadsManager::kManifestName() {
    return AssetBundles2::Utility::GetPlatformName();
}

void DownloadsManager::StartDownloads() {
    if (!CanDownloadStages()) return;
    if (std::string package = GetNextBundleToDownload(dlStageId_); !package.empty())
        asyncDownload_ = AssetBundleManager2::PreLoadAssetBundle(kManifestName(), package);
}

std::string DownloadsManager::GetNextBundleToDownload(int& nextStageId) const {
    nextStageId = -1;
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration) return {};
    const bool isOnWifi = DeviceProfile::Current().reachability == Reachability::LocalNetwork;
    std::string next;
    for (const auto& [id, tier] : configuration->tiersData) {
        bool isWanted = tier->package == StagePackage::ExternalAutoDownloadAlways ||
                        (tier->package == StagePackage::ExternalAutoDownloadWifi && isOnWifi);
        if (!isWanted || (nextStageId >= 0 && id > nextStageId) || stagesWithError_.contains(id)) continue;
        std::string package = Lower(tier->stageName);
        if (AssetBundleManager2::IsAssetBundleDownloading(kManifestName(), package) || IsDownloaded(package)) continue;
        next = package;
        nextStageId = id;
    }
    return next;
}

DownloadsManager::Operation DownloadsManager::GetCurrentDownloadOperation(int& stageId) const {
    stageId = dlStageId_;
    return asyncDownload_;
}

bool DownloadsManager::GetDownloadError(int stageId, std::string& error) const {
    const std::string* known = stagesWithError_.Find(stageId);
    error = known ? *known : "";
    return known;
}

bool DownloadsManager::IsDownloaded(int stageId) const {
    const TierData* tier = TierOfStage(stageId);
    return tier && IsDownloaded(Lower(tier->stageName));
}

bool DownloadsManager::IsDownloaded(const std::string& packageName) const {
    return AssetBundleManager2::IsAssetBundleInCache(kManifestName(), packageName);
}

DownloadsManager::Operation DownloadsManager::Download(const std::string& packageName, bool& unmanaged) {
    unmanaged = CanDownloadStages();
    return unmanaged ? AssetBundleManager2::PreLoadAssetBundle(kManifestName(), Lower(packageName)) : nullptr;
}

DownloadsManager::Operation DownloadsManager::Download(int stageId, bool& unmanaged) {
    unmanaged = false;
    if (!CanDownloadStages()) return nullptr;
    if (asyncDownload_ && stageId == dlStageId_) return asyncDownload_;
    const TierData* tier = TierOfStage(stageId);
    return tier && tier->package != StagePackage::Local ? Download(tier->stageName, unmanaged) : nullptr;
}

DownloadsManager::Operation DownloadsManager::GetAssetBundleDownloadOperation(const std::string& stageName) const {
    return AssetBundleManager2::GetAssetBundleDownloadOperation(kManifestName(), Lower(stageName));
}

bool DownloadsManager::InCorrectPage() const {
    const UIManager* screens = UIManager::Get();
    const std::string page = screens ? screens->ActivePageName() : "";
    return page == "TiersPage" || page == "ChallengeTiersPage";
}
