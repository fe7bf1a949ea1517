#pragma once
// Ads of a mediation SDK. Each ad is loaded first and can be shown once. A placement's unit id is the SDK's zone.
#include <map>
#include <vector>

#include "engine/scene/Routine.h"
#include "services/ads/AdsProviderBase.h"
#include "services/ads/providers/TapsellSdk.h"

namespace Nool::Ads {

// The package with the SDK registers it before AdsManager starts.
struct AdsTapsellRegistrar {
    static void Register(std::shared_ptr<TapsellSdk> sdk);
};

class AdsProvider_Tapsell : public AdsProviderBase {
public:
    static constexpr float NativeWaitSeconds = 8;

    std::shared_ptr<TapsellSdk> sdk;

    AdsProvider ProviderType() const override { return AdsProvider::Tapsell; }
    void Init(AdsProvidersConfig* providersConfig) override;
    bool IsPlacementReady(AdsPlacementType type, const std::string& unitId) const override;
    void PreparePlacement(AdsPlacementType type, const std::string& unitId, AdsBannerSize bannerSize) override;
    void ShowPlacement(const ShowRequest& request) override;
    void LoadNativeAd(const std::string& unitId, NativeAdLoaded onLoaded, Action onFail) override;
    void HideBanner() override;
    void Shutdown() override;  // loaded ads are kept

private:
    using Id = TapsellSdk::Id;
    struct LoadSlot {
        std::string AdId;  // loaded, and not shown yet
        bool Loading = false;
        std::vector<TapsellSdk::TextAnswer> Ready;
        std::vector<Action> Failed;
    };
    struct NativeLoadState {
        bool Impression = false, Failed = false;
    };
    struct RewardedShow;
    using Rewarded = std::shared_ptr<RewardedShow>;

    // Wraps a callback for the SDK, so that it does nothing after this provider's end.
    template <class F>
    auto WhileAlive(F call) {
        return [self = engine::Ref<AdsProvider_Tapsell>(this), call](const auto&... answer) {
            if (self) call(answer...);
        };
    }

    void Request(AdsPlacementType type, Id zone, AdsBannerSize size = {}, TapsellSdk::TextAnswer ready = {},
                 Action failed = {});
    void Consume(AdsPlacementType type, Id zone) { loads_[{type, zone}].AdId.clear(); }

    void ShowFullscreen(const ShowRequest& request);
    int OpenShow(Action onFail);  // the show's token; -1: it must fail
    void CloseShow(int token, const Action& outcome);
    void ShowInterstitial(int token, Id ad, const ShowRequest& request);
    void ShowRewarded(int token, Id ad, const ShowRequest& request);
    void OnRewardedClosed(const Rewarded& show, TapsellSdk::Completion state);
    void Settle(RewardedShow& show, VideoPlayResult result);
    void LoadNext(RewardedShow& show);
    engine::Routine LoadNextLater(Rewarded show);
    engine::Routine WaitForGrant(Rewarded show);
    void ShowBanner(const ShowRequest& request);

    engine::Routine BindNative(std::string zone, std::string ad, NativeAdLoaded onLoaded, Action onFail);
    std::shared_ptr<AdsNativeAd> ReadNative(Id ad, const TapsellSdk::NativeView& view);
    void DestroyNative(Id ad);

    std::map<std::pair<AdsPlacementType, std::string>, LoadSlot> loads_;
    std::map<std::string, engine::Ref<engine::SceneObject>> nativeRoots_;  // hidden views, by ad id
    std::string bannerAdId_;
    int showToken_ = 0;  // of the current show; callbacks of any other show are ignored
    bool showOpen_ = false;
    Action showFail_;
};

}  // namespace Nool::Ads
