#include "career/tiers/UITiersPage.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "career/tiers/TierData.h"
#include "career/tiers/UITierItem.h"
#include "career/tiers/UITiersScroller.h"
#include "config/ConfigurationManager.h"
#include "customization/pages/UICustomizePage.h"
#include "economy/shop/UIShopButton.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "progression/achievements/AchievementsManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/rewards/UIFreeCashButton.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/profile/UIUserPanel.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/FooterManager.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

DESCRIBE(UITiersPage, UIMenuPage) {
    FIELDS(userPanelPrefab, userPanelPlaceholder, topBarGo, tiersScroller, btFreeCashButton,
           multiplayerAttackerDefenderIcon, multiplayerShotsIcon, friendsOnlineBadgeGo, tfMultiplayerFreeKicks,
           tfMultiplayerShootingRace, tfFriendOnlineBadge, disactivablesElements);
    METHODS(Signal_OnBackRelease, Signal_OnMainPageRelease, Signal_OnCustomizeRelease, Signal_OnShopRelease,
            Signal_OnFreeCoinsRelease, PlayWithFriendsClick, LoginWithFacebookWithPrize, OnShopPopupAppearing,
            OnShopPopupAppeared, OnStartRemoveShopPopup, OnShopPopupRemoved, OnLoadingPopupClose,
            OnRefreshTiersDownloads, OnUpdateUiForMcPromo, UpdateInterface, OnPlayerAvatarReceived,
            UpdateFriendsOnlineBadge, ActualTiersInfoIsActive, GetActualTiers);
}

void UITiersPage::Signal_OnShow() {
    *GameManager::isInSpecialEventMode = false;
    *GoneInPlaying = false;
    UIRoot::SetInputsEnabled(true);  // the main page has disabled them during the change of page
    Setup();
    if (AchievementsManager* achievements = AchievementsManager::Instance();
        achievements && !subscribedToAchievements_) {
        achievements->OnAchievementLeveledUp.Add(this, &UITiersPage::Instance_OnAchievementLeveledUp);
        subscribedToAchievements_ = true;
    }
    ShowDisactivables(true);
    ShowTopBar();
    if (shopButton) shopButton->Setup();

    Show(tiersScroller, true);
    const auto& tiers = ConfigurationManager::Instance()->tiersData;
    TierData::ResetAllDisplayPopulationCaches(tiers);
    tiersScroller->InitScroller(tiers);

    engine::Animator* animator = Get<engine::Animator>();
    animator->Play("TiersPageStart", 0, 0);
    animator->Advance(0);
    animator->SetBool("entering", true);

    const GameplayTypes game = GameManager::Instance()->GameplayTypeForOffgame();
    Show(multiplayerAttackerDefenderIcon, game == GameplayTypes::Penaltykick);
    Show(multiplayerShotsIcon, game == GameplayTypes::TargetRace);
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_TIER_SELECTOR);
    RaisePromotionEvent(game == GameplayTypes::Penaltykick ? VazizoPromoEventIds::EVENT_TIER_SELECTOR_AD
                                                           : VazizoPromoEventIds::EVENT_TIER_SELECTOR_SH);
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUITiersPageEnter();
}

void UITiersPage::ShowTopBar() {
    Show(topBarGo, true);
    tfMultiplayerFreeKicks->SetKey("menu_free_kicks");
    tfMultiplayerShootingRace->SetKey("menu_shooting_race");
    ShowCurrencyBar(menus::IsOnline());
    if (!userPanel) userPanel = menus::Instantiate(userPanelPrefab, userPanelPlaceholder)->Get<UIUserPanel>();
    userPanel->SetupUserPanel();
    userPanel->SetupAvatar();
    btFreeCashButton->Setup(&Owner());
    btFreeCashButton->button->interactable = menus::IsOnline();
    Show(btFreeCashButton, false);
}

void UITiersPage::Signal_OnHide() {
    OnHide();
    if (!*GoneInPlaying) tiersScroller->SaveLastScrollerIdx();
}

void UITiersPage::Setup() {
    UIMenuPage::Setup();
    if (const FooterManager* footer = FooterManager::Instance()) shopButton = footer->Footer->shopButton;
}

void UITiersPage::OnLeaving(const std::string&) {
    Get<engine::Animator>()->SetBool("entering", false);
    if (userPanel) userPanel->Owner().DestroyNow();
    Show(topBarGo, false);
}

bool UITiersPage::HasLeft() const {
    return Get<engine::Animator>()->Current().Is("TiersPageStart");
}

// --- Buttons

void UITiersPage::Signal_OnBackRelease() {
    if (Press()) GoToPageInternal("MainPage");
}

void UITiersPage::Signal_OnCustomizeRelease() {
    if (!Press()) return;
    *UICustomizePage::prevPage = "TiersPage";
    GoToPageInternal("HubPage");
}

void UITiersPage::Signal_OnShopRelease() {
    if (Press()) menus::OpenShop(true);
}

void UITiersPage::Signal_OnFreeCoinsRelease() {
    if (Press()) UIRoot::Instance()->ShowFreeCashPopup(false);
}

void UITiersPage::PlayWithFriendsClick() {
    if (!Press(Gate::None) || !menus::MayVisitFriends()) return;
    menus::ChooseFriendsSection();
    GoToPageInternal("PlayWithFriendsPage");
}

void UITiersPage::LoginWithFacebookWithPrize() {
    menus::LoginForPrize();
}

// --- Messages

void UITiersPage::ShowDisactivables(bool shown) {
    menus::ShowAll(disactivablesElements, shown);
}

void UITiersPage::OnShopPopupAppearing() {
    CurrencyBarManager::Get()->HideCurrencyBar();
}

void UITiersPage::OnShopPopupRemoved() {
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true);
    if (shopButton) shopButton->Setup();
}

void UITiersPage::OnLoadingPopupClose() {
    Show(tiersScroller, true);
}

void UITiersPage::OnRefreshTiersDownloads() {
    for (engine::SceneObject* card : tiersScroller->scrollerController->Items())
        if (card) card->Get<UITierItem>()->OnRefreshTiersDownloads();
}

void UITiersPage::UpdateInterface() {
    if (userPanel) userPanel->SetupUserPanel();
}

void UITiersPage::OnPlayerAvatarReceived() {
    if (userPanel) userPanel->SetupAvatar();
}

void UITiersPage::Instance_OnAchievementLeveledUp() {
    if (Owner().IsActive()) UpdateInterface();
}

void UITiersPage::UpdateFriendsOnlineBadge() {
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    const int online = friends ? friends->GetFriendsOnlineNumber() : 0;
    Show(friendsOnlineBadgeGo, online > 0);
    ShowNumber(tfFriendOnlineBadge, online);
}

UITierItem* UITiersPage::GetActualTiers() const {
    return tiersScroller->CurrentCard();
}
