#include "screens/menu/main/UIMainPage.h"

#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/AssetBundleDownloadsManager.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "app/settings/GameFeatureFlagsUI.h"
#include "app/sound/GameAudioManager.h"
#include "app/state/AppStateManager.h"
#include "app/UserPlayerPrefsHandler.h"
#include "career/CareerManager.h"
#include "career/map/Career3DManager.h"
#include "career/modes/UIStartPageMenu.h"
#include "career/tiers/UICareerUnlockedPopup.h"
#include "config/ConfigurationManager.h"
#include "config/RuntimeConfigurationHolderManager.h"
#include "core/TimeManager.h"
#include "customization/catalogue/OfficialKitsManager.h"
#include "customization/equipment/OpponentCustomizationDataManager.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/shop/UIShopButton.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/timedbags/TimedBag.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/timedbags/TimedBagManager.h"
#include "economy/timedbags/UITimedBagButton.h"
#include "economy/timedbags/UITimedBagsBar.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "events/entry/UISpecialEventBadgeBase.h"
#include "events/entry/UISpecialEventEnterPage.h"
#include "events/entry/UISpecialEventEnterPopup.h"
#include "events/progress/UISpecialEventProgressPage.h"
#include "match/GameplayManager.h"
#include "match/ObjPresenterManager.h"
#include "match/shooting/PlayerShots.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/tutorial/items/TutorialItem.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/options/UIOptionsPopup.h"
#include "services/platform/ZororuVuruRu.h"
#include "social/network/ZireriZadoruzi.h"
#include "social/profile/UIUserPanel.h"
#include "stage/weather/WeatherManager.h"
#include "ui/dialogs/UILoader.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/FooterManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

DESCRIBE(UIMainPage, UIMenuPage) {
    FIELDS(startPageMenu, userPanelTemplate, userPanelPlaceholder, timedBagsBarTemplate, timedBagsPlaceholder,
           spEventBadgePlaceHolder, btMail, btConnectOffline, tfPromoBtnLabel, tfConnectBtnLabel, topBar,
           weeklyCompetition, loadingBG, disactivablesElements, careerBtn);
    METHODS(OnConnectionToServerDone, IsPageEnterAnimDone, CheckPlayerLevelChanges, OpenCustomizeImmediately);
    METHODS(Signal_OnSpinAndWinRelease, Signal_OnOptionsRelease, Signal_OnMailRelease, Signal_OnConnectOfflineRelease,
            Signal_OnShopRelease, Signal_OnFreeCoinsRelease, Signal_OnTimedBagsRelease, Signal_OnCustomizeRelease,
            Signal_OnFacebookClick, Signal_OnPlayCareer, OnSoftCurrencyPlusRelease, OnHardCurrencyPlusRelease,
            LoginWithFacebookWithPrize, PlayWithFriendsClick, OnGiftingRelease, OnGiftingDisabledRelease,
            PlayCareerClick, PlayMultiplayerFreeKicks, PlayMultiplayerShootingRace, PlayMultiplayer1VS1Click,
            PlayMinigamesClick, PlayPracticeClick, OnSpinWinClick, OnLuckyShot);
    type.Method("Signal_OnPromotionsRelease", static_cast<void (Self::*)()>(&Self::Signal_OnPromotionsRelease));
    type.Method("Signal_OnPromotionsRelease",
                static_cast<void (Self::*)(const std::string&)>(&Self::Signal_OnPromotionsRelease));
    METHODS(UpdateInterface, OnPlayerDataReceived, OnPlayerAvatarReceived, UpdateBagBadges, UpdateOnPromoPurchase,
            OnUpdateUiForJuskPromo, OnGiftReceived, OnChangeLanguage, UpdateSounds, OnShopPopupAppearing,
            OnShopPopupAppeared, OnStartRemoveShopPopup, OnShopPopupRemoved, OnBigPanelAppeared, OnWheelPanelAppeared,
            OnMinigamesPanelAppeared, OnStartRemoveBigPanel, OnStartRemoveWheelPanel, OnStartRemoveMinigamesPanel,
            OnWheelPanelRemoved, OnMinigamesPanelRemoved, OnMinigamesPanelAppearing, OnLeaderboardPopupAppeared,
            OnChangingPanelOnPage, OnCreditsPanelAppeared, OnStartRemoveCreditsPanel, UpdateNewsfeedButton);
}

