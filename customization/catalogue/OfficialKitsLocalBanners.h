#pragma once
// Built-in shop banners, for the kits that don't get theirs from a content package.
#include <array>
#include <string_view>

class OfficialKitsLocalBanners {
public:
    static constexpr std::array LocalBannerKitIds{7, 12, 13, 14};

    static bool IsLocalBannerKit(int officialKitId);
    static void Register();
    static void EnsureRegistered(int officialKitId);
    // The template's first child becomes the kit's banner, unless the kit has one.
    static void RegisterFromResources(int officialKitId, std::string_view resourcePath);
};
