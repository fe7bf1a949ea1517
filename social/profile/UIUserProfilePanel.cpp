#include "social/profile/UIUserProfilePanel.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "app/settings/GameFeatureFlagsUI.h"
#include "config/ConfigurationManager.h"
#include "customization/pages/UIAvatarSelectPanel.h"
#include "customization/pages/UICustomizePage.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "progression/achievements/AchievementsManager.h"
#include "protocol/user_data.h"
#include "screens/menu/main/UIHubPage.h"
#include "services/platform/VazizoSocialPlatformManager.h"
#include "social/profile/UIUserDataContent.h"
#include "social/profile/UIUserDataHeader.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/FooterManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIUserProfilePanel, UIWindow) {
    FIELDS(userDataContent, userDataHeader, currencyBarPlaceholder, achievementsBadgeGo, AchiGoogleButton, FooterBar,
           tfAchievementsTotal, tfAchievementsBadgeValue, btBack);
    METHODS(UpdateAchievementsBadge, RestoreBtns, ActivateChildren, Signal_OnBackRelease, Signal_OnBallsRelease,
            Signal_OnAchiRelease, Signal_OnAchievementsGooglePlayRelease);
}

void UIUserProfilePanel::Signal_OnShow() {
    UISound::Play("menu_big_panel_open");
    *panelStillOpened = false;
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true).SetButtonActiveForBoth(false);
    RestoreBtns();
    UIAvatarSelectPanel::Hide();  // it may still be open from before
    btBack->interactable = true;
    Enter();
    const vazizo::user_data record = PlayerData::Instance()->GetAsUser_data();
    userDataContent->FillData(record);
    userDataHeader->FillData(record, record.user_id.value_or(""), ServerConnection::AvatarUrlSizeTier::Default, false);
    ConfigurationManager::Instance()->GetParsedAchiList();
    UpdateAchievementsBadge();
    GameFeatureFlagsUI::ApplyUserProfile(this, userDataHeader);
}

// The profile covers the whole screen, so nothing behind it needs drawing.
void UIUserProfilePanel::OnEntered() {
    UI3DManager::Get()->PauseRendering();
    UIBackgroundController::Instance()->PauseRendering();
}

void UIUserProfilePanel::RestoreBtns() {
    Show(btBack, true);
    Show(FooterBar, true);
}

void UIUserProfilePanel::UpdateAchievementsBadge() {
    const AchievementsManager* achievements = AchievementsManager::Instance();
    const int collectable = achievements ? achievements->GetCollectableAchievementsCount(false) : 0;
    const std::string reached = engine::Str(
        "<color=#FEFE01>", achievements ? achievements->GetCompletedAchievementsCount(false, false) : 0, "</color>");
    const std::string total =
        engine::Str("<color=#FFFFFF>", achievements ? achievements->GetTotalAchievementsCount(false) : 0, "</color>");
    tfAchievementsTotal->SetText(RtlTextEx::IsCurrentLanguageRtl() ? total + " / " + reached : reached + " / " + total);
    Show(achievementsBadgeGo, collectable > 0);
    ShowNumber(tfAchievementsBadgeValue, std::clamp(collectable, 0, 9));
}

// --- Closing

void UIUserProfilePanel::Signal_OnBackRelease(bool forced) {
    if (!Owner().IsActive()) return;
    if (forced) {  // also below other panels: the currency bar must come back
        ClosePanel(true);
        return OnLeft();
    }
    if (*panelStillOpened) return;
    UISound::Click();
    if (UIAvatarSelectPanel::IsOpen())
        UIAvatarSelectPanel::Leave();
    else if (userDataHeader->ZoomedImageOpen())
        userDataHeader->Signal_OnZoomObjectClosed();
    else
        ClosePanel(false);
}

void UIUserProfilePanel::ClosePanel(bool forced) {
    if (!Close()) return;
    CurrencyBarManager::Get()->BackToPrevious().SetButtonActiveForBoth(true);
    UI3DManager::Get()->ResumeRendering();
    UIBackgroundController::Instance()->ResumeRendering();
    if (!forced) UISound::Play("menu_big_panel_close");
    if (const UIManager* screens = UIManager::Get(); screens->ActivePageName() == "MainPage")
        screens->ActivePage()->Owner().Broadcast("UpdateInterface");
    btBack->interactable = false;
}

void UIUserProfilePanel::OnLeft() {
    userDataHeader->OnHide();
    userDataContent->ResetData();
    Remove();
}

// --- Buttons

void UIUserProfilePanel::Signal_OnBallsRelease() {
    if (!Press(Gate::Inputs)) return;
    *UICustomizePage::prevPage = "MainPage";
    UIHubPage* hub = UIRoot::Instance()->HubPage;
    hub->showBallAtBeginning = userDataContent->BallId;
    hub->goToBallPageImmediate = true;
    ClosePanel(false);  // first; otherwise it would take the currency bar back from the next page
    GameManager::GoToPage("HubPage");
}

void UIUserProfilePanel::Signal_OnAchiRelease() {
    if (!UIRoot::InputsEnabled() || !Press(Gate::None)) return;
    *panelStillOpened = true;
    UIRoot::Instance()->ShowAchievementsMenu(false, {});
    Show(btBack, false);
    Show(FooterBar, false);
    FooterManager::Instance()->HideBar();
}

void UIUserProfilePanel::Signal_OnAchievementsGooglePlayRelease() {
    if (GameFeatureFlags::ProfileGooglePlayDisabled()) return;
    UISound::Click();
    if (auto* service = VazizoSocialPlatformManager::Instance()) service->ShowAchievementsUI();
}
