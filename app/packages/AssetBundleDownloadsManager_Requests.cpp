// Requests for packages, and the choice of the next package.
#include <algorithm>

#include "app/AssetBundleDownloadsManager.h"
#include "app/resources/MemoryInfo.h"
#include "engine/scene/Time.h"

using PackState = AssetBundlePackState::State;

// --- Requests

void AssetBundleDownloadsManager::BeginRequest() {
    if (!isFulfillingRequest_) {
        SetState(DownloadManagerState::MandatoryActivity);
        newContentDownloaded_ = false;
    }
    mightHaveSomethingToDo_ = isFulfillingRequest_ = true;
}

void AssetBundleDownloadsManager::SetNoNewRequests() {
    if (enableAssetBundles_) BeginRequest();
}

void AssetBundleDownloadsManager::LoadRequest(const Names& packageNames) {
    Initialize();
    if (!enableAssetBundles_ || packageNames.empty()) return;
    if (!isFulfillingRequest_) {
        lastPackPriority_ = PackPriority::NotDefined;
        isDownloadingPackWithConsecutiveErrors_ = false;
    }
    BeginRequest();
    listeners_.Tell(&IListener::OnRequestReceived);
    for (const std::string& name : packageNames) {
        if (name.empty()) continue;
        if (Pack* known = FindPack(name)) {
            known->ResetErrorPoints();
            continue;
        }
        Pack& pack = packs_.emplace_back();
        pack.packageName = name;
        pack.packageNumericId = ExtractPackageNumericId(name);
        pack.loadInRam = loadRule.loadingCriteria == GettingCriteria::Always;
        pack.loadFromCache = loadRule.gettingFromCacheCriteria == GettingCriteria::Always;
        pack.download = loadRule.downloadingCriteria == GettingCriteria::Always;
        if (!IsManifestReady()) continue;
        pack.isNew = !IsInDeviceCache(pack);
        if (!pack.isNew) pack.state = PackState::Cached;
    }
    RecomputeState();
}

void AssetBundleDownloadsManager::SetRequestsPriority(const Names& foreground, const Names& backgroundPrimary,
                                                      bool promoteOnly) {
    if (!enableAssetBundles_) return;
    for (Pack& pack : packs_) {
        PackPriority priority = PackPriority::BackgroundSecondary;
        if (std::ranges::count(backgroundPrimary, pack.packageName)) priority = PackPriority::BackgroundPrimary;
        if (std::ranges::count(foreground, pack.packageName)) priority = PackPriority::Foreground;
        pack.intrinsicPriority = promoteOnly ? std::max(priority, pack.intrinsicPriority) : priority;
    }
    mightHaveSomethingToDo_ = true;
    RecomputeState();
}

void AssetBundleDownloadsManager::SetRequestAsDownloadable(const std::string& name, bool downloadable) {
    Pack* pack = FindPack(name);
    if (!pack) return;
    pack->download = downloadable && loadRule.downloadingCriteria != GettingCriteria::Never;
    mightHaveSomethingToDo_ = true;
}

void AssetBundleDownloadsManager::SetRequestsAsDownloadable(const Names& names, bool downloadable) {
    for (const std::string& name : names) SetRequestAsDownloadable(name, downloadable);
}

// --- Keeping in memory

// True when the pack is to be released from now on.
bool AssetBundleDownloadsManager::KeepInRam(Pack& pack, bool keep) {
    mightHaveSomethingToDo_ = true;
    if (keep) {
        if (loadRule.loadingCriteria != GettingCriteria::Never) pack.loadInRam = true;
    } else if (unloadRule.criteria != UnloadingCriteria::Never &&
               (loadRule.loadingCriteria != GettingCriteria::Always || pack.timesLoaded > 0)) {
        pack.loadInRam = false;
    }
    if (pack.state == PackState::Unloading && pack.loadInRam) {
        pack.state = PackState::Loaded;
        ++pack.timesLoaded;
        pack.SetUsed();
        pendingFinalizeLoadingCallbacks_.push_back(&pack);
    }
    if (pack.state != PackState::Loaded || pack.loadInRam) return false;
    pack.state = PackState::Unloading;
    pack.SetUsed();
    bool wasAnnounced = std::erase(pendingFinalizeLoadingCallbacks_, &pack) == 0;
    if (wasAnnounced) listeners_.Tell(&IListener::OnPackageUnloadFromRAM, pack.packageName);
    return true;
}

