#include "app/settings/GameFeatureFlagsUI.h"

#include "app/settings/GameFeatureFlags.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/Layout.h"
#include "engine/ui/RectTransform.h"
#include "progression/tutorial/items/TutorialItem.h"
#include "screens/menu/main/UIMainPage.h"
#include "screens/menu/options/UIOptionsPopup.h"
#include "social/profile/UIUserDataContent.h"
#include "social/profile/UIUserDataHeader.h"
#include "social/profile/UIUserPanel.h"
#include "social/profile/UIUserProfilePanel.h"
#include "ui/Show.h"

using engine::RectTransform;
using engine::SceneObject;

void GameFeatureFlagsUI::SetActiveIfNotNull(SceneObject* target, bool active) {
    Show(target, active);
}

void GameFeatureFlagsUI::ApplyMainMenu(UIMainPage* mainPage) {
    if (!mainPage) return;
    Show(mainPage->btMail, !GameFeatureFlags::MainMenuNewsDisabled());
    Show(mainPage->weeklyCompetition, !GameFeatureFlags::MainMenuLeaderboardDisabled());
    ApplyUserPanel(mainPage->userPanel);
    if (mainPage->careerBtn) mainPage->careerBtn->CheckUnlockState();
}

void GameFeatureFlagsUI::ApplyUserPanel(UIUserPanel* userPanel) {
    if (!userPanel) return;
    Show(userPanel->GiftButton, !GameFeatureFlags::MainMenuGiftButtonDisabled());
    Show(userPanel->FreecoinsButton, !GameFeatureFlags::MainMenuFreeCoinsDisabled());
    Show(userPanel->LeaderboardButton, !GameFeatureFlags::MainMenuLeaderboardDisabled());
    Show(userPanel->LeaderboardButtonLarge, !GameFeatureFlags::MainMenuLeaderboardDisabled());
}

void GameFeatureFlagsUI::ApplyUserProfile(UIUserProfilePanel* profilePanel, UIUserDataHeader* header) {
    if (profilePanel) Show(profilePanel->AchiGoogleButton, !GameFeatureFlags::ProfileGooglePlayDisabled());
    if (header) header->ApplyCountryFlagFeatureLayout();
    if (profilePanel && profilePanel->userDataContent) profilePanel->userDataContent->ApplyFeatureFlags();
}

// --- The options

static void ShowRow(const SceneObject* block, std::string_view row, bool shown) {
    if (block) Show(block->FindChild(row), shown);
}

static float BlockHeight(const SceneObject* block) {
    return block ? block->Get<RectTransform>()->SizeDelta().y : 0;
}

void GameFeatureFlagsUI::ApplyOptions(UIOptionsPopup* options) {
    if (!options) return;
    const GameFeatureFlagsSO& flags = GameFeatureFlags::Current();
    for (SceneObject* block :
         {options->accountPanelNotConnected, options->accountPanelLoggedIn, options->accountPanelNotLoggedIn})
        if (flags.settingsAccountSectionDisabled) Show(block, false);  // otherwise the popup has chosen one of them
    Show(options->accountCommon, !flags.settingsAccountSectionDisabled);
    if (!flags.settingsAccountSectionDisabled && flags.settingsFacebookOptionsDisabled)
        SetFacebookRowsActive(*options, false);
    if (flags.settingsFriendOptionsDisabled) SetFriendRowsActive(*options, false);
    if (flags.settingsLanguageOptionsDisabled) SetLanguageRowsActive(*options, false);
    if (flags.settingsInfoOptionsDisabled) SetInfoRowsActive(*options, false);
    RecalculateOptionsLayout(*options);
}

void GameFeatureFlagsUI::SetFacebookRowsActive(UIOptionsPopup& options, bool active) {
    ShowRow(options.accountPanelNotLoggedIn, "rowLoginFB", active);
    ShowRow(options.accountPanelLoggedIn, "rowLogoutFB", active);
}

void GameFeatureFlagsUI::SetFriendRowsActive(UIOptionsPopup& options, bool active) {
    ShowRow(options.settingsPanel, "rowFriendsOnlineStatus", active);
    ShowRow(options.settingsPanel, "rowMyOnlineStatus", active);
}

void GameFeatureFlagsUI::SetLanguageRowsActive(UIOptionsPopup& options, bool active) {
    Show(options.languageRow, active);
}

void GameFeatureFlagsUI::SetInfoRowsActive(UIOptionsPopup& options, bool active) {
    Show(options.infoPanel, active);
}

float GameFeatureFlagsUI::GetActiveAccountPanelHeight(const UIOptionsPopup& options) {
    for (const SceneObject* block :
         {options.accountPanelNotConnected, options.accountPanelLoggedIn, options.accountPanelNotLoggedIn})
        if (block && block->IsActive()) return BlockHeight(block);
    return 0;
}

void GameFeatureFlagsUI::RecalculateOptionsLayout(UIOptionsPopup& options) {
    if (options.scroller) engine::Layout::Rebuild(*options.scroller);
}
