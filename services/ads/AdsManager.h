#pragma once
// The entry to the ad layer. A request is passed from one provider to the next until one shows an ad.
// The first call that needs the settings loads them. In calls for one type of ad, an empty id means the first active
// placement of that type.
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/PerRun.h"
#include "services/ads/AdsProviderBase.h"
#include "services/ads/AdsSettings.h"

namespace Nool::Ads {

// Set by optional packages: functions that add their provider to the manager's object.
struct AdsOptionalProviderHooks {
    using Factory = AdsProviderBase* (*)(engine::SceneObject&);
    static inline engine::PerRun<Factory> CreateAdivery, CreateTapsell;
};

class AdsManager : public engine::Component {
public:
    using Id = const std::string&;
    using Position = std::optional<AdsBannerPosition>;  // none: at the bottom

    static AdsManager* Instance();  // made at its first use

    // These are nullptr until Init has found all four objects.
    engine::Ref<AdsProvidersConfig> ProvidersConfig;
    engine::Ref<AdsPlacementsConfig> PlacementsConfig;
    engine::Ref<AdsSettingsConfig> Settings;
    engine::Ref<AdsAvailableInBuild> AvailableInBuild;

    void Init();
    bool IsInitialized() const { return initialized_; }
    void SetMuteAudioAction(Action action) { muteAudioAction_ = std::move(action); }
    void SetUnmuteAudioAction(Action action) { unmuteAudioAction_ = std::move(action); }

    // ==== Providers
    bool AreAdsEnabled();
    bool IsProviderEnabled(AdsProvider kind);
    bool IsProviderInBuild(AdsProvider kind);
    void SetProviderEnabled(AdsProvider kind, bool enabled);  // for this run
    void RefreshActiveProviders();
    void PrepareAllPlacements();

    // ==== Ads
    bool IsReady(Id id);
    bool IsRewardedReady(Id id = {}) { return IsReady(Resolve(id, AdsPlacementType::Rewarded)); }
    bool IsInterstitialReady(Id id = {}) { return IsReady(Resolve(id, AdsPlacementType::Interstitial)); }
    bool IsNativeReady(Id id = {}) { return IsReady(Resolve(id, AdsPlacementType::Native)); }

    // Calls one of the three callbacks, perhaps before it returns; a banner calls none. Without `onSkipped` a skipped
    // ad calls `onFail`.
    void Show(Id id, Action onSuccess, Action onFail, Position position = {}, Action onSkipped = {});
    void ShowRewarded(Id id, Action onReward, Action onFail, Action onSkipped);
    void ShowRewarded(Action onReward, Action onFail, Action onSkipped) {
        ShowRewarded("", onReward, onFail, onSkipped);
    }
    void ShowInterstitial(Id id, Action onComplete, Action onFail);
    void ShowInterstitial(Action onComplete, Action onFail) { ShowInterstitial("", onComplete, onFail); }
    void ShowBanner(Id id = {}, Position position = {});
    void HideBanner();
    void LoadNative(Id id, NativeAdLoaded onLoaded, Action onFail);
    void LoadNative(NativeAdLoaded onLoaded, Action onFail) { LoadNative("", onLoaded, onFail); }

    void OnCreate() override;
    void OnEnd() override { ShutDownProviders(); }

private:
    struct Showing;

    void EnsureInit();
    bool LoadSettings();
    void BuildChain();
    AdsProviderBase* CreateProvider(AdsProvider kind);
    void ShutDownProviders();
    AdsProviderPriorityEntry* EntryOf(AdsProvider kind);
    std::string Resolve(Id id, AdsPlacementType type);
    const AdsPlacement* FindActive(Id id, std::optional<AdsPlacementType> type = {}) const;

    void ShowOfType(AdsPlacementType type, Id id, Action onSuccess, Action onFail, Action onSkipped);
    bool SkipsInterstitial();
    void ShowFrom(size_t index, const std::shared_ptr<Showing>& showing);
    void Finish(Showing& showing, VideoPlayResult result);
    void Unmute() const;
    void ShowBannerOf(const AdsPlacement& placement, Position position);
    void LoadNativeFrom(size_t index, const AdsPlacement& placement, const NativeAdLoaded& onLoaded,
                        const Action& onFail);

    std::vector<engine::Ref<AdsProviderBase>> activeProviders_;  // in the order in which they are tried
    std::map<AdsProvider, engine::Ref<AdsProviderBase>> providerInstances_;
    int interstitialRequestCount_ = 0;
    bool initialized_ = false;
    std::string showingBannerPlacementId_;
    Action muteAudioAction_, unmuteAudioAction_;
};

// Initialises the ads when its scene loads.
class AdsBootstrap : public engine::Component {
public:
    bool initOnCreation = true;
    bool keepAcrossSceneLoads = true;

    void OnCreate() override;
};

}  // namespace Nool::Ads
