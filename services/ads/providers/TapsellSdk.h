#pragma once
// The functions of the mediation SDK that its provider uses. The SDK is not part of this build. Callbacks come on the
// main thread.
#include <string>

#include "services/ads/types.h"

namespace engine {
class SceneObject;
}

namespace Nool::Ads {

class TapsellSdk {
public:
    enum class Completion { Completed, Skipped, Unknown };
    struct Size {
        int width, height;
    };
    struct NativeView {
        engine::SceneObject *title, *description, *advertiser, *icon, *banner, *adChoices, *callToAction;
    };
    using Id = const std::string&;
    using TextAnswer = std::function<void(const std::string&)>;  // an ad's id, or what went wrong
    using Closed = std::function<void(Completion)>;

    virtual ~TapsellSdk() = default;
    virtual void SetUserConsent(bool given) = 0;
    virtual void RequestAd(AdsPlacementType type, Id zone, Size bannerSize, TextAnswer loaded, TextAnswer failed) = 0;
    // `rewarded` may be called before `closed` or after it.
    virtual void ShowRewardedAd(Id ad, Closed closed, TextAnswer failed, Action rewarded) = 0;
    virtual void ShowInterstitialAd(Id ad, Closed closed, TextAnswer failed) = 0;
    virtual void ShowBannerAd(Id ad, AdsBannerPosition position, TextAnswer failed) = 0;
    virtual void DestroyBannerAd(Id ad) = 0;
    virtual void BuildNativeView(const NativeView& parts) = 0;  // throws when it rejects them
    virtual void ShowNativeAd(Id ad, const NativeView& view, Action impression, TextAnswer failed) = 0;
    virtual void DestroyNativeAd(Id ad) = 0;
};

}  // namespace Nool::Ads

template <>
struct engine::EnumNames<Nool::Ads::TapsellSdk::Completion> {
    using E = Nool::Ads::TapsellSdk::Completion;
    static constexpr EnumName<E> names[] = {
        {"Completed", E::Completed}, {"Skipped", E::Skipped}, {"Unknown", E::Unknown}};
};
