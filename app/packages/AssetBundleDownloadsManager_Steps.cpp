// The work of a frame: the manifest first, then one step of one package.
#include "app/AssetBundleDownloadsManager.h"
#include "app/packages/AssetBundleManager2.h"
#include "app/packages/DynamicImageCacher.h"
#include "app/resources/MemoryInfo.h"
#include "engine/scene/Time.h"
#include "ui/UIManager.h"

using namespace engine;
using AssetBundles2::AssetBundleManager2;
using PackState = AssetBundlePackState::State;

namespace {

constexpr float kIdleCheckSeconds = 5, kLowMemoryRestSeconds = 5, kRetrySeconds = 1;

bool IsDeviceOnline() {
    return DeviceProfile::Current().reachability != Reachability::None;
}

// Stands for a finished download: the package was opened already, as a dependency of another one.
class OpenPackage : public AssetBundles2::AssetBundleDownloadOperation {
public:
    using AssetBundleDownloadOperation::AssetBundleDownloadOperation;
    bool IsDone() const override { return true; }
    bool downloadIsDone() const override { return true; }
    float progress() const override { return 1; }
    void FinishDownload() override {}
    void AbortDownload() override {}
    std::string GetSourceURL() const override { return {}; }
};

AssetBundleManager2::Download FetchPackage(const std::string& manifest, const std::string& name) {
    if (auto download = AssetBundleManager2::PreLoadAssetBundle(manifest, name)) return download;
    auto open = std::make_shared<OpenPackage>(manifest, name);
    open->assetBundle = AssetBundleManager2::GetLoadedAssetBundle(
        manifest, AssetBundleManager2::RemapVariantName(manifest, name), open->error);
    return open->assetBundle ? open : nullptr;
}

bool IsSound(const AssetBundleManager2::Download& operation) {
    return operation && operation->error.empty();
}

}  // namespace

void AssetBundleDownloadsManager::OnFrame() {
    if (!enableAssetBundles_ || !WakesUp()) return;
    if (UIManager* screens = attachedToUIManager_ ? nullptr : UIManager::Get()) {
        screens->OnChangingPage.Add(this, &AssetBundleDownloadsManager::UIManager_OnChangingPage);
        attachedToUIManager_ = true;
    }
    if (*pause || fakePause) return;
    if (!IsManifestReady()) return AwaitManifest();
    if (firstAfterManifestInitialization_) {
        timeouted_ = false;
        if (!SettleWorkInFlight()) return;
        CheckCache();
        firstAfterManifestInitialization_ = false;
        OnManifestInitialized();
        SynchBundleIdsWithServer();
    }
    if (serverSynchRequestTime_ >= 0 && Time::Now() - serverSynchRequestTime_ > MaxTimeBeforeServerSynch)
        SynchBundleIdsWithServer();
    if (Time::SinceStartup() - lastLowMemoryHandling_ < kLowMemoryRestSeconds) return;
    if (Work() && updateListenersImmediately_ > 0) UpdateListenersImmediately();
}

// False while there is nothing to do, except for a check every few seconds.
bool AssetBundleDownloadsManager::WakesUp() {
    if (mightHaveSomethingToDo_) return true;
    ramCheckTimer_ -= Time::Delta();
    if (ramCheckTimer_ > 0) return false;
    ramCheckTimer_ = kIdleCheckSeconds;
    mightHaveSomethingToDo_ = unloadRule.criteria == UnloadingCriteria::IfExceedMemoryBudget &&
                              MemoryInfo::GetUsedRam() > unloadRule.ramBudget && GetNextPackToUnloadFromRAM(false);
    return true;
}

// --- The manifest