// --- Showing and hiding

void UIMainPage::Signal_OnShow() {
    UIRoot* root = UIRoot::Instance();
    UIBackgroundController* background = UIBackgroundController::Instance();
    ServerConnection* connection = ServerConnection::Instance();
    TutorialManager* tutorial = TutorialManager::Get();
    GameManager* game = GameManager::Instance();

    background->SetStandardMaterial();
    if (root->wheelPanel.IsActive())
        root->ShowWheelPanel();
    else
        StateManagement::AppStateManager::Report(connection->IsConnected() ? StateManagement::State::MainPage
                                                                           : StateManagement::State::OfflineMainPage);
    if (RestartsForReconnectionTest()) return;
    AssetBundleDownloadsManager::ResumeAssetBundles();
    LeaveSpecialEvent();

    if (!pageInitialized_) {
        PageInitialize();
        if (UserPlayerPrefsHandler* prefs = UserPlayerPrefsHandler::Get(); prefs->GetIsInCustomize()) {
            prefs->FreeNewItemsList();
            prefs->SetIsInCustomize(false);
        }
    }
    if (WeatherManager* weather = WeatherManager::Instance()) weather->ResetWeather();
    if (AchievementsManager* achievements = AchievementsManager::Instance();
        achievements && !subscribedToAchievements_) {
        achievements->OnAchievementLeveledUp.Add(this, &UIMainPage::Instance_OnAchievementLeveledUp);
        subscribedToAchievements_ = true;
    }
    MendTutorial();
    ReturnToMenus();
    if (RetriesConnection()) return;

    game->attackerDefenderUnlockLaunched = false;
    connection->exceptionCatched = false;
    connection->state = ServerConnection::ClientState::Offgame;
    background->ResumeRendering();
    Show(background->logoCanvasGroup, true);
    if (std::exchange(*allowChangeBackground, false)) game->InitSession();

    ShowPlayer();
    ShowTimedBags();
    UIRoot::SetInputsEnabled(true);
    ShowButtons();
    if (tutorial && tutorial->IsInHardTutorial() && tutorial->IsInState(TutorialStates::FreeKicksUnlocked) &&
        tutorial->IsInStep(-1))
        tutorial->Step();
    background->EnterGameModeMenu();
    ObjPresenterManager::Instance()->InitObject(PresentedStriker());
    if (!Get<engine::Animator>()->GetBool("entering")) BeginEntry();

    if (tutorial && tutorial->IsCompleted()) {
        tutorial->RestoreMainMenuAfterTimedBagReward();
        UIRoot::SetInputsEnabled(true);
    }
    root->ShowChangeNamePanelIfNeededOnMainMenu();
}

void UIMainPage::PageInitialize() {
    lastPlayerLevel_ = PlayerData::Instance()->userData.Level();
    pageInitialized_ = true;
}

// If the switch is set, three of four shows restart the connection.
bool UIMainPage::RestartsForReconnectionTest() {
    const RuntimeConfigurationHolderManager* switches = RuntimeConfigurationHolderManager::Get();
    if (!switches || !switches->GetDefinition("ReconnectionTest")) return false;
    if (--connectionCount_ < 0) {
        connectionCount_ = 3;
        return false;
    }
    ServerConnection::Instance()->RestartServer();
    return true;
}

void UIMainPage::LeaveSpecialEvent() {
    *GameManager::isInSpecialEventMode = false;
    *GameManager::receivedSpecialEventReward = false;
    *UISpecialEventEnterPopup::ShouldShowProgressPage = false;
    *UISpecialEventEnterPage::ShouldShowProgressPage = false;
    *UISpecialEventProgressPage::AnimateEntrance = true;
}

