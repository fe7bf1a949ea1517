#include "career/tiers/TierImageFallbacks.h"

#include <string_view>

static constexpr struct {
    std::string_view country, flag;
} kFlags[] = {{"France", "title_flag_FR"},   {"Germany", "title_flag_DE"},  {"Spain", "title_flag_ES"},
              {"Russia", "title_flag_RU"},   {"Mexico", "title_flag_MX"},   {"Turkey", "title_flag_TR"},
              {"Portugal", "title_flag_PT"}, {"Argentina", "title_flag_AR"}};

std::string TierImageFallbacks::ResolveLogoId(const std::string& logoImageId) {
    for (const auto& [country, flag] : kFlags)
        if (logoImageId == country) return std::string(flag);
    return logoImageId;
}

std::string TierImageFallbacks::ResolveSnapId(const std::string& backgroundImageId) {
    for (const auto& [country, flag] : kFlags)
        if (backgroundImageId == std::string(country) + "_stage") return std::string(flag);
    return {};
}
