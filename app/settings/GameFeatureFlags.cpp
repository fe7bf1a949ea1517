#include "app/settings/GameFeatureFlags.h"

#include "app/settings/SettingsAsset.h"

static engine::PerRun<std::optional<GameFeatureFlagsSO>> currentFlags;

GameFeatureFlagsSO& GameFeatureFlags::Current() {
    if (!*currentFlags) *currentFlags = LoadInstance().value_or(CreateFallback());
    return **currentFlags;
}

void GameFeatureFlags::SetInstance(const GameFeatureFlagsSO& flags) {
    *currentFlags = flags;
}

std::optional<GameFeatureFlagsSO> GameFeatureFlags::LoadInstance() {
    SettingsAsset asset(ResourcesPath);
    if (!asset) return {};
    GameFeatureFlagsSO flags;
    asset.ReadSwitches({
        {"friendsNavButtonDisabled", &flags.friendsNavButtonDisabled},
        {"mainMenuNewsDisabled", &flags.mainMenuNewsDisabled},
        {"mainMenuGiftButtonDisabled", &flags.mainMenuGiftButtonDisabled},
        {"mainMenuFreeCoinsDisabled", &flags.mainMenuFreeCoinsDisabled},
        {"mainMenuLeaderboardDisabled", &flags.mainMenuLeaderboardDisabled},
        {"disableCareer", &flags.disableCareer},
        {"facebookInviteLoginPanelDisabled", &flags.facebookInviteLoginPanelDisabled},
        {"settingsAccountSectionDisabled", &flags.settingsAccountSectionDisabled},
        {"settingsFacebookOptionsDisabled", &flags.settingsFacebookOptionsDisabled},
        {"settingsFriendOptionsDisabled", &flags.settingsFriendOptionsDisabled},
        {"settingsLanguageOptionsDisabled", &flags.settingsLanguageOptionsDisabled},
        {"settingsInfoOptionsDisabled", &flags.settingsInfoOptionsDisabled},
        {"profileGooglePlayDisabled", &flags.profileGooglePlayDisabled},
        {"profileCountryFlagDisabled", &flags.profileCountryFlagDisabled},
        {"profileWorldRankRecordDisabled", &flags.profileWorldRankRecordDisabled},
        {"profileCountryRankRecordDisabled", &flags.profileCountryRankRecordDisabled},
        {"unlockComingSoonTiers", &flags.unlockComingSoonTiers},
        {"specialEventsDisabled", &flags.specialEventsDisabled},
    });
    return flags;
}
