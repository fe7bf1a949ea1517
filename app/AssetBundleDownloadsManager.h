#pragma once
// Base of the managers of downloadable content packages; each family of packages has its own:
//     class KitsDownloadsManager : public Manager<KitsDownloadsManager, AssetBundleDownloadsManager>
// It decides what to download, open, load and release next, a step in each frame; AssetBundleManager2 does the work.
// While downloads are switched off (AssetBundleDownloadSettings) it is idle, counts as timed out, and ignores requests.
// Sources by theme, in app/packages: AssetBundleDownloadsManager_Requests and _Steps.
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "app/packages/AssetBundlePackState.h"
#include "core/events/ListenerList.h"
#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/PerRun.h"

namespace AssetBundles2 {
class AssetBundleLoadOperation;
}

class AssetBundleDownloadsManager : public engine::Component {
public:
    using Names = std::vector<std::string>;
    using AssetBundlePackState = ::AssetBundlePackState;
    using PackPriority = ::PackPriority;
    enum class DownloadManagerState { Paused, Idle, Background, MandatoryActivity };
    enum class GettingCriteria { Always, Never, OnDemand };
    enum class UnloadingCriteria { Always, IfOld, IfFull, IfFullAndOld, IfExceedMemoryBudget, Never };

    struct LoadingRules {
        GettingCriteria downloadingCriteria = GettingCriteria::Always;
        GettingCriteria gettingFromCacheCriteria = GettingCriteria::Always;
        GettingCriteria loadingCriteria = GettingCriteria::Always;
    };
    struct UnloadingRules {  // negative: not set
        UnloadingCriteria criteria = UnloadingCriteria::Always;
        float oldTime = -1;         // seconds
        float fullPercentage = -1;  // 0 to 1
        int fullAbsolutePackageNumber = -1;
        int ramBudget = -1;  // megabytes
    };

    class IListener {
    public:
        virtual int GetPriority() const { return 0; }  // lower numbers are called first
        virtual void OnRequestReceived() {}
        virtual void OnPackageDownloadStarted(const std::string& /*packageName*/) {}
        virtual void OnPackageDownloadEnded(const std::string& /*packageName*/, const std::string& /*error*/) {}
        virtual void OnPackageLoadFromCacheStarted(const std::string& /*packageName*/) {}
        virtual void OnPackageLoadFromCacheEnded(const std::string& /*packageName*/) {}
        virtual void OnPackageLoadInRAMStarted(const std::string& /*packageName*/) {}
        virtual void OnPackageLoadInRAMEnded(const std::string& /*packageName*/) {}
        virtual void OnPackageUnloadFromRAM(const std::string& /*packageName*/) {}
        virtual void OnCurrentRequestsCompleted(bool /*newContentDownloaded*/) {}
        virtual void OnUpdateContentAllowed() {}

    protected:
        ~IListener() = default;
    };

    struct OnDownloadStateChangedEventArgs {
        DownloadManagerState newState, oldState;
    };
    engine::Event<AssetBundleDownloadsManager*, const OnDownloadStateChangedEventArgs&> OnDownloadStateChanged;

    bool EnableAssetBundles = true;
    bool CanInitializeManager = true;  // whether it fetches its manifest itself
    bool SynchDownloadedBundlesIdsWithServer = true;
    float MaxTimeBeforeServerSynch = 2;                         // seconds
    float timeBeforeUnloads = 2, minTimeBetweenUnloads = 0.3f;  // real seconds
    float assetBundleInitializationTimeout = 25;                // seconds of waiting for the manifest
    bool fakePause = false;                                     // pauses only this manager
    LoadingRules loadRule;
    UnloadingRules unloadRule;

    // The manager in the loaded scenes whose type has this name, or nullptr.
    static AssetBundleDownloadsManager* Find(std::string_view typeName);

    // All managers at once. They are paused from the start until the first page, and during matches.
    static void PauseAssetBundles() { *pause = true; }
    static void ResumeAssetBundles() { *pause = false; }
    static bool AreAssetBundlesPaused() { return *pause; }

