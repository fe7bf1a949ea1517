#include "app/settings/GameSettings.h"

#include <algorithm>

#include "app/settings/SettingsAsset.h"
#include "customization/types.h"

static engine::PerRun<std::optional<GameSettingsSO>> currentSettings;

GameSettingsSO& GameSettings::Current() {
    if (!*currentSettings) *currentSettings = LoadInstance().value_or(CreateFallback());
    return **currentSettings;
}

void GameSettings::SetInstance(const GameSettingsSO& settings) {
    *currentSettings = settings;
}

std::optional<GameSettingsSO> GameSettings::LoadInstance() {
    SettingsAsset asset(ResourcesPath);
    if (!asset) return {};
    GameSettingsSO settings;
    asset.ReadSwitches({
        {"includeWomen", &settings.includeWomen},
        {"forceWorldCupStadium", &settings.forceWorldCupStadium},
        {"noBadgesFromBags", &settings.noBadgesFromBags},
        {"showFreeCoinsFacebookLogin", &settings.showFreeCoinsFacebookLogin},
        {"skipPrivacyPolicyForAds", &settings.skipPrivacyPolicyForAds},
        {"useRewardedAdsAsInterstitial", &settings.useRewardedAdsAsInterstitial},
        {"officialKitsShopEnabled", &settings.officialKitsShopEnabled},
    });
    settings.enabledOfficialKits = asset.List("enabledOfficialKits");
    return settings;
}

bool GameSettings::IsOfficialKitEnabled(std::string_view officialKitName) {
    const std::vector<std::string>& kits = Current().enabledOfficialKits;
    return !officialKitName.empty() && (kits.empty() || std::ranges::find(kits, officialKitName) != kits.end());
}

CharacterFilterFlag GameSettings::BotCharacterFilter() {
    return IncludeWomen() ? CharacterFilterFlag::All : CharacterFilterFlag::Male;
}
