#include "app/AssetBundleDownloadsManager.h"

#include <algorithm>

#include "app/packages/AssetBundleDownloadSettings.h"
#include "app/packages/AssetBundleManager2.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "net/ServerConnection.h"

using namespace engine;
using AssetBundles2::AssetBundleManager2;
using PackState = AssetBundlePackState::State;

DESCRIBE(AssetBundleDownloadsManager) {
    FIELDS(EnableAssetBundles, CanInitializeManager, SynchDownloadedBundlesIdsWithServer, MaxTimeBeforeServerSynch,
           timeBeforeUnloads, minTimeBetweenUnloads, assetBundleInitializationTimeout, fakePause);
    METHODS(ApplicationOnLowMemory);
}

AssetBundleDownloadsManager* AssetBundleDownloadsManager::Find(std::string_view typeName) {
    for (AssetBundleDownloadsManager* manager : World::FindAll<AssetBundleDownloadsManager>())
        if (manager->Type().Name() == typeName) return manager;
    return nullptr;
}

void AssetBundleDownloadsManager::OnCreate() {
    Initialize();
}

void AssetBundleDownloadsManager::Initialize() {
    if (std::exchange(initialized_, true)) return;
    enableAssetBundles_ = EnableAssetBundles && !*AssetBundleDownloadSettings::SkipAllDownloads;
    state_ = enableAssetBundles_ ? DownloadManagerState::MandatoryActivity : DownloadManagerState::Idle;
    timeouted_ = !enableAssetBundles_;
    nextInitTime_ = retryTime_ = Time::Now();
    if (!enableAssetBundles_) OnDownloadsSkipped();
}

// --- The manifest

std::string AssetBundleDownloadsManager::GetManifestName() const {
    return AssetBundles2::Utility::GetPlatformName();
}

bool AssetBundleDownloadsManager::IsAssetBundleManagerInitialized() const {
    return AssetBundleManager2::IsInitialized(GetManifestName());
}

bool AssetBundleDownloadsManager::IsManifestReady() const {
    return !initOp_ && IsAssetBundleManagerInitialized();
}

bool AssetBundleDownloadsManager::IsInDeviceCache(const Pack& pack) const {
    return AssetBundleManager2::IsAssetBundleInCache(GetManifestName(), pack.packageName);
}

void AssetBundleDownloadsManager::InvalidateManifest() {
    manifestAttemptStartTime_ = Time::Now();
    AssetBundleManager2::SetAssetBundleManifest(GetManifestName(), nullptr);
}

// --- State

AssetBundleDownloadsManager::DownloadManagerState AssetBundleDownloadsManager::GetState() const {
    if (!enableAssetBundles_) return DownloadManagerState::Idle;
    return *pause && state_ != DownloadManagerState::Idle ? DownloadManagerState::Paused : state_;
}

void AssetBundleDownloadsManager::SetState(DownloadManagerState state) {
    if (state != state_) OnDownloadStateChanged.Invoke(this, {state, std::exchange(state_, state)});
}

void AssetBundleDownloadsManager::RecomputeState() {
    if (!enableAssetBundles_) return;
    auto isUrgent = [](const Pack& pack) { return pack.GetPackPriority() == PackPriority::Foreground; };
    auto isLoaded = [](const Pack& pack) { return pack.state == PackState::Loaded; };
    DownloadManagerState state = DownloadManagerState::Background;
    if (!IsManifestReady() || std::ranges::any_of(packs_, isUrgent))
        state = DownloadManagerState::MandatoryActivity;
    else if (std::ranges::all_of(packs_, isLoaded))
        state = DownloadManagerState::Idle;
    if (state != state_ && state != DownloadManagerState::Idle) isFulfillingRequest_ = true;
    SetState(state);
}

void AssetBundleDownloadsManager::ComputeMandatoryPercentage(float progress) {
    int mandatory = 0, loaded = 0;
    for (const Pack& pack : packs_) {
        if (!pack.isNew || pack.intrinsicPriority != PackPriority::Foreground) continue;
        ++mandatory;
        loaded += pack.state == PackState::Loaded;
    }
    mandatoryDownloadPerc_ = mandatory ? (progress + loaded) / mandatory : 1;
}

// --- Queries

const AssetBundlePackState* AssetBundleDownloadsManager::FindPack(const std::string& name) const {
    auto found = std::ranges::find(packs_, name, &Pack::packageName);
    return !name.empty() && found != packs_.end() ? &*found : nullptr;
}

AssetBundlePackState* AssetBundleDownloadsManager::FindPack(const std::string& name) {
    return const_cast<Pack*>(std::as_const(*this).FindPack(name));
}

bool AssetBundleDownloadsManager::GetHasDownloadsToDo() const {
    return !std::ranges::all_of(packs_, &Pack::IsOnDevice);
}

