#include "app/packages/AssetBundleManager2.h"

#include <algorithm>
#include <climits>
#include <map>
#include <optional>

#include "app/packages/AssetBundleDownloadSettings.h"
#include "app/packages/AssetBundleManifest.h"
#include "app/packages/PackageCache.h"
#include "engine/device/DeviceProfile.h"
#include "engine/scene/Content.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"

using namespace engine;
using AssetBundles2::AssetBundleManager2;

DESCRIBE(AssetBundleManager2) {}

namespace AssetBundles2 {

namespace {

using Name = AssetBundleManager2::Name;

struct BundleData {
    std::shared_ptr<ContentPackage> assetBundle;  // while it is open
    AssetBundleManager2::Download downloadOp;     // while it is on its way
    std::string errors;
    std::vector<std::string> dependencies;
    int refCount = 0;  // packages that depend on it
};

struct LoaderState {
    Ref<AssetBundleManager2> self;
    std::map<std::string, std::shared_ptr<const AssetBundleManifest>> manifests;
    std::map<std::pair<std::string, std::string>, BundleData> bundles;  // by manifest and package
    std::vector<std::shared_ptr<AssetBundleLoadOperation>> operations;
    std::optional<bool> cacheManifestsLocally;
    int bytesDownloaded = 0, bytesDownloadedSession = 0;
};
PerRun<LoaderState> loader;

BundleData* FindBundle(Name manifest, Name package) {
    auto found = loader->bundles.find({manifest, package});
    return found != loader->bundles.end() ? &found->second : nullptr;
}

const AssetBundleManifest* FindManifest(Name manifest) {
    auto found = loader->manifests.find(manifest);
    return found != loader->manifests.end() ? found->second.get() : nullptr;
}

const AssetBundleManifest::Entry* FindEntry(Name manifest, Name package) {
    const AssetBundleManifest* listing = FindManifest(manifest);
    return listing ? listing->packages.Find(package) : nullptr;
}

std::string BuiltInText(std::string_view name) {
    std::string text;
    Files::ReadText(Str(Content::Folder(), "/settings/", name, ".txt"), text);
    return std::string(Trim(text));
}

template <class Operation, class... Arguments>
std::shared_ptr<Operation> Begin(const Arguments&... arguments) {
    if (!loader->self) {
        SceneObject* object = World::Create("AssetBundleManager");
        World::Keep(*object);
        loader->self = object->AddComponent<AssetBundleManager2>();
    }
    auto operation = std::make_shared<Operation>(arguments...);
    loader->operations.push_back(operation);
    return operation;
}

// True when it is open or on its way already. A manifest is always fetched anew.
bool LoadAssetBundleInternal(Name manifest, Name package, Name url, bool incRefCount) {
    BundleData& bundle = loader->bundles[{manifest, package}];
    bundle.refCount += incRefCount;
    if (package == manifest)
        bundle.assetBundle = nullptr;
    else if (bundle.assetBundle || bundle.downloadOp)
        return true;
    const AssetBundleManifest::Entry* entry = package == manifest ? nullptr : FindEntry(manifest, package);
    bundle.errors.clear();
    bundle.downloadOp = Begin<AssetBundleDownloadFromWebOperation>(manifest, package, url, entry ? entry->hash : "");
    return false;
}

void UnloadAssetBundleInternal(Name manifest, Name package, bool decRefCount) {
    BundleData* bundle = FindBundle(manifest, package);
    if (!bundle) return;
    bundle->refCount -= decRefCount;
    if (bundle->refCount < 1) bundle->assetBundle = nullptr;
}

void UnloadDependencies(Name manifest, BundleData& bundle) {
    for (Name dependency : std::exchange(bundle.dependencies, {}))
        UnloadAssetBundleInternal(manifest, dependency, true);
}

// Dependencies that it holds since a failed attempt aren't counted twice.
void LoadDependencies(Name manifest, Name package) {
    const AssetBundleManifest::Entry* entry = FindEntry(manifest, package);
    if (!entry) return;
    std::vector<std::string>& held = FindBundle(manifest, package)->dependencies;
    for (Name listed : entry->dependencies) {
        std::string needed = AssetBundleManager2::RemapVariantName(manifest, listed);
        bool isNew = std::ranges::count(held, needed) == 0;
        if (isNew) held.push_back(needed);
        LoadAssetBundleInternal(manifest, needed, AssetBundleManager2::GetAssetBundleDownloadingURL(manifest, needed),
                                isNew);
    }
}

void Abort(BundleData& bundle) {
    if (!bundle.downloadOp) return;
    bundle.downloadOp->AbortDownload();
    std::erase(loader->operations, std::exchange(bundle.downloadOp, nullptr));
}

void ProcessFinishedOperation(const AssetBundleLoadOperation& operation) {
    auto* download = dynamic_cast<const AssetBundleDownloadOperation*>(&operation);
    BundleData* bundle = download ? FindBundle(download->manifestName, download->assetBundleName) : nullptr;
    if (!bundle || bundle->downloadOp.get() != download) return;
    bundle->assetBundle = download->assetBundle;
    if (!download->error.empty())
        bundle->errors = Str("Failed downloading bundle ", download->assetBundleName, " from ",
                             download->GetSourceURL(), ": ", download->error);
    bundle->downloadOp = nullptr;
}

}  // namespace

// --- Addresses

std::string Utility::GetPlatformName() {
    return GetPlatformForAssetBundles(DeviceProfile::Current().platform);
}

std::string Utility::GetPlatformForAssetBundles(Platform platform) {
    return platform == Platform::Android ? "Android" : platform == Platform::Ios ? "iOS" : "Linux";
}

void AssetBundleManager2::SetSourceAssetBundleURL(Name absolutePath) {
    *BaseDownloadingURL = absolutePath + Utility::GetPlatformName() + "/";
}

void AssetBundleManager2::SetSourceAssetBundleDirectory(Name relativePath) {
    *BaseDownloadingURL = GetStreamingAssetsPath() + relativePath;
}

void AssetBundleManager2::SetDevelopmentAssetBundleServer() {
    if (std::string url = BuiltInText("AssetBundleServerURL"); !url.empty()) SetSourceAssetBundleURL(url);
}

std::string AssetBundleManager2::GetStreamingAssetsPath() {
    return "file://" + Content::Folder();
}

std::string AssetBundleManager2::GetAssetBundleDownloadingURL(Name manifest, Name package) {
    for (const auto& replace : *overrideDownloadingURL)
        if (std::string url = replace(manifest, package); !url.empty()) return url;
    return Str(*BaseDownloadingURL, manifest, "/", package);
}

std::string AssetBundleManager2::GetManifestLocalFileName(Name manifest) {
    std::string name;
    for (const auto& replace : *overrideManifestLocalFileName)
        if (name.empty()) name = replace(manifest);
    if (name.empty()) name = manifest;
    return AssetBundleManifest::IsPlainName(name) ? Files::DataPath(name + ".bytes") : "";
}

// --- Manifests

std::shared_ptr<AssetBundleLoadManifestOperation> AssetBundleManager2::Initialize(Name manifest) {
    if (*AssetBundleDownloadSettings::SkipAllDownloads) return nullptr;
    AbortAllAssetBundleDownload(manifest);
    LoadAssetBundle(manifest, manifest);
    return Begin<AssetBundleLoadManifestOperation>(manifest);
}

std::shared_ptr<AssetBundleLoadManifestOperation> AssetBundleManager2::InitializeOffline(Name manifest) {
    if (!CacheManifestsLocally()) return nullptr;
    AbortAllAssetBundleDownload(manifest);
    const std::string copy = GetManifestLocalFileName(manifest);
    if (!Files::IsFile(copy)) return nullptr;
    LoadAssetBundleInternal(manifest, manifest, "file://" + copy, false);
    return Begin<AssetBundleLoadManifestOperation>(manifest);
}

bool AssetBundleManager2::CacheManifestsLocally() {
    if (!loader->cacheManifestsLocally) SetCacheManifestsLocally(BuiltInText("AssetBundleCacheManifest") == "1");
    return *loader->cacheManifestsLocally;
}

void AssetBundleManager2::SetCacheManifestsLocally(bool keepCopies) {
    loader->cacheManifestsLocally = keepCopies;
}

void AssetBundleManager2::SetAssetBundleManifest(Name name, std::shared_ptr<const AssetBundleManifest> manifest) {
    if (!name.empty()) loader->manifests[name] = std::move(manifest);
}

bool AssetBundleManager2::IsInitialized(Name manifest) {
    return FindManifest(manifest);
}

bool AssetBundleManager2::BundleBelongsToManifest(Name manifest, Name package) {
    return FindEntry(manifest, package);
}

// --- Packages

std::string AssetBundleManager2::RemapVariantName(Name manifest, Name package) {
    const AssetBundleManifest* listing = FindManifest(manifest);
    if (!listing) return package;
    std::string best = package, base = package.substr(0, package.find('.'));
    ptrdiff_t bestRank = INT_MAX;
    for (const auto& [name, entry] : listing->packages) {
        std::vector<std::string> parts = Split(name, '.');
        if (parts.size() < 2 || parts[0] != base) continue;
        ptrdiff_t rank = std::ranges::find(*ActiveVariants, parts[1]) - ActiveVariants->begin();
        if (rank >= bestRank) continue;
        best = name;
        bestRank = rank;
    }
    return best;
}

void AssetBundleManager2::LoadAssetBundle(Name manifest, Name package) {
    if (*AssetBundleDownloadSettings::SkipAllDownloads || (package != manifest && !IsInitialized(manifest))) return;
    bool wasThere = LoadAssetBundleInternal(manifest, package, GetAssetBundleDownloadingURL(manifest, package), false);
    if (!wasThere && package != manifest) LoadDependencies(manifest, package);
}

AssetBundleManager2::Download AssetBundleManager2::PreLoadAssetBundle(Name manifest, Name package) {
    if (*AssetBundleDownloadSettings::SkipAllDownloads) return nullptr;
    const std::string variant = RemapVariantName(manifest, package);
    LoadAssetBundle(manifest, variant);
    return GetAssetBundleDownloadOperation(manifest, variant);
}

std::shared_ptr<AssetBundleLoadAssetOperation> AssetBundleManager2::LoadAssetAsync(Name manifest, Name package,
                                                                                   Name assetName) {
    const std::string variant = RemapVariantName(manifest, package);
    LoadAssetBundle(manifest, variant);
    return Begin<AssetBundleLoadAssetOperationFull>(manifest, variant, assetName);
}

std::shared_ptr<AssetBundleLoadOperation> AssetBundleManager2::LoadLevelAsync(Name manifest, Name package,
                                                                              Name levelName, bool isAdditive) {
    const std::string variant = RemapVariantName(manifest, package);
    LoadAssetBundle(manifest, variant);
    return Begin<AssetBundleLoadLevelOperation>(manifest, variant, levelName, isAdditive);
}

void AssetBundleManager2::UnloadAssetBundle(Name manifest, Name package) {
    const std::string variant = RemapVariantName(manifest, package);
    UnloadAssetBundleInternal(manifest, variant, false);
    if (BundleData* bundle = FindBundle(manifest, variant)) UnloadDependencies(manifest, *bundle);
}

void AssetBundleManager2::AbortAssetBundleDownload(Name manifest, Name package) {
    if (BundleData* bundle = FindBundle(manifest, package)) Abort(*bundle);
}

void AssetBundleManager2::AbortAllAssetBundleDownload(Name manifest) {
    for (auto& [names, bundle] : loader->bundles)
        if (names.first == manifest) Abort(bundle);
}

void AssetBundleManager2::AbortAllAssetBundleDownload() {
    for (auto& [names, bundle] : loader->bundles) Abort(bundle);
}

std::shared_ptr<ContentPackage> AssetBundleManager2::GetLoadedAssetBundle(Name manifest, Name package,
                                                                          std::string& error) {
    const BundleData* bundle = FindBundle(manifest, package);
    if (GetAssetBundleError(manifest, package, error) || !bundle) return nullptr;
    for (Name dependency : bundle->dependencies)
        if (GetAssetBundleError(manifest, dependency, error) || !IsAssetBundleLoaded(manifest, dependency))
            return nullptr;
    return bundle->assetBundle;
}

bool AssetBundleManager2::IsAssetBundleLoaded(Name manifest, Name package) {
    const BundleData* bundle = FindBundle(manifest, package);
    return bundle && bundle->assetBundle && bundle->errors.empty();
}

bool AssetBundleManager2::IsAssetBundleDownloading(Name manifest, Name package) {
    return GetAssetBundleDownloadOperation(manifest, package) != nullptr;
}

bool AssetBundleManager2::IsAssetBundleInCache(Name manifest, Name package) {
    const AssetBundleManifest::Entry* entry = FindEntry(manifest, package);
    return entry && PackageCache::Has(GetAssetBundleDownloadingURL(manifest, package), entry->hash);
}

float AssetBundleManager2::GetAssetBundleProgress(Name manifest, Name package) {
    const BundleData* bundle = FindBundle(manifest, package);
    return !bundle ? 0 : bundle->downloadOp ? bundle->downloadOp->progress() : 1;
}

AssetBundleManager2::Download AssetBundleManager2::GetAssetBundleDownloadOperation(Name manifest, Name package) {
    const BundleData* bundle = FindBundle(manifest, package);
    return bundle ? bundle->downloadOp : nullptr;
}

bool AssetBundleManager2::GetAssetBundleError(Name manifest, Name package, std::string& error) {
    const BundleData* bundle = FindBundle(manifest, package);
    error = bundle ? bundle->errors : "";
    return !error.empty();
}

int AssetBundleManager2::GetInProgressOperationsCount() {
    return static_cast<int>(loader->operations.size());
}

void AssetBundleManager2::OnFrame() {
    for (const auto& operation : std::vector(loader->operations)) {
        if (operation->Update()) continue;
        std::erase(loader->operations, operation);
        ProcessFinishedOperation(*operation);
    }
}

// --- Downloaded bytes

static int SaturatedSum(int a, int b) {
    return static_cast<int>(std::min<int64_t>(int64_t{a} + b, INT_MAX));
}

int AssetBundleManager2::BytesDownloaded() {
    return SaturatedSum(loader->bytesDownloaded, loader->bytesDownloadedSession);
}

int AssetBundleManager2::BytesDownloadedInThisSession() {
    return loader->bytesDownloadedSession;
}

void AssetBundleManager2::IncrementBytesDonwloaded(int bytes) {
    loader->bytesDownloadedSession = SaturatedSum(loader->bytesDownloadedSession, bytes);
}

int64_t AssetBundleManager2::CacheSpaceOccupied() {
    return PackageCache::SpaceOccupied();
}

void AssetBundleManager2::OnCreate() {
    loader->bytesDownloaded = Settings::Shared().GetInt(kBytesDownloadedKey);
    loader->bytesDownloadedSession = 0;
}

void AssetBundleManager2::OnApplicationPause(bool paused) {
    if (!paused) return;
    loader->bytesDownloaded = BytesDownloaded();
    loader->bytesDownloadedSession = 0;
    Settings::Shared().SetInt(kBytesDownloadedKey, loader->bytesDownloaded);
}

}  // namespace AssetBundles2