void AssetBundleDownloadsManager::AwaitManifest() {
    firstAfterManifestInitialization_ = mightHaveSomethingToDo_ = true;
    if (!timeouted_) SetState(DownloadManagerState::MandatoryActivity);
    mandatoryDownloadPerc_ = 0;
    if (initOp_ && initOp_->IsDone()) {
        initOp_ = nullptr;
    } else if (!timeouted_ && Time::Now() - manifestAttemptStartTime_ > assetBundleInitializationTimeout) {
        timeouted_ = true;
        OnTimeouted();
        SetState(DownloadManagerState::Background);
    } else if (!initOp_ && CanInitializeManager && Time::Now() >= nextInitTime_) {
        if (IsDeviceOnline())
            initOp_ = AssetBundleManager2::Initialize(GetManifestName());
        else
            nextInitTime_ = Time::Now() + kRetrySeconds;
    }
}

// Finishes the work that was begun with the previous manifest. True when it is done.
bool AssetBundleDownloadsManager::SettleWorkInFlight() {
    if (Pack* pack = packOnLoading_; pack && pack->assets && !pack->loadInRam) {
        UnloadBundle(*pack, false);
        packOnLoading_ = nullptr;
        lastPackPriority_ = pack->intrinsicPriority;
        return false;
    }
    if (packOnLoading_ && !FinishLoading()) return false;
    if (Pack* pack = packOnLoadingFromCache_) {
        if (!IsSound(pack->loadFromCacheOp)) {
            pack->state = PackState::Cached;
            pack->loadFromCacheOp = nullptr;
            packOnLoadingFromCache_ = nullptr;
        } else if (!FinishCacheFetch()) {
            return false;
        }
    }
    if (Pack* pack = packOnDownloading_) {
        if (!IsSound(pack->downloadOp)) {
            pack->state = PackState::DownloadError;
            FinalizeDownloadError(*pack);
            pack->AddSmallError();
            DropDownload(*pack);
        } else if (pack->downloadOp->IsDone()) {
            SucceedDownload(*pack);
        } else {
            if (pack->intrinsicPriority == PackPriority::Foreground)
                ComputeMandatoryPercentage(pack->downloadOp->progress());
            return false;
        }
    }
    return true;
}

void AssetBundleDownloadsManager::CheckCache() {
    for (size_t i = 0; i < packs_.size(); ++i) {
        Pack& pack = packs_[i];
        if (pack.state == PackState::Loaded || pack.state == PackState::Loading ||
            pack.state == PackState::LoadingFromCache)
            continue;
        if (pack.state == PackState::Unloading) UnloadBundle(pack, false);
        if (!IsInDeviceCache(pack)) {
            pack.isNew = true;
        } else if (pack.state == PackState::None) {
            pack.state = PackState::Cached;
            FinalizePackageCacheHitAtInitialization(pack);
            pack.isNew = false;
        }
    }
}

// --- One step

bool AssetBundleDownloadsManager::Work() {
    if (!pendingFinalizeLoadingCallbacks_.empty()) {
        while (!pendingFinalizeLoadingCallbacks_.empty()) {
            Pack* pack = pendingFinalizeLoadingCallbacks_.back();
            pendingFinalizeLoadingCallbacks_.pop_back();
            FinalizeLoading(*pack);
        }
        return true;
    }
    if (packOnLoading_) return FinishLoading();
    if (Pack* pack = GetNextPackToLoadInRAM()) return StartLoading(*pack);
    if (packOnLoadingFromCache_) return FinishCacheFetch();
    if (Pack* pack = GetNextPackToGetFromCache()) return StartCacheFetch(*pack);
    if (packOnDownloading_) return FollowDownload();
    if (Pack* pack = GetNextPackToDownloadFromNet()) return StartDownload(*pack);
    if (Pack* pack = GetNextPackToUnloadFromRAM(false))
        ReleaseWhenDue(*pack);
    else
        Rest();
    return true;
}

