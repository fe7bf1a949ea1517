#pragma once
// Fetches and opens content packages. Each family of packages has a manifest, which is itself a package and has the
// name of the family. A package is identified by the name of its manifest and its own. While downloads are switched
// off, Initialize and PreLoadAssetBundle return nullptr.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/packages/AssetBundleLoadOperation.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/PerRun.h"

class AssetBundleManifest;
namespace engine {
enum class Platform;
}

namespace AssetBundles2 {

class Utility {
public:
    static std::string GetPlatformName();  // the server's folder for this device
    static std::string GetPlatformForAssetBundles(engine::Platform platform);
};

class AssetBundleManager2 : public engine::Component {
public:
    using Name = const std::string&;
    using Download = std::shared_ptr<AssetBundleDownloadOperation>;
    enum class LogMode { All, JustErrors };

    static inline engine::PerRun<std::string> BaseDownloadingURL;           // ends with "/"
    static inline engine::PerRun<std::vector<std::string>> ActiveVariants;  // "hd" of "textures.hd"; the best first
    static inline engine::PerRun<LogMode> logMode;
    // Callbacks that replace addresses and file names: the first answer that isn't empty is used.
    static inline engine::PerRun<std::vector<std::function<std::string(Name manifest, Name package)>>>
        overrideDownloadingURL;
    static inline engine::PerRun<std::vector<std::function<std::string(Name manifest)>>> overrideManifestLocalFileName;
    // Raised when a manifest differs from its copy on the device. The bool is true if there was no copy.
    static inline engine::PerRun<engine::Event<Name, bool>> OnManifestChanged;

    // ==== Addresses

    static void SetSourceAssetBundleURL(Name absolutePath);
    static void SetSourceAssetBundleDirectory(Name relativePath);
    static void SetDevelopmentAssetBundleServer();
    static std::string GetStreamingAssetsPath();
    static std::string GetAssetBundleDownloadingURL(Name manifest, Name package);
    static std::string GetManifestLocalFileName(Name manifest);  // empty for a name that is no plain file name

    // ==== Manifests

    static std::shared_ptr<AssetBundleLoadManifestOperation> Initialize(Name manifest);
    static std::shared_ptr<AssetBundleLoadManifestOperation> InitializeOffline(Name manifest);  // from the saved copy
    static bool CacheManifestsLocally();
    static void SetCacheManifestsLocally(bool keepCopies);
    static void SetAssetBundleManifest(Name name, std::shared_ptr<const AssetBundleManifest> manifest);
    static bool IsInitialized(Name manifest);
    static bool BundleBelongsToManifest(Name manifest, Name package);
    static void CallManifestChanged(Name manifest, bool firstTime) { OnManifestChanged->Invoke(manifest, firstTime); }

    // ==== Packages. Their dependencies are loaded and unloaded with them.

    static void LoadAssetBundle(Name manifest, Name package);
    static Download PreLoadAssetBundle(Name manifest, Name package);  // nullptr if it is open already
    static std::shared_ptr<AssetBundleLoadAssetOperation> LoadAssetAsync(Name manifest, Name package, Name assetName);
    static std::shared_ptr<AssetBundleLoadOperation> LoadLevelAsync(Name manifest, Name package, Name levelName,
                                                                    bool isAdditive);
    static void UnloadAssetBundle(Name manifest, Name package);
    static void AbortAssetBundleDownload(Name manifest, Name package);
    static void AbortAllAssetBundleDownload(Name manifest);
    static void AbortAllAssetBundleDownload();
    static std::string RemapVariantName(Name manifest, Name package);

    // nullptr until all its dependencies are open, too.
    static std::shared_ptr<ContentPackage> GetLoadedAssetBundle(Name manifest, Name package, std::string& error);
    static bool IsAssetBundleLoaded(Name manifest, Name package);
    static bool IsAssetBundleDownloading(Name manifest, Name package);
    static bool IsAssetBundleInCache(Name manifest, Name package);
    static float GetAssetBundleProgress(Name manifest, Name package);
    static Download GetAssetBundleDownloadOperation(Name manifest, Name package);
    static bool GetAssetBundleError(Name manifest, Name package, std::string& error);
    static int GetInProgressOperationsCount();

    // ==== Downloaded bytes

    static constexpr const char* kBytesDownloadedKey = "__bld";
    static int BytesDownloaded();  // in all sessions
    static int BytesDownloadedInThisSession();
    static void IncrementBytesDonwloaded(int bytes);
    static int64_t CacheSpaceOccupied();

    void OnCreate() override;
    void OnFrame() override;
    void OnApplicationPause(bool paused) override;
};

}  // namespace AssetBundles2
