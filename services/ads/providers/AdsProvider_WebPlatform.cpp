#include "services/ads/providers/AdsProvider_WebPlatform.h"

#include "engine/scene/Type.h"

namespace Nool::Ads {

using engine::NameOf;
using engine::Str;

DESCRIBE(AdsProvider_WebPlatform, AdsProviderBase) {}

void WebPlatformAds::Set(std::shared_ptr<IWebPlatformAds> ads) {
    *current_ = std::move(ads);
    Changed->Invoke();
}

void WebPlatformAds::Clear() {
    if (*current_) Set(nullptr);
}

static bool BridgeIsAvailable() {
    return WebPlatformAds::Current() && WebPlatformAds::Current()->IsAvailable();
}

static std::string BridgeState() {
    return Str("Current=", WebPlatformAds::Current() ? "set" : "null",
               ", IsAvailable=", BridgeIsAvailable() ? "True" : "False");
}

void AdsProvider_WebPlatform::Init(AdsProvidersConfig* providersConfig) {
    AdsProviderBase::Init(providersConfig);
    WebPlatformAds::Changed->Remove(this);
    WebPlatformAds::Changed->Add(this, &AdsProvider_WebPlatform::OnBridgeChanged);
    if (!WebPlatformAds::Current()) return Warn("Init — WebPlatformAds.Current is null (WebPlatforms not ready yet).");
    Note(Str("Init — available=", BridgeIsAvailable() ? "True" : "False"));
    WebPlatformAds::Current()->EnsureReady([self = engine::Ref<AdsProvider_WebPlatform>(this)] {
        if (self) self->Note("EnsureReady complete.");
    });
}

void AdsProvider_WebPlatform::OnBridgeChanged() {
    if (!Initialized) return;
    Note("Backend changed — " + BridgeState());
    if (const auto bridge = WebPlatformAds::Current()) bridge->EnsureReady([] {});
}

bool AdsProvider_WebPlatform::IsReady() const {
    return Initialized && BridgeIsAvailable();
}

bool AdsProvider_WebPlatform::IsPlacementReady(AdsPlacementType type, const std::string&) const {
    return IsReady() && type != AdsPlacementType::Native;
}

void AdsProvider_WebPlatform::PreparePlacement(AdsPlacementType type, const std::string&, AdsBannerSize) {
    if (!BridgeIsAvailable()) return;
    if (type == AdsPlacementType::Interstitial) {
        Note("PrepareInterstitial");
        WebPlatformAds::Current()->PrepareInterstitial();
    } else if (type == AdsPlacementType::Rewarded) {
        Note("PrepareRewarded");
        WebPlatformAds::Current()->PrepareRewarded();
    }
}

void AdsProvider_WebPlatform::ShowPlacement(const ShowRequest& request) {
    if (!BridgeIsAvailable()) {
        Warn(Str("ShowPlacement(", NameOf(request.type), ") failed — ads unavailable (", BridgeState(), ")."));
        return CallIfSet(request.onFail);
    }
    Note(Str("Request ShowPlacement(", NameOf(request.type), ")"));
    const auto bridge = WebPlatformAds::Current();  // used to the end of this request, even if it is replaced
    bridge->EnsureReady([self = engine::Ref<AdsProvider_WebPlatform>(this), bridge, request] {
        if (self) self->ShowOn(*bridge, request);
    });
}

void AdsProvider_WebPlatform::ShowOn(IWebPlatformAds& bridge, const ShowRequest& request) {
    const engine::Ref<AdsProvider_WebPlatform> self(this);
    const auto succeed = [self, request] {
        if (self) self->Note(NameOf(request.type) + " success");
        CallIfSet(request.onSuccess);
    };
    const auto fail = [self, request] {
        if (self) self->Warn(NameOf(request.type) + " failed");
        CallIfSet(request.onFail);
    };
    switch (request.type) {
        case AdsPlacementType::Interstitial:
            return bridge.ShowInterstitial(succeed, fail);
        case AdsPlacementType::Rewarded:
            return bridge.ShowRewarded(succeed, fail);
        case AdsPlacementType::Banner:
            Note(Str("ShowBanner (", NameOf(request.bannerPosition), ")"));
            return bridge.ShowBanner(request.bannerPosition);
        case AdsPlacementType::Native:
            Warn("Unsupported placement type: " + NameOf(request.type));
            return CallIfSet(request.onFail);
    }
}

void AdsProvider_WebPlatform::HideBanner() {
    if (const auto bridge = WebPlatformAds::Current()) bridge->HideBanner();
}

void AdsProvider_WebPlatform::Shutdown() {
    WebPlatformAds::Changed->Remove(this);
    HideBanner();
    AdsProviderBase::Shutdown();
}

}  // namespace Nool::Ads
