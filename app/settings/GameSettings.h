#pragma once
// What this build of the game offers: content/settings/GameSettings.xml.
#include <optional>
#include <string>
#include <string_view>
#include <vector>

enum class CharacterFilterFlag;

struct GameSettingsSO {
    bool includeWomen = true;
    bool forceWorldCupStadium = true;  // for every match outside the career
    bool noBadgesFromBags = true;
    bool showFreeCoinsFacebookLogin = false;
    bool skipPrivacyPolicyForAds = true;
    bool useRewardedAdsAsInterstitial = false;
    bool officialKitsShopEnabled = true;
    std::vector<std::string> enabledOfficialKits;  // by name; empty: all
};

class GameSettings {
public:
    static constexpr const char* ResourcesPath = "GameSettings";

    static GameSettingsSO& Current();  // the build's, or else the fallback
    static std::optional<GameSettingsSO> LoadInstance();
    static void SetInstance(const GameSettingsSO& settings);
    static GameSettingsSO CreateFallback() { return {}; }

    static bool IncludeWomen() { return Current().includeWomen; }
    static bool ForceWorldCupStadium() { return Current().forceWorldCupStadium; }
    static bool NoBadgesFromBags() { return Current().noBadgesFromBags; }
    static bool ShowFreeCoinsFacebookLogin() { return Current().showFreeCoinsFacebookLogin; }
    static bool SkipPrivacyPolicyForAds() { return Current().skipPrivacyPolicyForAds; }
    static bool UseRewardedAdsAsInterstitial() { return Current().useRewardedAdsAsInterstitial; }
    static bool OfficialKitsShopEnabled() { return Current().officialKitsShopEnabled; }
    static bool IsOfficialKitEnabled(std::string_view officialKitName);
    static CharacterFilterFlag BotCharacterFilter();
};