// The page may be reached in the middle of a lesson, which then goes on from here.
void UIMainPage::MendTutorial() {
    TutorialManager* tutorial = TutorialManager::Get();
    if (!tutorial) return;
    if (!ServerConnection::Instance()->IsConnected() || !menus::HasInternet()) return tutorial->OnConnectionLost(false);
    if (!tutorial->IsInHardTutorial()) return;

    if (tutorial->IsInState(TutorialStates::BeforeTimedBagsTutorial)) {
        if (TimedBagManager::Get()->FullSlotsNumber() > 0)
            tutorial->GoToState(TutorialStates::TimedBagsTutorial);
        else
            tutorial->EndTutorials();
    }
    if (tutorial->IsInState(TutorialStates::MatchWithBotFreeKicks))
        tutorial->GoToState(tutorial->GetStateDone(TutorialStates::TimedBagsTutorial) ? 8 : 2);
    else if (tutorial->IsInState(TutorialStates::TimedBagsTutorial) && tutorial->IsInStep(0))
        tutorial->Step();
}

// Ends whatever the player comes from: the loader, the career's map, a match.
void UIMainPage::ReturnToMenus() {
    GameManager* game = GameManager::Instance();
    UILoader::Get()->LoadingEnd();
    if (Career3DManager* map = Career3DManager::Instance()) {
        map->AbortLoading();
        if (map->IsLoaded()) map->EndCareer(true);
    }
    Setup();
    if (FooterManager* footer = FooterManager::Instance()) footer->RequestUpdate();
    ToggleLoading(false);
    const ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    *GameManager::mustShowLikeOnFacebook = network && network->ConditionsAreMet();

    const std::string previous = UIManager::Get()->PreviousPageName();
    if (previous == "IngamePage" || previous == "LuckyShotIngame" || isFirstTime_) {
        game->SetupForOffgame(true, false);
        if (GameplayManager* match = GameplayManager::Get(); match && match->IsGameStarted()) match->QuitGame(false);
        if (LuckyShotManager* lucky = LuckyShotManager::Instance(); lucky && *LuckyShotManager::ChallengeOnGoing)
            lucky->QuitLuckyShot(false, false);
    }
    ReEnableElementsForFPS(true);  // last: a match that ends puts its figures away, and one of them stands on this page
    if (std::exchange(isFirstTime_, false)) OpponentCustomizationDataManager::Get()->PreloadCustomizationDefaults();
}

bool UIMainPage::RetriesConnection() {
    ServerConnection* connection = ServerConnection::Instance();
    if (!std::exchange(connection->retryConnection, false) || connection->IsConnected()) return false;
    LoginManager::Instance()->PreloaderLogin("Signal_OnShow retryConnection", false);
    return true;
}

void UIMainPage::ShowPlayer() {
    if (!userPanel) userPanel = menus::Instantiate(userPanelTemplate, userPanelPlaceholder)->Get<UIUserPanel>();
    userPanel->SetupUserPanel();
    userPanel->SetupAvatar();
    ConfigureSpecialEventBadge(false);
    const PlayerData* player = PlayerData::Instance();
    if (player->dataPlayerReady) CheckPlayerLevelChanges(player->userData.Level());
    if (PresentedStriker() && std::exchange(*OfficialKitsManager::AnimateExultForOfficialKit, false))
        GameAudioManager::Instance()->PlayExultSound(true);
}

void UIMainPage::ShowTimedBags() {
    if (!timedBagsBar)
        if (engine::SceneObject* bar = menus::Instantiate(timedBagsBarTemplate, timedBagsPlaceholder))
            timedBagsBar = bar->Get<UITimedBagsBar>();
    if (timedBagsBar) {
        timedBagsBar->mainPage = this;
        timedBagsBar->OnShow();
    }
    if (TutorialManager* tutorial = TutorialManager::Get()) {
        tutorial->EnsureTimedBagFlowOnMainMenu();
        tutorial->RestoreMainMenuAfterTimedBagReward();
    }
}