void AssetBundleDownloadsManager::NoteUnloadRequest() {
    const double now = engine::Time::SinceStartup();
    if (lastUnloadTime_ < 0 || now - lastUnloadTime_ > minTimeBetweenUnloads) lastUnloadRequestTime_ = now;
}

void AssetBundleDownloadsManager::SetRequestLoadInRam(const std::string& name, bool keep, bool /*delayUnloads*/) {
    if (Pack* pack = FindPack(name); pack && KeepInRam(*pack, keep)) NoteUnloadRequest();
}

void AssetBundleDownloadsManager::SetRequestsLoadInRam(const Names& names, bool keep) {
    for (const std::string& name : names) SetRequestLoadInRam(name, keep);
}

void AssetBundleDownloadsManager::SetAllRequestsLoadInRam(bool keep) {
    for (size_t i = 0; i < packs_.size(); ++i)  // listeners may add more
        if (KeepInRam(packs_[i], keep)) NoteUnloadRequest();
}

// --- The next package

// nullptr while a more urgent pack that was requested later is still to be downloaded.
AssetBundlePackState* AssetBundleDownloadsManager::GetNextPackToLoadInRAM() {
    Pack* next = nullptr;
    PackPriority priority = PackPriority::NotDefined;
    for (Pack& pack : packs_) {
        bool isLoadable = pack.state == PackState::Downloaded && pack.loadInRam;
        bool isAwaited = (pack.state == PackState::None || pack.state == PackState::Downloading) && pack.download &&
                         !pack.IsCompromized();
        if (!isLoadable && !(isAwaited && pack.GetPackPriority() > priority)) continue;
        next = isLoadable ? &pack : nullptr;
        priority = pack.GetPackPriority();
    }
    return next;
}

AssetBundlePackState* AssetBundleDownloadsManager::GetNextPackToGetFromCache() {
    Pack* next = nullptr;
    for (Pack& pack : packs_) {
        if (pack.state != PackState::Cached || !(pack.loadInRam || pack.loadFromCache) || pack.IsCompromized())
            continue;
        if (!next || pack.GetPackPriority() > next->GetPackPriority()) next = &pack;
    }
    return next;
}

// The most urgent one; among equals, those without failures first.
AssetBundlePackState* AssetBundleDownloadsManager::GetNextPackToDownloadFromNet() {
    auto hasFailed = [](const Pack& pack) { return pack.state == PackState::DownloadError; };
    Pack* next = nullptr;
    for (Pack& pack : packs_) {
        bool isDue = pack.state == PackState::None || (hasFailed(pack) && (!next || hasFailed(*next)));
        if (!isDue || !pack.download || pack.IsCompromized()) continue;
        if (!next) next = &pack;
        bool isSounder =
            (hasFailed(*next) && !hasFailed(pack)) || (next->HasConsecutiveErrors() && !pack.HasConsecutiveErrors());
        auto rank = pack.GetPackPriority() <=> next->GetPackPriority();
        if (rank > 0 || (rank == 0 && isSounder)) next = &pack;
    }
    return next;
}

bool AssetBundleDownloadsManager::MayKeepAllInRam() const {
    switch (unloadRule.criteria) {
        case UnloadingCriteria::Never:
            return true;
        case UnloadingCriteria::IfFull:
        case UnloadingCriteria::IfFullAndOld: {
            auto inRam =
                std::ranges::count_if(packs_, [](const Pack& pack) { return pack.state >= PackState::Loading; });
            return inRam <= unloadRule.fullAbsolutePackageNumber || inRam < unloadRule.fullPercentage * packs_.size();
        }
        case UnloadingCriteria::IfExceedMemoryBudget:
            return MemoryInfo::GetUsedRam() < unloadRule.ramBudget;
        default:
            return false;
    }
}

// The one that has been unused for the longest time.
AssetBundlePackState* AssetBundleDownloadsManager::GetNextPackToUnloadFromRAM(bool force) {
    if (!force && MayKeepAllInRam()) return nullptr;
    Pack* next = nullptr;
    for (Pack& pack : packs_)
        if (pack.state == PackState::Unloading && !pack.loadInRam &&
            (!next || pack.lastUsageTime < next->lastUsageTime))
            next = &pack;
    bool mustBeOld =
        unloadRule.criteria == UnloadingCriteria::IfOld || unloadRule.criteria == UnloadingCriteria::IfFullAndOld;
    return next && !force && mustBeOld && next->NotUsedSince() < unloadRule.oldTime ? nullptr : next;
}
