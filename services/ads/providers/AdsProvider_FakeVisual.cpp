#include "services/ads/providers/AdsProvider_FakeVisual.h"

#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "services/ads/providers/AdsFakeAdDisplay.h"

namespace Nool::Ads {

DESCRIBE(AdsProvider_Editor, AdsProviderBase) {}
DESCRIBE(AdsProvider_Test, AdsProviderBase) {}

void AdsProvider_FakeVisual::ShowPlacement(const ShowRequest& request) {
    const std::string unitId = request.unitId.empty() ? engine::NameOf(ProviderType()) : request.unitId;
    Note(engine::Str("ShowPlacement(", engine::NameOf(request.type), ", '", unitId, "')"));
    if (request.type == AdsPlacementType::Native) {
        Warn("Native not supported via ShowPlacement — use LoadNative.");
        return CallIfSet(request.onFail);
    }
    display_ = AdsFakeAdDisplay::GetOrCreate();
    if (request.type == AdsPlacementType::Banner)
        display_->ShowBanner(DisplayTitle(), unitId, AccentColor(), request.bannerPosition);
    else
        display_->ShowFullscreen(DisplayTitle(), unitId, AccentColor(), request.type == AdsPlacementType::Rewarded,
                                 request.onSuccess, request.onFail);
}

void AdsProvider_FakeVisual::LoadNativeAd(const std::string& unitId, NativeAdLoaded onLoaded, Action onFail) {
    if (!IsReady()) return CallIfSet(onFail);
    const std::string name = engine::NameOf(ProviderType());
    auto ad =
        std::make_shared<AdsNativeAd>([name] { engine::Log::Info("[" + name + "] Fake native RecordClick"); }, nullptr);
    ad->Headline = DisplayTitle() + " Native";
    ad->Description = unitId.empty() ? "Fake native ad" : unitId;
    ad->Advertiser = name;
    ad->CallToAction = "Install";
    CallIfSet(onLoaded, std::move(ad));
}

void AdsProvider_FakeVisual::HideBanner() {
    if (display_) display_->HideBanner();
}

void AdsProvider_FakeVisual::Shutdown() {
    HideBanner();
    AdsProviderBase::Shutdown();
}

}  // namespace Nool::Ads