void UIMainPage::ShowButtons() {
    if (!UIRoot::Instance()->wheelPanel.IsActive()) {
        ShowCurrencyBar();
        UICurrencyBar* bar = CurrencyBarManager::Get()->CurrencyBar();
        bar->StopSoftCurrencyAnim();
        bar->StopHardCurrencyAnim();
        bar->SetSoftCurrencyValue(PlayerData::Instance()->userData.softCurrency);
    }
    SetupShopButton();
    SetupLabels();
    UpdateBtnsForConnectionState();
    UpdateNewsfeedButton();
    GameFeatureFlagsUI::ApplyMainMenu(this);
    startPageMenu->EnterStartPageMenu();
}

void UIMainPage::BeginEntry() {
    engine::Animator* animator = Get<engine::Animator>();
    animator->SetBool("entering", true);
    animator->Play(*NoEnterAnim ? "MainPageEnter" : "MainPageStart", 0, *NoEnterAnim ? 1 : 0);
    animator->Advance(0);
    ServerConnection* connection = ServerConnection::Instance();
    connection->keepReconnectionOnShop = connection->keepReconnectionOnSpinAndWin = false;
    upTimer_ = -1;
    SetupFooterOfficialkits();
    PlayerCustomizationDataManager::Get()->UnloadNonEquippedItemsAssetBundles(false);
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUIMainPageEnter();
}

void UIMainPage::Signal_OnHide() {
    Get<engine::Animator>()->SetBool("entering", false);
    OnHide();
    *UITimedBagButton::pressed = false;
    *NoEnterAnim = false;
    Show(startPageMenu, false);
    UIBackgroundController::Instance()->HideGameModeMenu();
    HideFigures();
    ObjPresenterManager::Instance()->Reset();
}

void UIMainPage::Setup() {
    UIMenuPage::Setup();
    const FooterManager* footer = FooterManager::Instance();
    if (!footer) return;
    customizeButton = footer->Footer->BtnCustomize;
    playWithFriendButton = footer->Footer->BtnFriend;
    shopButton = footer->Footer->shopButton;
}

void UIMainPage::SetupLabels() {
    if (tfConnectBtnLabel) tfConnectBtnLabel->SetKey("options_connect");
    if (tfPromoBtnLabel) tfPromoBtnLabel->SetKey("shop_bt_promo");
}

void UIMainPage::SetupShopButton() {
    if (shopButton) shopButton->Setup();
}

float UIMainPage::HeaderHeight() const {
    return engine::RectTransform::Of(*topBar)->Height();
}

engine::SceneObject* UIMainPage::PresentedStriker() {
    GameplayManager* match = GameplayManager::Get();
    return match ? match->GetStateData().playerShots->striker.Get() : nullptr;
}

// --- Leaving

void UIMainPage::OnLeaving(const std::string& pageName) {
    if (TutorialManager* tutorial = TutorialManager::Get()) tutorial->AnimateItems(true);
    if (pageName == kMap) {  // the map's loader fades in over the unchanged page
        constexpr float kLoaderFade = 0.2f;
        UILoader::Get()->LoadingStart(false, false);
        isCoveredAt_ = TimeManager::time() + kLoaderFade;
        return;
    }
    Get<engine::Animator>()->SetBool("entering", false);
    startPageMenu->StartMenuExitAnim();
    HideFigures();
}

bool UIMainPage::HasLeft() const {
    return TimeManager::time() >= isCoveredAt_;
}

bool UIMainPage::TakesTouches() const {
    return !IsLeaving() && !UIRoot::Instance()->infoTimedBagPanel.IsActive();
}

void UIMainPage::GoToOpenBagPage(int slot) {
    if (const auto& bag = TimedBagManager::Get()->BagsSlots.at(slot))
        *UIShopPopup::SelectedBagCategory = bag->data->Category;
    UIManager::Get()->GoToPage("OpenBagPage");
    GameManager::Instance()->OnChangingToPage("OpenBagPage", false);
}

