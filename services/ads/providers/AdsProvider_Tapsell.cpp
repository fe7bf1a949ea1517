#include "services/ads/providers/AdsProvider_Tapsell.h"

#include <exception>

#include "engine/draw/Sprite.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "services/ads/AdsManager.h"

namespace Nool::Ads {

using engine::NameOf;
using engine::SceneObject;
using engine::Str;

DESCRIBE(AdsProvider_Tapsell, AdsProviderBase) {}

void AdsTapsellRegistrar::Register(std::shared_ptr<TapsellSdk> sdk) {
    static engine::PerRun<std::shared_ptr<TapsellSdk>> registered;
    *registered = std::move(sdk);
    *AdsOptionalProviderHooks::CreateTapsell = [](SceneObject& object) -> AdsProviderBase* {
        auto* provider = object.AddComponent<AdsProvider_Tapsell>();
        provider->sdk = *registered;
        return provider;
    };
}

void AdsProvider_Tapsell::Init(AdsProvidersConfig* providersConfig) {
    AdsProviderBase::Init(providersConfig);
    if (!providersConfig || providersConfig->Tapsell.AppKey.empty())
        return Warn("App key is empty. Set it in AdsProvidersConfig → Tapsell.");
    sdk->SetUserConsent(true);
    Note("Consent set. SDK auto-inits from the app key.");
}

void AdsProvider_Tapsell::Shutdown() {
    HideBanner();
    while (!nativeRoots_.empty()) DestroyNative(std::string(nativeRoots_.begin()->first));
    AdsProviderBase::Shutdown();
}

// ---- Loading

static TapsellSdk::Size PixelsOf(AdsBannerSize size) {
    if (size == AdsBannerSize::MediumRectangle) return {300, 250};
    return {320, size == AdsBannerSize::LargeBanner ? 100 : 50};
}

bool AdsProvider_Tapsell::IsPlacementReady(AdsPlacementType type, const std::string& unitId) const {
    const auto slot = loads_.find({type, unitId});
    return Initialized && slot != loads_.end() && !slot->second.AdId.empty();
}

void AdsProvider_Tapsell::PreparePlacement(AdsPlacementType type, const std::string& unitId, AdsBannerSize bannerSize) {
    if (Initialized && type != AdsPlacementType::Banner && !unitId.empty()) Request(type, unitId, bannerSize);
}

void AdsProvider_Tapsell::Request(AdsPlacementType type, Id zone, AdsBannerSize size, TapsellSdk::TextAnswer ready,
                                  Action failed) {
    LoadSlot& slot = loads_[{type, zone}];
    if (!slot.AdId.empty()) return CallIfSet(ready, std::string(slot.AdId));
    slot.Ready.push_back(std::move(ready));
    slot.Failed.push_back(std::move(failed));
    if (std::exchange(slot.Loading, true)) return;

    Note(Str("Request ", NameOf(type), " zone='", zone, "'"));
    const auto onLoaded = [this, type, &slot](Id ad) {
        const LoadSlot waiting = std::exchange(slot, {});
        slot.AdId = ad;
        Note(Str("Loaded ", NameOf(type), " adId='", ad, "'"));
        for (const auto& waiter : waiting.Ready) CallIfSet(waiter, ad);
    };
    const auto onFailed = [this, type, &slot](Id error) {
        const LoadSlot waiting = std::exchange(slot, {});
        Warn(Str(NameOf(type), " request failed: ", error));
        for (const Action& waiter : waiting.Failed) CallIfSet(waiter);
    };
    sdk->RequestAd(type, zone, PixelsOf(size), WhileAlive(onLoaded), WhileAlive(onFailed));
}

// ---- Showing

void AdsProvider_Tapsell::ShowPlacement(const ShowRequest& request) {
    const bool isBanner = request.type == AdsPlacementType::Banner;
    if (request.unitId.empty())
        Warn(Str("ShowPlacement(", NameOf(request.type), ") failed — empty zone id."));
    else if (request.type == AdsPlacementType::Native)
        Warn("Unsupported placement type: " + NameOf(request.type));
    else
        return isBanner ? ShowBanner(request) : ShowFullscreen(request);
    if (!isBanner) CallIfSet(request.onFail);
}

int AdsProvider_Tapsell::OpenShow(Action onFail) {
    if (std::exchange(showOpen_, false)) {
        const int afterAbandoning = ++showToken_;
        CallIfSet(std::exchange(showFail_, {}));
        if (showToken_ != afterAbandoning) return -1;  // its callback has started another show
    }
    showFail_ = std::move(onFail);
    showOpen_ = true;
    return ++showToken_;
}

void AdsProvider_Tapsell::CloseShow(int token, const Action& outcome) {
    if (token != showToken_ || !std::exchange(showOpen_, false)) return;
    showFail_ = nullptr;
    CallIfSet(outcome);
}

void AdsProvider_Tapsell::ShowFullscreen(const ShowRequest& request) {
    const int token = OpenShow(request.onFail);
    if (token < 0) return CallIfSet(request.onFail);
    const auto show = [=, this](Id ad) {
        if (token != showToken_) return;  // the ad stays for a later show
        Consume(request.type, request.unitId);
        Note(Str("Show ", NameOf(request.type), " adId='", ad, "' zone='", request.unitId, "'"));
        request.type == AdsPlacementType::Rewarded ? ShowRewarded(token, ad, request)
                                                   : ShowInterstitial(token, ad, request);
    };
    Request(request.type, request.unitId, request.bannerSize, show, [=, this] { CloseShow(token, request.onFail); });
}

void AdsProvider_Tapsell::ShowInterstitial(int token, Id ad, const ShowRequest& request) {
    const auto onClosed = [=, this](TapsellSdk::Completion state) {
        Note("Interstitial closed — " + NameOf(state));
        CloseShow(token, request.onSuccess);
        Request(request.type, request.unitId);
    };
    const auto onFailed = [=, this](Id message) {
        Warn("Interstitial show failed: " + message);
        CloseShow(token, request.onFail);
    };
    sdk->ShowInterstitialAd(ad, WhileAlive(onClosed), WhileAlive(onFailed));
}

// ---- Rewarded ads

struct AdsProvider_Tapsell::RewardedShow {
    int token;
    ShowRequest request;
    bool settled = false, granted = false, skipped = false, waitsForGrant = false, nextIsRequested = false;
};

void AdsProvider_Tapsell::ShowRewarded(int token, Id ad, const ShowRequest& request) {
    const Rewarded show = std::make_shared<RewardedShow>(RewardedShow{token, request});
    const auto whileCurrent = [&](auto call) {
        return WhileAlive([=, this](const auto&... answer) {
            if (token == showToken_) call(answer...);
        });
    };
    const auto onClosed = [this, show](TapsellSdk::Completion state) { OnRewardedClosed(show, state); };
    const auto onFailed = [this, show](Id message) {
        if (show->skipped) return LoadNext(*show);
        if (show->granted) return;
        Warn("Rewarded show failed: " + message);
        Settle(*show, VideoPlayResult::RequestFailed);
    };
    const auto onRewarded = [this, show] {
        if (show->settled) return;
        Note("Rewarded granted.");
        show->granted = true;
        if (!show->waitsForGrant) return;
        Settle(*show, VideoPlayResult::FinishedSuccessfully);
        LoadNext(*show);
    };
    sdk->ShowRewardedAd(ad, whileCurrent(onClosed), whileCurrent(onFailed), whileCurrent(onRewarded));
}

void AdsProvider_Tapsell::OnRewardedClosed(const Rewarded& show, TapsellSdk::Completion state) {
    using enum TapsellSdk::Completion;
    Note(Str("Rewarded closed — ", NameOf(state), " granted=", show->granted ? "True" : "False"));
    if (state == Skipped) {
        if (!show->settled) show->skipped = true;
        Settle(*show, VideoPlayResult::Skipped);
        StartRoutine(LoadNextLater(show));
    } else if (show->settled || state == Completed || show->granted) {
        Settle(*show, VideoPlayResult::FinishedSuccessfully);
        LoadNext(*show);
    } else if (!std::exchange(show->waitsForGrant, true)) {
        Note("Rewarded close is Unknown — waiting for the grant.");
        StartRoutine(WaitForGrant(show));
    }
}

void AdsProvider_Tapsell::Settle(RewardedShow& show, VideoPlayResult result) {
    if (show.token != showToken_ || std::exchange(show.settled, true)) return;
    const ShowRequest& request = show.request;
    if (result == VideoPlayResult::Skipped) {
        Note("Rewarded skipped.");
        return CloseShow(show.token, request.onSkipped ? request.onSkipped : request.onFail);
    }
    const bool success = result == VideoPlayResult::FinishedSuccessfully;
    Note(success ? "Rewarded success." : "Rewarded failed.");
    CloseShow(show.token, success ? request.onSuccess : request.onFail);
}

void AdsProvider_Tapsell::LoadNext(RewardedShow& show) {
    if (show.token == showToken_ && !std::exchange(show.nextIsRequested, true))
        Request(AdsPlacementType::Rewarded, show.request.unitId);
}

engine::Routine AdsProvider_Tapsell::LoadNextLater(Rewarded show) {
    co_await engine::NextFrame();
    LoadNext(*show);
}

engine::Routine AdsProvider_Tapsell::WaitForGrant(Rewarded show) {
    for (float waited = 0; waited < 1; waited += engine::Time::UnscaledDelta()) {
        co_await engine::NextFrame();
        if (show->settled || show->token != showToken_) co_return;
    }
    Settle(*show, VideoPlayResult::RequestFailed);
    LoadNext(*show);
}

// ---- Banners

void AdsProvider_Tapsell::ShowBanner(const ShowRequest& request) {
    HideBanner();
    const auto position =
        request.bannerPosition == AdsBannerPosition::Center ? AdsBannerPosition::Bottom : request.bannerPosition;
    Request(request.type, request.unitId, request.bannerSize, [=, this](Id ad) {
        Consume(request.type, request.unitId);
        bannerAdId_ = ad;
        Note(Str("ShowBanner adId='", ad, "' ", NameOf(position), " ", NameOf(request.bannerSize)));
        sdk->ShowBannerAd(ad, position, WhileAlive([this](Id message) { Warn("Banner show failed: " + message); }));
    });
}

void AdsProvider_Tapsell::HideBanner() {
    if (!bannerAdId_.empty()) sdk->DestroyBannerAd(std::exchange(bannerAdId_, {}));
}

// ---- Native ads: the SDK fills a hidden view, from which their texts and pictures are read

template <class Graphic>
static SceneObject* AddNativePart(SceneObject& root, std::string_view name) {
    SceneObject* part = engine::World::Create(name, &root);
    part->AddComponent<Graphic>();
    part->AddComponent<engine::BoxCollider>();
    return part;
}

static TapsellSdk::NativeView FillNativeView(SceneObject& root) {
    using namespace engine;
    root.AddComponent<Canvas>()->space = CanvasSpace::World;
    root.SetLocalPosition({0, -10000, 0});
    root.SetLocalScale({0.01f, 0.01f, 0.01f});
    const TapsellSdk::NativeView view{
        AddNativePart<Text>(root, "Title"),      AddNativePart<Text>(root, "Description"),
        AddNativePart<Text>(root, "Advertiser"), AddNativePart<RawImage>(root, "Icon"),
        AddNativePart<RawImage>(root, "Banner"), AddNativePart<RawImage>(root, "AdChoices"),
        AddNativePart<UIImage>(root, "CTA")};
    view.callToAction->AddComponent<Button>();
    AddNativePart<Text>(*view.callToAction, "Text");
    return view;
}

static std::string NativeText(const SceneObject& part) {
    const auto* text = part.GetBelow<engine::Text>(true);
    return text ? text->GetText() : "";
}

static std::shared_ptr<engine::Texture> NativeTexture(const SceneObject& part) {
    if (const auto* raw = part.Get<engine::RawImage>(); raw && raw->GetTexture()) return raw->GetTexture();
    const auto* image = part.Get<engine::UIImage>();
    return image && image->GetSprite() ? image->GetSprite()->texture : nullptr;
}

void AdsProvider_Tapsell::LoadNativeAd(const std::string& unitId, NativeAdLoaded onLoaded, Action onFail) {
    if (unitId.empty()) {
        Warn("LoadNativeAd failed — empty zone id.");
        return CallIfSet(onFail);
    }
    Request(
        AdsPlacementType::Native, unitId, {},
        [=, this](Id ad) { StartRoutine(BindNative(unitId, ad, onLoaded, onFail)); }, onFail);
}

engine::Routine AdsProvider_Tapsell::BindNative(std::string zone, std::string ad, NativeAdLoaded onLoaded,
                                                Action onFail) {
    Consume(AdsPlacementType::Native, zone);
    const engine::Ref<SceneObject> root = engine::World::Create("NoolTapsellNative", &Owner());
    const TapsellSdk::NativeView view = FillNativeView(*root);
    try {
        sdk->BuildNativeView(view);
    } catch (const std::exception& e) {
        Warn(Str("Native view rejected: ", e.what()));
        root->Destroy();
        CallIfSet(onFail);
        co_return;
    }

    nativeRoots_[ad] = root;
    const auto state = std::make_shared<NativeLoadState>();
    sdk->ShowNativeAd(
        ad, view, [state] { state->Impression = true; }, WhileAlive([this, state](Id message) {
            Warn("Native show failed: " + message);
            state->Failed = true;
        }));
    for (float elapsed = 0; elapsed < NativeWaitSeconds && root && !state->Failed; elapsed += 0.25f) {
        const bool isFilled = state->Impression || !NativeText(*view.title).empty();
        co_await engine::RealSeconds(isFilled ? 0.5 : 0.25);  // pictures come a little later than texts
        if (!isFilled || !root || state->Failed) continue;
        Note("Native ready — zone='" + zone + "'");
        CallIfSet(onLoaded, ReadNative(ad, view));
        co_return;
    }
    Warn("Native content was not populated.");
    DestroyNative(ad);
    CallIfSet(onFail);
}

std::shared_ptr<AdsNativeAd> AdsProvider_Tapsell::ReadNative(Id ad, const TapsellSdk::NativeView& view) {
    const auto click = [button = engine::Ref<engine::Button>(view.callToAction->Get<engine::Button>())] {
        if (button) button->onClick.Invoke();
    };
    auto native = std::make_shared<AdsNativeAd>(click, WhileAlive([this, ad] { DestroyNative(ad); }));
    native->Headline = NativeText(*view.title);
    native->Description = NativeText(*view.description);
    native->Advertiser = NativeText(*view.advertiser);
    native->CallToAction = NativeText(*view.callToAction);
    native->Image = NativeTexture(*view.banner);
    native->Icon = NativeTexture(*view.icon);
    return native;
}

void AdsProvider_Tapsell::DestroyNative(Id ad) {
    const auto entry = nativeRoots_.extract(ad);
    if (!entry) return;
    sdk->DestroyNativeAd(ad);
    if (entry.mapped()) entry.mapped()->Destroy();
}

}  // namespace Nool::Ads
