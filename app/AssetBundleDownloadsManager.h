#pragma once
// Base of the managers of downloadable content packages; each kind of package has its own. In this edition everything
// is built in, and requests for packages are ignored.
#include <string>
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"

struct AssetBundle;

class AssetBundleDownloadsManager : public engine::Component {
public:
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
        virtual int GetPriority() const { return 0; }  // lower ones hear first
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

    LoadingRules loadRule;
    UnloadingRules unloadRule;

    // The manager of that type's name in the loaded scenes, or none.
    static AssetBundleDownloadsManager* Find(std::string_view typeName);
    static AssetBundleDownloadsManager* OfCustomization() { return Find("CustomizationDownloadsManager"); }

    virtual void LoadRequest(const std::vector<std::string>& /*packageNames*/) {}
    virtual void SetNoNewRequests() {}
    virtual void SetRequestsPriority(const std::vector<std::string>& /*foreground*/,
                                     const std::vector<std::string>& /*backgroundPrimary*/, bool /*promoteOnly*/) {}
    virtual void Subscribe(IListener* /*listener*/) {}
    virtual void Unsubscribe(IListener* /*listener*/) {}
    virtual void InvalidateManifest() {}
    virtual void SetRequestLoadInRam(const std::string& /*packageName*/, bool /*keep*/, bool /*delayUnloads*/) {}
    virtual void SetRequestsLoadInRam(const std::vector<std::string>& /*packageNames*/, bool /*keep*/) {}
    virtual void SetUpdateListenersImmediately(bool /*immediately*/) {}  // calls are counted
    virtual bool IsPackRegistered(const std::string& /*packageName*/) const { return false; }
    virtual bool GetIsPackLoaded(const std::string& /*packageName*/) const { return false; }
    virtual std::string GetManifestName() const { return {}; }
    virtual void FinalizeLoading(const std::string& /*packageName*/, const AssetBundle& /*pack*/) {}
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