void UIMainPage::ToggleLoading(bool value) {
    Show(loadingBG, value);
}

bool UIMainPage::IsPageEnterAnimDone() const {
    engine::Animator::State state = Get<engine::Animator>()->Current();
    return TakesTouches() && state.Is("MainPageEnter") && state.time >= 1;
}

// --- The connection and the player's level

void UIMainPage::UpdateBtnsForConnectionState() {
    const bool online = menus::IsOnline();
    isOffline_ = !online;
    Show(btConnectOffline, !online);
    if (!online || !UIRoot::Instance()->wheelPanel.IsActive())
        CurrencyBarManager::Get()->SetButtonActiveForBoth(online);
    Show(timedBagsBar, online);
    if (const FooterManager* footer = FooterManager::Instance())
        footer->Footer->UpdateBtnsForConnectionState(online || *ServerConnection::UseOfflineBackend);
    if (userPanel) userPanel->SetupUserPanel(online);
    GameFeatureFlagsUI::ApplyMainMenu(this);
    startPageMenu->InitGameModeButtons(online);
}

void UIMainPage::CheckPlayerLevelChanges(int newLevel) {
    if (ZororuVuruRu* rating = ZororuVuruRu::Instance()) rating->uiFlowLocksRate = false;
    const TutorialManager* tutorial = TutorialManager::Get();
    if (tutorial && tutorial->IsTimedBagTutorialBlockingMainMenu()) return;  // one thing at a time
    const int before = std::exchange(lastPlayerLevel_, newLevel);
    if (before <= 0 || before >= newLevel) return;

    ServerConnection::Instance()->SpecialEventStatusRequest();
    GameplayManager* match = GameplayManager::Get();
    if (match->GetLastNotifiedLevelUp() > 0 && match->GetLastNotifiedLevelUp() < newLevel &&
        match->GetLastNotifiedMatchWasLocal()) {
        CurrencyBarManager::Get()->SetUpdateInterfaceEnabled(true).SetLerpingActiveForBoth(true);
        UIManager::Get()->Owner().Broadcast("UpdateInterface");
        match->OnLevelUpNotified(newLevel);
    }
    for (int level = before + 1; level <= newLevel; ++level) AnnounceLevel(level);
}

// What opens at that level.
void UIMainPage::AnnounceLevel(int level) {
    if (level == *CareerManager::CAREER_UNLOCK_LEVEL) {
        if (!GameFeatureFlags::DisableCareer()) {
            UIManager::Get()->PushPopup("CareerUnlockedPopup");
            if (UIPopup* popup = UIManager::Get()->FrontPopup())
                if (auto* unlocked = popup->Get<UICareerUnlockedPopup>()) unlocked->OnShowForCareer();
            *GameManager::CanShowFreeSpinAvailable = false;
            if (ZororuVuruRu* rating = ZororuVuruRu::Instance()) rating->uiFlowLocksRate = true;
        }
        if (careerBtn) careerBtn->CheckUnlockState();
    }
    if (level == *LuckyShotManager::LS_UNLOCK_LEVEL && ConfigurationManager::Instance()->LuckyShotIsEnabled()) {
        if (auto* animator = startPageMenu->btSpecial->Get<engine::Animator>()) animator->Play("unlock", 0, 0);
        UIRoot::Instance()->ShowLuckyShotPopup(true);
        *GameManager::CanShowFreeSpinAvailable = false;
    }
}

// --- Hidden while big panels cover the page

void UIMainPage::DisableElementsForFPS() {
    ++disableElementsCounter_;
    HideFigures();
    ObjPresenterManager::Instance()->ResetRotInstant();
    ShowDisactivables(false);
}

