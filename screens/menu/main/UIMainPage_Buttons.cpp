// The buttons of the main page, its footer and its menu of games.
#include "analytics/VazizoABTests.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "career/map/UICareer3DPage.h"
#include "career/tiers/TierData.h"
#include "career/tiers/UITiersPage.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "customization/pages/UICustomizePage.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/packs/PromoManager.h"
#include "screens/match/matchmaking/UIMatchMakingPage.h"
#include "screens/menu/main/MenuActions.h"
#include "screens/menu/main/UIMainPage.h"
#include "services/platform/VazizoNewsfeed.h"
#include "social/network/ZireriZadoruzi.h"
#include "stage/lighting/StageGraphicManager.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

static constexpr float kNewsClickInputDisabledTime = 1;  // seconds in which the news board may still be opening
static constexpr int kFirstRaceTier = 1, kFirstFreeKicksTier = 4;

bool UIMainPage::IsInNewsWindow() const {
    return TimeManager::time() - lastNewsClickTimer_ < kNewsClickInputDisabledTime;
}

bool UIMainPage::PressButton(Gate gate, std::string_view sound) const {
    return !IsInNewsWindow() && Press(gate, sound);
}

// --- The wheel, the options, the mail and the shop

void UIMainPage::Signal_OnSpinAndWinRelease() {
    if (Press(Gate::Inputs)) OnSpinWinClick();
}

void UIMainPage::OnSpinWinClick() {
    UIRoot::Instance()->ShowWheelPanel();
}

void UIMainPage::Signal_OnOptionsRelease() {
    if (PressButton(Gate::Inputs)) UIManager::Get()->PushPopup("OptionsPopup");
}

void UIMainPage::Signal_OnMailRelease() {
    const TutorialManager* tutorial = TutorialManager::Get();
    if (GameFeatureFlags::MainMenuNewsDisabled() || (tutorial && tutorial->IsTimedBagTutorialBlockingMainMenu()))
        return;
    if (!Press(Gate::Inputs)) return;
    lastNewsClickTimer_ = TimeManager::time();
    ServerConnection::Instance()->DisableConnectionTimeout();
    if (VazizoNewsfeed* news = VazizoNewsfeed::Instance()) news->ShowBoard();
    UpdateNewsfeedButton();
}

void UIMainPage::Signal_OnConnectOfflineRelease() {
    if (PressButton(Gate::Inputs))
        LoginManager::Instance()->PreloaderLogin("Signal_OnConnectOfflineRelease login", false);
}

void UIMainPage::Signal_OnShopRelease() {
    if (PressButton(Gate::Inputs)) menus::OpenShop(true);
}

void UIMainPage::Signal_OnPromotionsRelease() {
    Signal_OnPromotionsRelease(*GameManager::PromoPackName);
}

void UIMainPage::Signal_OnPromotionsRelease(const std::string& name) {
    if (PressButton(Gate::Inputs)) PromoManager::ShowPromoPanel(name);
}

void UIMainPage::Signal_OnFreeCoinsRelease() {
    if (!GameFeatureFlags::MainMenuFreeCoinsDisabled() && PressButton(Gate::Inputs))
        UIRoot::Instance()->ShowFreeCashPopup(false);
}

void UIMainPage::Signal_OnTimedBagsRelease() {
    PressButton(Gate::Inputs);
}

void UIMainPage::Signal_OnCustomizeRelease() {
    if (!PressButton(Gate::Inputs)) return;
    *UICustomizePage::prevPage = "MainPage";
    GoToPageInternal("HubPage");
}

void UIMainPage::OpenCustomizeImmediately() {
    UISound::Panel();
    *UICustomizePage::prevPage = "MainPage";
    GoToPageInternal("HubPage");
}

void UIMainPage::OnSoftCurrencyPlusRelease() {
    if (PressButton(Gate::None, "")) UIManager::Get()->PushPopup("ShopScrollerPage");
}