    void Initialize();
    virtual std::string GetManifestName() const;
    bool IsAssetBundleManagerInitialized() const;  // the manifest has been loaded
    void InvalidateManifest();                     // makes the manager fetch the manifest again
    void OnConnectionAcquired() { RecomputeState(); }
    void ApplicationOnLowMemory();

    // ==== Requests

    virtual void LoadRequest(const Names& packageNames);
    virtual void SetNoNewRequests();
    // All other packages get the priority BackgroundSecondary. With `promoteOnly`, no priority is lowered.
    void SetRequestsPriority(const Names& foreground, const Names& backgroundPrimary, bool promoteOnly);
    void SetRequestAsDownloadable(const std::string& name, bool downloadable);
    void SetRequestsAsDownloadable(const Names& names, bool downloadable);
    void SetRequestLoadInRam(const std::string& name, bool keep, bool delayUnloads = false);
    void SetRequestsLoadInRam(const Names& names, bool keep);
    void SetAllRequestsLoadInRam(bool keep);

    // ==== Queries

    DownloadManagerState GetState() const;
    bool HasTimeouted() const { return timeouted_; }
    float GetMandatoryPercentage() const { return mandatoryDownloadPerc_; }  // 0 to 1
    bool GetMightHaveSomethingToDo() const { return mightHaveSomethingToDo_; }
    bool HasAssetBundles() const { return !packs_.empty(); }
    int GetAssetBundlePacksCount() const { return static_cast<int>(packs_.size()); }
    bool GetHasDownloadsToDo() const;
    bool GetHasLoadingToDo(bool countWebDownloadsToo) const;
    bool IsPackRegistered(const std::string& name) const { return FindPack(name); }
    bool GetIsPackLoaded(const std::string& name) const;
    bool GetArePacksLoaded(const Names& names) const;
    bool GetIsRequestInCache(const std::string& name) const;
    bool GetIsRequestInRam(const std::string& name) const { return GetIsPackLoaded(name); }
    bool GetAreRequestsInRam(const Names& names) const { return enableAssetBundles_ && GetArePacksLoaded(names); }
    bool GetIsRequestDownloading(const std::string& name) const;
    AssetBundlePackState::State GetRequestCurrentState(const std::string& name) const;
    const ContentPackage::Assets* GetRequestLoadedAssets(const std::string& name) const;  // nullptr unless in memory
    static int ExtractPackageNumericId(std::string_view name);  // 123 of "kit_123" and of "123_kit"; else -1

    // ==== Listeners. They are told of new content at the next change of page, or at once while somebody asks for that.

    void Subscribe(IListener* listener);
    bool IsSubscribed(const IListener* listener) const { return listeners_.Has(listener); }
    void Unsubscribe(IListener* listener) { listeners_.Remove(listener); }
    void UpdateListeners();
    void UpdateListenersImmediately();  // only if there is new content
    void SetUpdateListenersImmediately(bool immediately);
    void DisableAllUpdateListenersImmediately() { updateListenersImmediately_ = 0; }
    void UIManager_OnChangingPage() { UpdateListenersImmediately(); }

    // ==== The server wants to know which packages the device has

    void RequestSynchBundleIdsWithServer();  // after MaxTimeBeforeServerSynch or earlier; not while paused
    void SynchBundleIdsWithServer();

    void OnCreate() override;
    void OnFrame() override;

protected:
    // Most of the functions with a `pack` also call the listeners.
    virtual void OnManifestInitialized() {}
    virtual void OnTimeouted() {}
    virtual void OnDownloadsSkipped() {}
    virtual void InitializeDownload(AssetBundlePackState& pack);
    virtual void FinalizeDownloadSuccess(AssetBundlePackState& pack);
    virtual void FinalizeDownloadError(AssetBundlePackState& pack);
    virtual void FinalizePackageCacheHitAtInitialization(AssetBundlePackState& /*pack*/) {}
    virtual void InitializeLoadFromCache(AssetBundlePackState& pack);
    virtual void FinalizeLoadFromCache(AssetBundlePackState& pack);
    virtual void InitializeLoading(AssetBundlePackState& pack);
    virtual void FinalizeLoading(AssetBundlePackState& pack);