void UIMainPage::ReEnableElementsForFPS(bool forced) {
    if (forced || --disableElementsCounter_ <= 0) {
        disableElementsCounter_ = 0;
        ShowDisactivables(true);
        startPageMenu->StartMenuEnterAnim();
        UIBackgroundController::Instance()->ReEnableElementsForFPS();
        CharacterFilterFlag gender = PlayerCustomizationDataManager::Get()->GetActiveGender();
        ShowFigures("MainPage_" + engine::Lower(engine::NameOf(gender)));
    }
    UIRoot::Instance()->RemoveContinuePlayPanel();
    SetupFooterOfficialkits();
}

void UIMainPage::ShowDisactivables(bool shown) {
    Show(startPageMenu, shown);
    menus::ShowAll(disactivablesElements, shown);
}

// --- Messages

void UIMainPage::UpdateInterface() {
    if (userPanel) userPanel->SetupUserPanel();
}

void UIMainPage::Instance_OnAchievementLeveledUp() {
    if (Owner().IsActive()) UpdateInterface();
}

void UIMainPage::OnPlayerDataReceived() {
    UpdateInterface();
    if (UICurrencyBar* bar = CurrencyBarManager::Get()->CurrencyBar()) bar->UpdateInterface();
    CheckPlayerLevelChanges(PlayerData::Instance()->userData.Level());
}

void UIMainPage::OnPlayerAvatarReceived() {
    if (userPanel) userPanel->SetupAvatar();
}

void UIMainPage::UpdateBagBadges() {
    SetupShopButton();
    startPageMenu->UpdateMinigamesBadge();
}

void UIMainPage::OnChangeLanguage() {
    SetupLabels();
    startPageMenu->InitGameModeButtons();
    if (FooterManager* footer = FooterManager::Instance()) footer->SetupLanguage();
    UpdateInterface();
    if (timedBagsBar) timedBagsBar->SetupTimedBagItems(true);
    SetupShopButton();
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance()) badges->OnChangeLanguage();
    if (spEventBadge) spEventBadge->OnChangeLanguage();
}

void UIMainPage::UpdateSounds() {
    GameAudioManager::Instance()->PlayOffgameMusic();
}

void UIMainPage::OnShopPopupAppearing() {
    CurrencyBarManager::Get()->HideCurrencyBar();
    menus::TellSkillsPanel("OnShopPopupAppearing");
}

void UIMainPage::OnShopPopupAppeared() {
    DisableElementsForFPS();
    menus::TellSkillsPanel("OnShopPopupAppeared");
}

void UIMainPage::OnStartRemoveShopPopup() {
    ReEnableElementsForFPS(false);
    menus::TellSkillsPanel("OnStartRemoveShopPopup");
}

void UIMainPage::OnShopPopupRemoved() {
    ShowCurrencyBar();
    UpdateBagBadges();
    menus::TellSkillsPanel("OnShopPopupRemoved");
}

void UIMainPage::OnWheelPanelAppeared() {
    DisableElementsForFPS();
    UIBackgroundController::Instance()->DisableElementsForFPS();  // nothing of the page shows beside it
}

void UIMainPage::OnStartRemoveWheelPanel() {
    UIBackgroundController::Instance()->ReEnableElementsForFPS();
    ReEnableElementsForFPS(false);
}

void UIMainPage::OnWheelPanelRemoved() {
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true);
}

void UIMainPage::OnMinigamesPanelAppearing() {
    CurrencyBarManager::Get()->HideCurrencyBar();
}

void UIMainPage::OnChangingPanelOnPage() {
    Show(UIBackgroundController::Instance()->background, true);
    ShowDisactivables(false);
}

static UIOptionsPopup* OptionsInFront() {
    const UIPopup* popup = UIManager::Get()->FrontPopup();
    return popup ? popup->Get<UIOptionsPopup>() : nullptr;
}

void UIMainPage::OnCreditsPanelAppeared() {
    if (UIOptionsPopup* options = OptionsInFront()) options->DisableElementsForFPS();
}

void UIMainPage::OnStartRemoveCreditsPanel() {
    if (UIOptionsPopup* options = OptionsInFront()) options->ReEnableElementsForFPS();
}