// --- Friends

void UIMainPage::LoginWithFacebookWithPrize() {
    if (!UIRoot::InputsEnabled() || !Press(Gate::None)) return;
    UIRoot::SetInputsEnabled(false);
    menus::LoginForPrize();
}

void UIMainPage::PlayWithFriendsClick() {
    if (!PressButton(Gate::Inputs) || !menus::MayVisitFriends()) return;
    GoToPageInternal("PlayWithFriendsPage");
    menus::ChooseFriendsSection();
}

void UIMainPage::OnGiftingRelease() {
    if (!UIRoot::InputsEnabled() || !PressButton(Gate::None, "menu_click")) return;
    if (PlayerData::Instance()->loginData.realm == vazizo::create_session::realm_enum::facebook) return;
    if (ZireriZadoruzi* network = ZireriZadoruzi::Instance()) network->RequestPermission({}, "user_friends");
}

void UIMainPage::OnGiftingDisabledRelease() {
    if (UIRoot::InputsEnabled() && PressButton(Gate::None, "menu_click")) *GameManager::ShowFacebookInviteLogin = true;
}

// --- The games

void UIMainPage::PlayCareerClick() {
    if (GameFeatureFlags::DisableCareer() || !PressButton(Gate::None)) return;
    *UICareer3DPage::fromMain = true;
    *UICareer3DPage::FromReward = false;
    GoToPageInternal(kMap);
}

void UIMainPage::PlayMultiplayerFreeKicks() {
    if (PressButton(Gate::None, "menu_click")) ChooseTier(GameplayTypes::Penaltykick, kFirstFreeKicksTier);
}

void UIMainPage::Signal_OnPlayCareer() {
    if (!PressButton(Gate::None, "menu_click")) return;
    *UITiersPage::ShowMoreExpensiveTier =
        !GameManager::Instance()->FirstSession && VazizoABTests::UseTierSelectionModeDefault;
    ChooseTier(GameplayTypes::TargetRace, kFirstRaceTier);
}

void UIMainPage::PlayMultiplayerShootingRace() {
    if (menus::IsOnline())
        Signal_OnPlayCareer();
    else
        PlayPracticeClick();
}

void UIMainPage::ChooseTier(GameplayTypes type, int tierId) {
    GameManager* game = GameManager::Instance();
    game->SetGameplayTypeForOffgame(type);
    UIRoot::SetInputsEnabled(false);
    if (auto tier = ConfigurationManager::Instance()->tiersData.Get(tierId)) {
        game->CurrentTierId = tier->id;
        *UIMatchMakingPage::StageToLoad = tier->stageName;
        *UIMatchMakingPage::StageIsExternal = tier->package != StagePackage::Local;
    }
    GoToPageInternal("TiersPage");
}

void UIMainPage::PlayMultiplayer1VS1Click() {
    if (PressButton(Gate::None, "menu_click")) GoToPageInternal("CharacterPage");
}

void UIMainPage::PlayMinigamesClick() {
    PressButton(Gate::None, "menu_click");
}

void UIMainPage::PlayPracticeClick(GameplayTypes) {
    if (!PressButton(Gate::None, "menu_click")) return;
    GameManager* game = GameManager::Instance();
    game->SetGameplayTypeForOffgame(GameplayTypes::Practice);
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnPracticeBegin();
    UIRoot::SetInputsEnabled(false);
    pageToGo_ = kPractice;
    UIFader::FadeToBlack(0, 0);
    game->CurrentTierId = kFirstRaceTier;
    StageGraphicManager::Instance()->LoadStage("Stage_02", true, true, true);
    game->SetIsOffgame(false);
}

void UIMainPage::OnLuckyShot() {
    if (!Press(Gate::None, "menu_click")) return;
    if (LuckyShotManager* lucky = LuckyShotManager::Instance()) lucky->Setup();
}
