#include "services/ads/AdsManager.h"

#include <algorithm>
#include <exception>

#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "services/ads/providers/AdsProvider_FakeVisual.h"
#include "services/ads/providers/AdsProvider_Shell.h"
#include "services/ads/providers/AdsProvider_WebPlatform.h"

namespace Nool::Ads {

using engine::NameOf;
using engine::Ref;

DESCRIBE(AdsManager) {}
DESCRIBE(AdsBootstrap) {
    FIELDS(initOnCreation, keepAcrossSceneLoads);
}

static void LayerNote(const auto&... parts) {
    engine::Log::Info(engine::Str("[Nool Ads] ", parts...));
}

static void LayerWarning(const auto&... parts) {
    engine::Log::Warning(engine::Str("[Nool Ads] ", parts...));
}

static void CallGuarded(const Action& action, std::string_view what) {
    try {
        CallIfSet(action);
    } catch (const std::exception& e) {
        LayerWarning(what, " threw: ", e.what());
    }
}

static bool IsFake(AdsProvider kind) {
    return kind == AdsProvider::Editor || kind == AdsProvider::Test;
}

static bool CanShow(const AdsProviderBase& provider, const AdsPlacement& placement) {
    const AdsProvider kind = provider.ProviderType();
    return provider.IsReady() &&
           (IsFake(kind) || kind == AdsProvider::WebPlatform || !placement.GetUnitId(kind).empty());
}

// The returned function and its copies answer true only once, and never after the manager's end: a provider may call
// back twice or too late.
static auto FirstAnswerTo(AdsManager* manager) {
    return [manager = Ref<AdsManager>(manager), answered = std::make_shared<bool>()] {
        return manager && !std::exchange(*answered, true);
    };
}

// ---- Starting

void AdsBootstrap::OnCreate() {
    if (keepAcrossSceneLoads) engine::World::Keep(Owner());
    if (!initOnCreation) return;
    LayerNote("Bootstrap: initializing.");
    AdsManager::Instance()->Init();
}

AdsManager* AdsManager::Instance() {
    if (!*engine::instanceOf<AdsManager>) engine::World::Create("AdsManager")->AddComponent<AdsManager>();
    return *engine::instanceOf<AdsManager>;
}

void AdsManager::OnCreate() {
    *engine::instanceOf<AdsManager> = this;
    engine::World::Keep(Owner());
}

void AdsManager::EnsureInit() {
    if (!initialized_) Init();
}

void AdsManager::Init() {
    if (initialized_) return LayerNote("Init skipped — already initialized.");
    LayerNote("Init starting…");
    if (!LoadSettings())
        return engine::Log::Error("[Nool Ads] Missing Resources under Ads/. Open Tools/Nool/Ads and run Init.");
    BuildChain();
    initialized_ = true;
    try {
        PrepareAllPlacements();
    } catch (const std::exception& e) {
        engine::Log::Error(engine::Str("[Nool Ads] PrepareAllPlacements failed after Init: ", e.what()));
    }
    if (activeProviders_.empty())
        return LayerWarning(
            "Init finished with 0 active providers — ads will fail until providers are enabled/in-build.");
    std::string names;
    for (const auto& provider : activeProviders_)
        names += (names.empty() ? "" : ", ") + NameOf(provider->ProviderType());
    LayerNote("Init complete — ", activeProviders_.size(), " provider(s): ", names);
}

template <class T>
static T* CloneAdsSettings(engine::SceneObject& holder) {
    engine::SceneObject* copy = engine::World::Clone("Ads/" + engine::TypeOf<T>().Name(), &holder);
    return copy ? copy->Get<T>() : nullptr;
}

bool AdsManager::LoadSettings() {
    engine::SceneObject& holder = *engine::World::Create("Settings", &Owner());
    ProvidersConfig = CloneAdsSettings<AdsProvidersConfig>(holder);
    PlacementsConfig = CloneAdsSettings<AdsPlacementsConfig>(holder);
    Settings = CloneAdsSettings<AdsSettingsConfig>(holder);
    AvailableInBuild = CloneAdsSettings<AdsAvailableInBuild>(holder);
    if (ProvidersConfig && PlacementsConfig && Settings && AvailableInBuild) return true;
    holder.DestroyNow();
    return false;
}

// ---- The chain of providers

void AdsManager::BuildChain() {
    activeProviders_.clear();
    std::vector<AdsProviderPriorityEntry> entries;
    if (Settings && AvailableInBuild)
        std::ranges::copy_if(Settings->Providers, std::back_inserter(entries), [&](const auto& entry) {
            return entry.Provider != AdsProvider::None && AvailableInBuild->Contains(entry.Provider) && entry.Enabled &&
                   entry.EnableRules.Evaluate();
        });
    if (entries.empty())
        return LayerWarning("No eligible providers (check Enabled, AvailableInBuild, and EnableRules).");
    std::ranges::stable_sort(entries, {}, &AdsProviderPriorityEntry::Priority);
    for (const AdsProviderPriorityEntry& entry : entries) {
        Ref<AdsProviderBase>& provider = providerInstances_[entry.Provider];
        if (!provider) provider = CreateProvider(entry.Provider);
        if (!provider) {
            LayerWarning("Could not create provider ", NameOf(entry.Provider), " — skipped.");
            continue;
        }
        LayerNote("Init provider ", NameOf(entry.Provider), " (priority ", entry.Priority, ")");
        provider->Init(ProvidersConfig);
        activeProviders_.push_back(provider);
    }
}

AdsProviderBase* AdsManager::CreateProvider(AdsProvider kind) {
    switch (kind) {
        case AdsProvider::Editor:
            return Owner().AddComponent<AdsProvider_Editor>();
        case AdsProvider::Google:
            return Owner().AddComponent<AdsProvider_Google>();
        case AdsProvider::Pellaro:
            return Owner().AddComponent<AdsProvider_Pellaro>();
        case AdsProvider::WebPlatform:
            return Owner().AddComponent<AdsProvider_WebPlatform>();
        case AdsProvider::Test:
            return Owner().AddComponent<AdsProvider_Test>();
        case AdsProvider::Tapsell:
            if (const auto create = *AdsOptionalProviderHooks::CreateTapsell) {
                LayerNote("Creating Tapsell provider.");
                return create(Owner());
            }
            LayerWarning(
                "NOOL_TAPSELL is set but Tapsell provider did not register. Nool.Ads.Tapsell may be missing from the "
                "player build.");
            break;
        case AdsProvider::Adivery:
            LayerWarning("Adivery listed but NOOL_ADIVERY is off. Run Tools/Nool/Ads → Setup for Adivery.");
            break;
        case AdsProvider::None:
            break;
    }
    return nullptr;
}

void AdsManager::ShutDownProviders() {
    for (const auto& [kind, provider] : providerInstances_)
        if (provider) provider->Shutdown();
    activeProviders_.clear();
}

void AdsManager::RefreshActiveProviders() {
    EnsureInit();
    ShutDownProviders();
    BuildChain();
    PrepareAllPlacements();
}

AdsProviderPriorityEntry* AdsManager::EntryOf(AdsProvider kind) {
    EnsureInit();
    if (!Settings) return nullptr;
    auto entry = std::ranges::find(Settings->Providers, kind, &AdsProviderPriorityEntry::Provider);
    return entry == Settings->Providers.end() ? nullptr : &*entry;
}

bool AdsManager::AreAdsEnabled() {
    EnsureInit();
    return !activeProviders_.empty();
}

bool AdsManager::IsProviderEnabled(AdsProvider kind) {
    const AdsProviderPriorityEntry* entry = EntryOf(kind);
    return entry && entry->Enabled;
}

bool AdsManager::IsProviderInBuild(AdsProvider kind) {
    EnsureInit();
    return AvailableInBuild && AvailableInBuild->Contains(kind);
}

void AdsManager::SetProviderEnabled(AdsProvider kind, bool enabled) {
    AdsProviderPriorityEntry* entry = EntryOf(kind);
    if (!entry) return;
    entry->Enabled = enabled;
    RefreshActiveProviders();
}

// ---- Placements

void AdsManager::PrepareAllPlacements() {
    if (!PlacementsConfig) return;
    for (const AdsPlacement& placement : PlacementsConfig->Placements) {
        if (!placement.Active || placement.Id.empty() || placement.Type == AdsPlacementType::Banner) continue;
        for (const auto& provider : std::vector(activeProviders_))
            if (const std::string unitId = placement.GetUnitId(provider->ProviderType()); !unitId.empty())
                provider->PreparePlacement(placement.Type, unitId, placement.BannerSize);
    }
}

std::string AdsManager::Resolve(Id id, AdsPlacementType type) {
    EnsureInit();
    if (!id.empty() || !PlacementsConfig) return id;
    for (const AdsPlacement& placement : PlacementsConfig->Placements)
        if (placement.Type == type && !placement.Id.empty() && placement.Active) return placement.Id;
    return {};
}

const AdsPlacement* AdsManager::FindActive(Id id, std::optional<AdsPlacementType> type) const {
    const AdsPlacement* placement = PlacementsConfig ? PlacementsConfig->Find(id) : nullptr;
    return placement && placement->Active && (!type || placement->Type == *type) ? placement : nullptr;
}

bool AdsManager::IsReady(Id id) {
    EnsureInit();
    const AdsPlacement* placement = FindActive(id);
    return placement && std::ranges::any_of(activeProviders_, [&](const auto& provider) {
               return provider->IsPlacementReady(placement->Type, placement->GetUnitId(provider->ProviderType()));
           });
}

// ---- Ads that fill the screen

struct AdsManager::Showing {
    AdsPlacement placement;
    Action onSuccess, onFail, onSkipped;
    bool finished = false;
};

void AdsManager::ShowRewarded(Id id, Action onReward, Action onFail, Action onSkipped) {
    ShowOfType(AdsPlacementType::Rewarded, id, std::move(onReward), std::move(onFail), std::move(onSkipped));
}

void AdsManager::ShowInterstitial(Id id, Action onComplete, Action onFail) {
    ShowOfType(AdsPlacementType::Interstitial, id, std::move(onComplete), std::move(onFail), {});
}

void AdsManager::ShowOfType(AdsPlacementType type, Id id, Action onSuccess, Action onFail, Action onSkipped) {
    const std::string resolved = Resolve(id, type);
    if (FindActive(resolved, type))
        return Show(resolved, std::move(onSuccess), std::move(onFail), {}, std::move(onSkipped));
    LayerWarning(NameOf(type), " placement not found or type mismatch: '", resolved, "'");
    CallIfSet(onFail);
}

bool AdsManager::SkipsInterstitial() {
    const int interval = std::max(Settings->InterstitialIntervalCount, 1);
    if (++interstitialRequestCount_ % interval == 0) return false;
    LayerNote("Interstitial soft-skip (", interstitialRequestCount_, "/", interval, ").");
    return true;
}

void AdsManager::Show(Id id, Action onSuccess, Action onFail, Position position, Action onSkipped) {
    EnsureInit();
    const AdsPlacement* placement = FindActive(id);
    if (!placement) {
        LayerWarning("Show failed — placement not found or inactive: '", id, "'");
        return CallIfSet(onFail);
    }
    if (placement->Type == AdsPlacementType::Interstitial && SkipsInterstitial()) return CallIfSet(onSuccess);
    if (placement->Type == AdsPlacementType::Banner) return ShowBannerOf(*placement, position);
    if (placement->Type == AdsPlacementType::Native) {
        LayerWarning("Use LoadNative() for Native placements (not Show).");
        return CallIfSet(onFail);
    }

    LayerNote("Request show — placement '", id, "' (", NameOf(placement->Type), ")");
    CallGuarded(muteAudioAction_, "MuteAudio action");
    if (activeProviders_.empty()) LayerWarning("Show failed — no active providers.");
    auto showing =
        std::make_shared<Showing>(Showing{*placement, std::move(onSuccess), std::move(onFail), std::move(onSkipped)});
    try {
        ShowFrom(0, showing);
    } catch (const std::exception& e) {
        if (std::exchange(showing->finished, true)) return;
        Unmute();
        LayerWarning("Show threw before provider callback: ", e.what());
        CallIfSet(showing->onFail);
    }
}

void AdsManager::ShowFrom(size_t index, const std::shared_ptr<Showing>& showing) {
    if (index >= activeProviders_.size()) return Finish(*showing, VideoPlayResult::RequestFailed);
    AdsProviderBase& provider = *activeProviders_[index];
    const AdsPlacement& placement = showing->placement;
    const std::string name = NameOf(provider.ProviderType()), unitId = placement.GetUnitId(provider.ProviderType());
    if (!CanShow(provider, placement)) {
        LayerNote("Skip ", name, " — not eligible (not ready / missing unit id).");
        return ShowFrom(index + 1, showing);
    }

    LayerNote("Trying ", name, " for '", placement.Id, "' (unitId='", unitId, "')");
    const auto isFirst = FirstAnswerTo(this);
    const auto finishAs = [&](VideoPlayResult result) {
        return [=, this] {
            if (isFirst()) Finish(*showing, result);
        };
    };
    const auto tryNext = [=, this] {
        if (!isFirst() || showing->finished) return;
        LayerWarning(name, " failed — trying next provider.");
        ShowFrom(index + 1, showing);
    };
    provider.ShowPlacement({placement.Type, unitId, AdsBannerPosition::Bottom, placement.BannerSize,
                            finishAs(VideoPlayResult::FinishedSuccessfully), tryNext,
                            finishAs(VideoPlayResult::Skipped)});
}

void AdsManager::Finish(Showing& showing, VideoPlayResult result) {
    if (std::exchange(showing.finished, true)) return;
    const std::string& id = showing.placement.Id;
    Unmute();
    if (result == VideoPlayResult::FinishedSuccessfully) {
        LayerNote("Show success — '", id, "'");
        CallGuarded(showing.onSuccess, "Show success callback");
    } else if (result == VideoPlayResult::Skipped) {
        LayerNote("Show skipped — '", id, "'");
        CallGuarded(showing.onSkipped ? showing.onSkipped : showing.onFail, "Show skip callback");
    } else {
        LayerWarning("Show failed — all providers exhausted for '", id, "'");
        CallGuarded(showing.onFail, "Show fail callback");
    }
    Unmute();
}

void AdsManager::Unmute() const {
    CallGuarded(unmuteAudioAction_, "UnmuteAudio action");
}

// ---- Banners

void AdsManager::ShowBanner(Id id, Position position) {
    const std::string resolved = Resolve(id, AdsPlacementType::Banner);
    if (const AdsPlacement* placement = FindActive(resolved, AdsPlacementType::Banner))
        ShowBannerOf(*placement, position);
    else
        LayerWarning("Banner placement not found or disabled: ", resolved);
}

void AdsManager::ShowBannerOf(const AdsPlacement& placement, Position position) {
    const AdsBannerPosition edge = position.value_or(AdsBannerPosition::Bottom);
    LayerNote("Request banner — placement '", placement.Id, "' (", NameOf(edge), ")");
    for (const auto& provider : activeProviders_) {
        if (!CanShow(*provider, placement)) continue;
        const std::string unitId = placement.GetUnitId(provider->ProviderType());
        LayerNote("Showing banner via ", NameOf(provider->ProviderType()), " (unitId='", unitId, "')");
        showingBannerPlacementId_ = placement.Id;
        return provider->ShowPlacement({AdsPlacementType::Banner, unitId, edge, placement.BannerSize});
    }
    LayerWarning("No ready provider for banner placement '", placement.Id, "'.");
}

void AdsManager::HideBanner() {
    EnsureInit();
    if (std::exchange(showingBannerPlacementId_, {}).empty()) return;
    for (const auto& provider : std::vector(activeProviders_)) provider->HideBanner();
}

// ---- Native ads

void AdsManager::LoadNative(Id id, NativeAdLoaded onLoaded, Action onFail) {
    const std::string resolved = Resolve(id, AdsPlacementType::Native);
    const AdsPlacement* placement = FindActive(resolved, AdsPlacementType::Native);
    if (!placement) {
        LayerWarning("Native placement not found or disabled: ", resolved);
        return CallIfSet(onFail);
    }
    LayerNote("Request LoadNative — placement '", resolved, "'");
    if (!activeProviders_.empty()) return LoadNativeFrom(0, *placement, onLoaded, onFail);
    LayerWarning("LoadNative failed — no active providers.");
    CallIfSet(onFail);
}

void AdsManager::LoadNativeFrom(size_t index, const AdsPlacement& placement, const NativeAdLoaded& onLoaded,
                                const Action& onFail) {
    if (index >= activeProviders_.size()) {
        LayerWarning("LoadNative failed — all providers exhausted for '", placement.Id, "'");
        return CallIfSet(onFail);
    }
    AdsProviderBase& provider = *activeProviders_[index];
    const std::string name = NameOf(provider.ProviderType()), unitId = placement.GetUnitId(provider.ProviderType());
    if (unitId.empty() && !IsFake(provider.ProviderType())) {
        LayerNote("Skip ", name, " for native '", placement.Id, "' — no unit id");
        return LoadNativeFrom(index + 1, placement, onLoaded, onFail);
    }

    LayerNote("Trying ", name, " LoadNative for '", placement.Id, "' (unitId='", unitId, "')");
    const auto isFirst = FirstAnswerTo(this);
    const auto deliver = [=](std::shared_ptr<AdsNativeAd> ad) {
        if (!isFirst()) return;
        LayerNote("LoadNative success — '", placement.Id, "' via ", name);
        CallIfSet(onLoaded, std::move(ad));
    };
    const auto tryNext = [=, this] {
        if (!isFirst()) return;
        LayerWarning(name, " LoadNative failed for '", placement.Id, "' — trying next");
        LoadNativeFrom(index + 1, placement, onLoaded, onFail);
    };
    provider.LoadNativeAd(unitId, deliver, tryNext);
}

}  // namespace Nool::Ads
