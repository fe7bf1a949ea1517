#pragma once
// The shop's banners of those kits that need no content package for it.
#include <array>
#include <string_view>

class OfficialKitsLocalBanners {
public:
    static constexpr std::array LocalBannerKitIds{7, 12, 13, 14};

    static bool IsLocalBannerKit(int officialKitId);
    static void Register();
    static void EnsureRegistered(int officialKitId);
    // The first child of that template becomes the kit's banner, unless it has one.
    static void RegisterFromResources(int officialKitId, std::string_view resourcePath);
};