bool AssetBundleDownloadsManager::StartLoading(Pack& pack) {
    if (!pack.assetBundle) {
        pack.state = PackState::DownloadError;
        pack.AddSmallError();
        pack.downloadOp = nullptr;
        retryTime_ = Time::Now() + kRetrySeconds;
        return false;
    }
    SetState(pack.intrinsicPriority == PackPriority::Foreground ? DownloadManagerState::MandatoryActivity
                                                                : DownloadManagerState::Background);
    pack.assets = pack.assetBundle->LoadAllAssets();
    pack.state = PackState::Loading;
    InitializeLoading(pack);
    packOnLoading_ = &pack;
    return true;
}

bool AssetBundleDownloadsManager::FinishLoading() {
    if (!DynamicImageCacher::Get()) return false;  // it will store the pictures
    Pack& pack = *std::exchange(packOnLoading_, nullptr);
    pack.state = PackState::Loaded;
    ++pack.timesLoaded;
    pack.SetUsed();
    FinalizeLoading(pack);
    lastPackPriority_ = pack.intrinsicPriority;
    return true;
}

bool AssetBundleDownloadsManager::StartCacheFetch(Pack& pack) {
    if (!pack.assetBundle && !AssetBundleManager2::BundleBelongsToManifest(GetManifestName(), pack.packageName)) {
        pack.AddBigError();
        return false;
    }
    pack.state = PackState::LoadingFromCache;
    InitializeLoadFromCache(pack);
    if (pack.assetBundle) {
        pack.state = PackState::Downloaded;
        FinalizeLoadFromCache(pack);
        return true;
    }
    pack.loadFromCacheOp = FetchPackage(GetManifestName(), pack.packageName);
    packOnLoadingFromCache_ = &pack;
    return false;
}

bool AssetBundleDownloadsManager::FinishCacheFetch() {
    Pack& pack = *packOnLoadingFromCache_;
    if (IsSound(pack.loadFromCacheOp) && !pack.loadFromCacheOp->IsDone()) return false;
    packOnLoadingFromCache_ = nullptr;
    const AssetBundleManager2::Download fetch = std::exchange(pack.loadFromCacheOp, nullptr);
    if (!IsSound(fetch)) {
        pack.AddBigError();
        pack.state = PackState::Cached;
        return true;
    }
    pack.ResetErrorPoints();
    pack.state = PackState::Downloaded;
    pack.assetBundle = fetch->assetBundle;
    FinalizeLoadFromCache(pack);
    return true;
}

bool AssetBundleDownloadsManager::StartDownload(Pack& pack) {
    if (Time::Now() < retryTime_ || !IsDeviceOnline()) return true;
    const bool isUrgent = pack.intrinsicPriority == PackPriority::Foreground;
    // Listeners are notified of each class of packs that is done: the urgent ones, the primary ones, those without
    // errors.
    bool beginsLesserClass = state_ == DownloadManagerState::MandatoryActivity ||
                             (lastPackPriority_ == PackPriority::BackgroundPrimary &&
                              pack.intrinsicPriority == PackPriority::BackgroundSecondary) ||
                             (!isDownloadingPackWithConsecutiveErrors_ && pack.HasConsecutiveErrors());
    if (!isUrgent && beginsLesserClass) {
        isDownloadingPackWithConsecutiveErrors_ = pack.HasConsecutiveErrors();
        CompleteRequests();
    }
    SetState(isUrgent ? DownloadManagerState::MandatoryActivity : DownloadManagerState::Background);
    if (!AssetBundleManager2::BundleBelongsToManifest(GetManifestName(), pack.packageName)) {
        pack.AddBigError();
        retryTime_ = Time::Now() + kRetrySeconds;
        return false;
    }
    pack.downloadOp = FetchPackage(GetManifestName(), pack.packageName);
    if (!pack.downloadOp) return true;
    pack.state = PackState::Downloading;
    InitializeDownload(pack);
    packOnDownloading_ = &pack;
    return true;
}

