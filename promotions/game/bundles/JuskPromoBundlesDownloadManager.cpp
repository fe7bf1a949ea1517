#include "promotions/game/bundles/JuskPromoBundlesDownloadManager.h"

#include "app/packages/AssetBundleDownloadSettings.h"
#include "app/packages/AssetBundleLoadOperation.h"
#include "app/packages/AssetBundleManager2.h"
#include "app/resources/ResourcesUnloaderManager.h"
#include "engine/device/DeviceProfile.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "promotions/game/bundles/JuskPromoBundle.h"
#include "ui/UIRoot.h"

using AssetBundles2::AssetBundleManager2;
using namespace engine;

DESCRIBE(JuskPromoBundlesDownloadManager) {
    METHODS(DownloadPromoBundle, UnloadPromoBundle);
}

JuskPromoBundlesDownloadManager* JuskPromoBundlesDownloadManager::Instance() {
    return *instanceOf<JuskPromoBundlesDownloadManager>;
}

void JuskPromoBundlesDownloadManager::OnCreate() {
    *instanceOf<JuskPromoBundlesDownloadManager> = this;
}

std::string JuskPromoBundlesDownloadManager::kManifestName() {
    return AssetBundles2::Utility::GetPlatformName() + "_promo";
}

std::string JuskPromoBundlesDownloadManager::kPomManifestName() {
    return AssetBundles2::Utility::GetPlatformName() + "_pom";
}

const JuskPromoBundle* JuskPromoBundlesDownloadManager::FindBundle(const std::string& strAssetID) const {
    const auto* bundle = downloadedBundles_.Find(strAssetID);
    return bundle ? bundle->get() : nullptr;
}

void JuskPromoBundlesDownloadManager::DownloadPromoBundle(const std::string& strAssetID, bool silentMode) {
    std::shared_ptr<JuskPromoBundle>& bundle = downloadedBundles_[strAssetID];
    if (!bundle) bundle = std::make_shared<JuskPromoBundle>(strAssetID);
    bundle->ResetDownload();
    bundle->SilentMode = silentMode;
    std::erase(activeDownloads_, bundle);
    activeDownloads_.push_back(bundle);
}

void JuskPromoBundlesDownloadManager::UnloadPromoBundle(const std::string& strAssetID) {
    if (!downloadedBundles_.contains(strAssetID)) return;
    const std::shared_ptr<JuskPromoBundle> bundle = downloadedBundles_[strAssetID];
    downloadedBundles_.erase(strAssetID);
    std::erase(activeDownloads_, bundle);
    AssetBundleManager2::UnloadAssetBundle(bundle->AssetBundleManifestName(), strAssetID);
    if (auto* unloader = ResourcesUnloaderManager::Get()) unloader->RequestUnloadUnusedAssets(true, 0);
}

// Nothing is requested from the server until a package is needed.
void JuskPromoBundlesDownloadManager::OnFrame() {
    if (*AssetBundleDownloadSettings::SkipAllDownloads || activeDownloads_.empty()) return;
    if (!AwaitManifest(kManifestName(), initOperation_) || !AwaitManifest(kPomManifestName(), pomInitOperation_))
        return;
    if (!UIRoot::Instance()) return;
    for (auto i = std::ssize(activeDownloads_); i-- > 0;)
        if (Advance(*activeDownloads_[static_cast<size_t>(i)])) activeDownloads_.erase(activeDownloads_.begin() + i);
}

bool JuskPromoBundlesDownloadManager::AwaitManifest(const std::string& name, Operation& operation) {
    const bool isHere = AssetBundleManager2::IsInitialized(name);
    if (operation && operation->IsDone()) {
        operation = nullptr;
        if (!isHere) nextInitTime_ = Time::SinceStartup() + 1;
    } else if (!isHere && !operation && Time::SinceStartup() >= nextInitTime_) {
        if (DeviceProfile::Current().reachability == Reachability::None)
            nextInitTime_ += 1;
        else
            operation = AssetBundleManager2::Initialize(name);
    }
    return isHere;
}

bool JuskPromoBundlesDownloadManager::Advance(JuskPromoBundle& bundle) {
    constexpr float kSecondsUntilRetry = 2;
    if (!bundle.DownloadStarted()) {
        if (bundle.NextTryDownloadTime < Time::SinceStartup()) bundle.BeginDownload();
    } else if (bundle.HasError()) {
        bundle.ResetDownload();
        bundle.NextTryDownloadTime = Time::SinceStartup() + kSecondsUntilRetry;
    } else if (bundle.LoadedBundle()) {
        bundle.FinishDownload();
        return true;
    }
    return false;
}
