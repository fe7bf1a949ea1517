#pragma once
// Kinds, places and providers of advertisements.
#include <functional>

#include "engine/base/EnumNames.h"

enum class VideoPlayResult { FinishedSuccessfully, Skipped, RequestFailed };

namespace Nool::Ads {

enum class AdsPlacementType { Banner, Interstitial, Rewarded, Native };
enum class AdsProvider { None, Editor, Google, Pellaro, WebPlatform, Adivery, Test, Tapsell };
enum class AdsBannerPosition { Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight, Center };
enum class AdsBannerSize { Banner, LargeBanner, MediumRectangle };

using Action = std::function<void()>;

template <class... Args, class... Given>
void CallIfSet(const std::function<void(Args...)>& action, Given&&... given) {
    if (action) action(std::forward<Given>(given)...);
}

}  // namespace Nool::Ads

template <>
struct engine::EnumNames<Nool::Ads::AdsPlacementType> {
    using E = Nool::Ads::AdsPlacementType;
    static constexpr EnumName<E> names[] = {
        {"Banner", E::Banner}, {"Interstitial", E::Interstitial}, {"Rewarded", E::Rewarded}, {"Native", E::Native}};
};

template <>
struct engine::EnumNames<Nool::Ads::AdsProvider> {
    using E = Nool::Ads::AdsProvider;
    static constexpr EnumName<E> names[] = {
        {"None", E::None},       {"Editor", E::Editor},           {"Google", E::Google},
        {"Pellaro", E::Pellaro}, {"WebPlatform", E::WebPlatform}, {"Adivery", E::Adivery},
        {"Test", E::Test},       {"Tapsell", E::Tapsell}};
};

template <>
struct engine::EnumNames<Nool::Ads::AdsBannerPosition> {
    using E = Nool::Ads::AdsBannerPosition;
    static constexpr EnumName<E> names[] = {
        {"Top", E::Top},           {"Bottom", E::Bottom},         {"TopLeft", E::TopLeft},
        {"TopRight", E::TopRight}, {"BottomLeft", E::BottomLeft}, {"BottomRight", E::BottomRight},
        {"Center", E::Center}};
};

template <>
struct engine::EnumNames<Nool::Ads::AdsBannerSize> {
    using E = Nool::Ads::AdsBannerSize;
    static constexpr EnumName<E> names[] = {
        {"Banner", E::Banner}, {"LargeBanner", E::LargeBanner}, {"MediumRectangle", E::MediumRectangle}};
};