bool AssetBundleDownloadsManager::FollowDownload() {
    Pack& pack = *packOnDownloading_;
    if (!IsSound(pack.downloadOp)) {
        pack.state = PackState::DownloadError;
        bool isForbidden = pack.downloadOp && pack.downloadOp->error.find("403") != std::string::npos;
        isForbidden ? pack.AddBigError() : pack.AddSmallError();
        FinalizeDownloadError(pack);
        retryTime_ = Time::Now() + kRetrySeconds;
        DropDownload(pack);
    } else if (pack.downloadOp->IsDone()) {
        SucceedDownload(pack);
        RequestSynchBundleIdsWithServer();
    } else {
        if (pack.intrinsicPriority == PackPriority::Foreground) {
            ComputeMandatoryPercentage(pack.downloadOp->progress());
        } else if (state_ == DownloadManagerState::MandatoryActivity) {  // it gives way to urgent packs
            pack.state = PackState::None;
            DropDownload(pack);
        }
        return false;
    }
    return true;
}

void AssetBundleDownloadsManager::SucceedDownload(Pack& pack) {
    pack.state = PackState::Downloaded;
    if (pack.intrinsicPriority == PackPriority::Foreground) ComputeMandatoryPercentage(1);
    FinalizeDownloadSuccess(pack);
    pack.assetBundle = std::exchange(pack.downloadOp, nullptr)->assetBundle;
    newContentDownloaded_ = true;
    packOnDownloading_ = nullptr;
}

void AssetBundleDownloadsManager::DropDownload(Pack& pack) {
    AssetBundleManager2::AbortAssetBundleDownload(GetManifestName(), pack.packageName);
    pack.downloadOp = nullptr;
    packOnDownloading_ = nullptr;
}

void AssetBundleDownloadsManager::CompleteRequests() {
    listeners_.Tell(&IListener::OnCurrentRequestsCompleted, std::exchange(newContentDownloaded_, false));
    listenerUpdateOwed_ = true;
}

void AssetBundleDownloadsManager::Rest() {
    if (std::exchange(isFulfillingRequest_, false)) {
        SetState(DownloadManagerState::Idle);
        CompleteRequests();
        if (serverSynchRequestTime_ >= 0) SynchBundleIdsWithServer();
    } else if (state_ != DownloadManagerState::Idle) {  // after a manifest or a pack that no request had asked for
        SetState(DownloadManagerState::Idle);
    }
    if (state_ == DownloadManagerState::Idle && std::exchange(mightHaveSomethingToDo_, false))
        ramCheckTimer_ = kIdleCheckSeconds;
}

// --- Releasing

void AssetBundleDownloadsManager::ReleaseWhenDue(Pack& pack) {
    const double now = Time::SinceStartup();
    if (lastUnloadRequestTime_ >= 0 && now - lastUnloadRequestTime_ <= timeBeforeUnloads) return;
    if (lastUnloadTime_ >= 0 && now - lastUnloadTime_ <= minTimeBetweenUnloads) return;
    lastUnloadRequestTime_ = -1;
    UnloadBundle(pack, false);
    lastUnloadTime_ = now;
}

void AssetBundleDownloadsManager::UnloadBundle(Pack& pack, bool notify) {
    if (notify) listeners_.Tell(&IListener::OnPackageUnloadFromRAM, pack.packageName);
    AssetBundleManager2::UnloadAssetBundle(GetManifestName(), pack.packageName);
    pack.assetBundle = nullptr;
    pack.assets.reset();
    pack.state = PackState::Cached;
}

void AssetBundleDownloadsManager::ApplicationOnLowMemory() {
    if (Time::SinceStartup() - lastLowMemoryHandling_ < kLowMemoryRestSeconds) return;
    lastLowMemoryHandling_ = Time::SinceStartup();
    if (!IsManifestReady() || unloadRule.criteria == UnloadingCriteria::Never) return;
    while (Pack* pack = GetNextPackToUnloadFromRAM(true)) UnloadBundle(*pack, false);
}