bool AssetBundleDownloadsManager::GetHasLoadingToDo(bool countWebDownloadsToo) const {
    return (countWebDownloadsToo && GetHasDownloadsToDo()) || std::ranges::any_of(packs_, [](const Pack& pack) {
               return pack.state == PackState::Cached || pack.state == PackState::Downloaded ||
                      pack.state == PackState::Loading;
           });
}

PackState AssetBundleDownloadsManager::GetRequestCurrentState(const std::string& name) const {
    const Pack* pack = FindPack(name);
    return pack ? pack->state : PackState::None;
}

bool AssetBundleDownloadsManager::GetIsPackLoaded(const std::string& name) const {
    return GetRequestCurrentState(name) == PackState::Loaded;
}

bool AssetBundleDownloadsManager::GetArePacksLoaded(const Names& names) const {
    return std::ranges::all_of(names, [&](const std::string& name) { return GetIsPackLoaded(name); });
}

bool AssetBundleDownloadsManager::GetIsRequestInCache(const std::string& name) const {
    const Pack* pack = FindPack(name);
    return pack && pack->IsOnDevice();
}

bool AssetBundleDownloadsManager::GetIsRequestDownloading(const std::string& name) const {
    return packOnDownloading_ && packOnDownloading_->packageName == name;
}

const ContentPackage::Assets* AssetBundleDownloadsManager::GetRequestLoadedAssets(const std::string& name) const {
    const Pack* pack = FindPack(name);
    return pack && pack->state == PackState::Loaded && pack->loadInRam && pack->assets ? &*pack->assets : nullptr;
}

int AssetBundleDownloadsManager::ExtractPackageNumericId(std::string_view name) {
    const std::vector<std::string> parts = Split(name, '_');
    int id;
    return parts.size() > 1 && (Parse(parts.back(), id) || Parse(parts.front(), id)) ? id : -1;
}

// --- Listeners

void AssetBundleDownloadsManager::Subscribe(IListener* listener) {
    Initialize();
    listeners_.Add(listener);
}

void AssetBundleDownloadsManager::UpdateListeners() {
    listenerUpdateOwed_ = false;
    listeners_.Tell(&IListener::OnUpdateContentAllowed);
}

void AssetBundleDownloadsManager::UpdateListenersImmediately() {
    if (listenerUpdateOwed_) UpdateListeners();
}

void AssetBundleDownloadsManager::SetUpdateListenersImmediately(bool immediately) {
    updateListenersImmediately_ = std::max(updateListenersImmediately_ + (immediately ? 1 : -1), 0);
}

void AssetBundleDownloadsManager::InitializeDownload(Pack& pack) {
    listeners_.Tell(&IListener::OnPackageDownloadStarted, pack.packageName);
}

void AssetBundleDownloadsManager::FinalizeDownloadSuccess(Pack& pack) {
    listeners_.Tell(&IListener::OnPackageDownloadEnded, pack.packageName, std::string());
}

void AssetBundleDownloadsManager::FinalizeDownloadError(Pack& pack) {
    listeners_.Tell(&IListener::OnPackageDownloadEnded, pack.packageName,
                    pack.downloadOp ? pack.downloadOp->error : "");
}

void AssetBundleDownloadsManager::InitializeLoadFromCache(Pack& pack) {
    listeners_.Tell(&IListener::OnPackageLoadFromCacheStarted, pack.packageName);
}

void AssetBundleDownloadsManager::FinalizeLoadFromCache(Pack& pack) {
    listeners_.Tell(&IListener::OnPackageLoadFromCacheEnded, pack.packageName);
}

void AssetBundleDownloadsManager::InitializeLoading(Pack& pack) {
    listeners_.Tell(&IListener::OnPackageLoadInRAMStarted, pack.packageName);
}

void AssetBundleDownloadsManager::FinalizeLoading(Pack& pack) {
    listeners_.Tell(&IListener::OnPackageLoadInRAMEnded, pack.packageName);
}

// --- The server

void AssetBundleDownloadsManager::RequestSynchBundleIdsWithServer() {
    if (SynchDownloadedBundlesIdsWithServer && serverSynchRequestTime_ < 0) serverSynchRequestTime_ = Time::Now();
}

void AssetBundleDownloadsManager::SynchBundleIdsWithServer() {
    if (!SynchDownloadedBundlesIdsWithServer) return;
    serverSynchRequestTime_ = -1;
    std::vector<int> ids;
    for (const Pack& pack : packs_)
        if (pack.IsOnDevice() && pack.packageNumericId >= 0) ids.push_back(pack.packageNumericId);
    if (ServerConnection* connection = ids.empty() ? nullptr : ServerConnection::Instance())
        connection->SendBundleStatus(ids);
}
