#pragma once
// Features that a build can go without: content/settings/GameFeatureFlags.xml says which.
#include <optional>

struct GameFeatureFlagsSO {
    bool friendsNavButtonDisabled = false;
    bool mainMenuNewsDisabled = false;
    bool mainMenuGiftButtonDisabled = false;
    bool mainMenuFreeCoinsDisabled = false;
    bool mainMenuLeaderboardDisabled = false;
    bool disableCareer = false;
    bool facebookInviteLoginPanelDisabled = false;
    bool settingsAccountSectionDisabled = false;
    bool settingsFacebookOptionsDisabled = false;
    bool settingsFriendOptionsDisabled = false;
    bool settingsLanguageOptionsDisabled = false;
    bool settingsInfoOptionsDisabled = false;
    bool profileGooglePlayDisabled = false;
    bool profileCountryFlagDisabled = false;
    bool profileWorldRankRecordDisabled = false;
    bool profileCountryRankRecordDisabled = false;
    bool unlockComingSoonTiers = false;
    bool specialEventsDisabled = true;
};

class GameFeatureFlags {
public:
    static constexpr const char* ResourcesPath = "GameFeatureFlags";

    static GameFeatureFlagsSO& Current();  // the build's, or else the fallback
    static std::optional<GameFeatureFlagsSO> LoadInstance();
    static void SetInstance(const GameFeatureFlagsSO& flags);
    static GameFeatureFlagsSO CreateFallback() { return {}; }

    static bool FriendsNavButtonDisabled() { return Current().friendsNavButtonDisabled; }
    static bool MainMenuNewsDisabled() { return Current().mainMenuNewsDisabled; }
    static bool MainMenuGiftButtonDisabled() { return Current().mainMenuGiftButtonDisabled; }
    static bool MainMenuFreeCoinsDisabled() { return Current().mainMenuFreeCoinsDisabled; }
    static bool MainMenuLeaderboardDisabled() { return Current().mainMenuLeaderboardDisabled; }
    static bool DisableCareer() { return Current().disableCareer; }
    static bool FacebookInviteLoginPanelDisabled() { return Current().facebookInviteLoginPanelDisabled; }
    static bool SettingsAccountSectionDisabled() { return Current().settingsAccountSectionDisabled; }
    static bool SettingsFacebookOptionsDisabled() { return Current().settingsFacebookOptionsDisabled; }
    static bool SettingsFriendOptionsDisabled() { return Current().settingsFriendOptionsDisabled; }
    static bool SettingsLanguageOptionsDisabled() { return Current().settingsLanguageOptionsDisabled; }
    static bool SettingsInfoOptionsDisabled() { return Current().settingsInfoOptionsDisabled; }
    static bool ProfileGooglePlayDisabled() { return Current().profileGooglePlayDisabled; }
    static bool ProfileCountryFlagDisabled() { return Current().profileCountryFlagDisabled; }
    static bool ProfileWorldRankRecordDisabled() { return Current().profileWorldRankRecordDisabled; }
    static bool ProfileCountryRankRecordDisabled() { return Current().profileCountryRankRecordDisabled; }
    static bool UnlockComingSoonTiers() { return Current().unlockComingSoonTiers; }
    static bool SpecialEventsDisabled() { return Current().specialEventsDisabled; }
};