    const std::deque<AssetBundlePackState>& AllAssetBundlePacks() const { return packs_; }
    const AssetBundlePackState* FindPack(const std::string& name) const;
    AssetBundlePackState* FindPack(const std::string& name);

private:
    using Pack = AssetBundlePackState;

    void SetState(DownloadManagerState state);
    void RecomputeState();
    void BeginRequest();
    void CompleteRequests();
    bool KeepInRam(Pack& pack, bool keep);
    void NoteUnloadRequest();
    bool IsManifestReady() const;
    bool IsInDeviceCache(const Pack& pack) const;
    void ComputeMandatoryPercentage(float progress);

    // The steps of OnFrame. Those that return a bool: false ends the frame's work.
    bool WakesUp();
    void AwaitManifest();
    bool SettleWorkInFlight();
    void CheckCache();
    bool Work();
    bool StartLoading(Pack& pack);
    bool FinishLoading();
    bool StartCacheFetch(Pack& pack);
    bool FinishCacheFetch();
    bool StartDownload(Pack& pack);
    bool FollowDownload();
    void SucceedDownload(Pack& pack);
    void DropDownload(Pack& pack);
    void ReleaseWhenDue(Pack& pack);
    void Rest();
    void UnloadBundle(Pack& pack, bool notify);
    Pack* GetNextPackToLoadInRAM();
    Pack* GetNextPackToGetFromCache();
    Pack* GetNextPackToDownloadFromNet();
    Pack* GetNextPackToUnloadFromRAM(bool force);
    bool MayKeepAllInRam() const;

    static inline engine::PerRun<bool> pause{true};

    std::deque<Pack> packs_;  // in the order of their requests; never moved or removed
    Pack *packOnLoading_ = nullptr, *packOnLoadingFromCache_ = nullptr, *packOnDownloading_ = nullptr;
    std::vector<Pack*> pendingFinalizeLoadingCallbacks_;
    ListenerList<IListener> listeners_;
    std::shared_ptr<AssetBundles2::AssetBundleLoadOperation> initOp_;
    DownloadManagerState state_ = DownloadManagerState::Paused;
    PackPriority lastPackPriority_ = PackPriority::NotDefined;
    bool initialized_ = false, enableAssetBundles_ = false, attachedToUIManager_ = false;
    bool timeouted_ = false, firstAfterManifestInitialization_ = false;
    bool mightHaveSomethingToDo_ = true, isFulfillingRequest_ = false, newContentDownloaded_ = false;
    bool isDownloadingPackWithConsecutiveErrors_ = false, listenerUpdateOwed_ = false;
    int updateListenersImmediately_ = 0;  // how many callers ask for it
    float mandatoryDownloadPerc_ = 0;
    // Game time; -1: none.
    double nextInitTime_ = 0, retryTime_ = 0, manifestAttemptStartTime_ = 0, serverSynchRequestTime_ = -1;
    float ramCheckTimer_ = 0;
    // Real time.
    double lastUnloadTime_ = -1, lastUnloadRequestTime_ = -1, lastLowMemoryHandling_ = -5;
};

template <>
struct engine::EnumNames<AssetBundleDownloadsManager::GettingCriteria> {
    using Criteria = AssetBundleDownloadsManager::GettingCriteria;
    static constexpr EnumName<Criteria> names[] = {
        {"Always", Criteria::Always}, {"Never", Criteria::Never}, {"OnDemand", Criteria::OnDemand}};
};
template <>
struct engine::EnumNames<AssetBundleDownloadsManager::UnloadingCriteria> {
    using Criteria = AssetBundleDownloadsManager::UnloadingCriteria;
    static constexpr EnumName<Criteria> names[] = {{"Always", Criteria::Always},
                                                   {"IfOld", Criteria::IfOld},
                                                   {"IfFull", Criteria::IfFull},
                                                   {"IfFullAndOld", Criteria::IfFullAndOld},
                                                   {"IfExceedMemoryBudget", Criteria::IfExceedMemoryBudget},
                                                   {"Never", Criteria::Never}};
};
