#include "screens/menu/connection/UIWaitConnectionPanel.h"

#include "app/AssetBundleDownloadsManager.h"
#include "app/GameManager.h"
#include "app/resources/AssetsGPUPreloader.h"
#include "app/StoredCredentials.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "core/text/StringExtensions.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "engine/ui/Text.h"
#include "events/league/WclManager.h"
#include "localbackend/match/FakeServer.h"
#include "net/ServerConnection.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/tutorial/states/ShootingRaceTutorial.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/menu/connection/UINetworkError.h"
#include "services/platform/ZazudoVURO.h"
#include "services/platform/ZororuVuruRu.h"
#include "social/friends/FriendsRemoteNotifications.h"
#include "social/friends/UIPlayWithFriendsPage.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/dialogs/UIWaitingPanel.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/widgets/UIBar.h"

using namespace engine;

DESCRIBE(UIWaitConnectionPanel) {
    FIELDS(tfWaitConnectionTitle, loadingIcon, progressBar);
    METHODS(OnShow, OnHide, OnPlayerDataReceived, OnBeginPacksDownload, OnEndPacksDownload);
}

static bool IsLoggedInAtNetwork() {
    const ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    return network && network->IsLoggedIn();
}

static bool IsInFirstLesson(int step) {
    const TutorialManager* tutorials = TutorialManager::Get();
    return tutorials && tutorials->IsInHardTutorial() && tutorials->GetTutorialStateId() == 0 &&
           tutorials->GetTutorialStep() == step;
}

void UIWaitConnectionPanel::OnShow() {
    if (!std::exchange(pageInitialized_, true)) *connectionSituation = Situation::None;
    *WclManager::MainPageLoaded = false;
    switch (*connectionSituation) {
        case Situation::None:
            tfWaitConnectionTitle->SetText("");
            break;
        case Situation::Guest:
            tfWaitConnectionTitle->SetText(Translate("waiting_connecting"));
            break;
        case Situation::Google:
            tfWaitConnectionTitle->SetText(Translate("waiting_connecting_google"));
            break;
        case Situation::Tessaron:
            break;
        default:
            UIManager::Get()->ClearPopups();
            tfWaitConnectionTitle->SetText(Translate("waiting_connecting_facebook"));
    }
    UIRoot::Instance()->ActivateAlphaBG(false);
    loadingIcon->SetActive(true);
    FakeServer::Instance()->ActivateBot(false);
    UIFader::Instance()->Reset();
    if (LuckyShotManager* luckyShot = LuckyShotManager::Running()) luckyShot->QuitLuckyShot(false, false);
    if (auto* boxes = BoxTakedownChallengeManager::Running()) boxes->EndChallenge();
}

void UIWaitConnectionPanel::OnHide() {
    if (*connectionSituation != Situation::FacebookFromShare) return;
    if (tfWaitConnectionTitle->GetText() == Translate("waiting_connecting_facebook_failed")) return;
    GameManager::GoToPage("MainPage");
    UIRoot::Instance()->RemoveAllPanels();
}

void UIWaitConnectionPanel::OnFrame() {
    UIWaitingPanel::TurnLoadingIcon(loadingIcon);
    behind_.Hide();
}

void UIWaitConnectionPanel::ShowProgress(std::optional<float> fraction) {
    progressBar->Owner().SetActive(fraction.has_value());
    if (fraction) progressBar->SetValue(*fraction, 1);
}

// --- Loading until the first page can open

void UIWaitConnectionPanel::OnConnectionToServerDone() {
    tfWaitConnectionTitle->SetText(Translate("waiting_loading_player_data"));
    if (ZororuVuruRu* rating = ZororuVuruRu::Instance()) rating->OnConnectedToServer();
}

void UIWaitConnectionPanel::OnPlayerDataReceived() {
    ServerConnection* connection = ServerConnection::Instance();
    if (!*ServerConnection::disableServerConnectionTimeout) connection->StopPlayerStateCheck();
    if (*connectionSituation == Situation::FacebookFromShare && !IsLoggedInAtNetwork()) return;
    if (*ServerConnection::retryUpgrade || connection->isUpdatingGuest || closing_.IsRunning()) return;
    closing_ = StartRoutine(TryToGoToMainPage());
}

Routine UIWaitConnectionPanel::TryToGoToMainPage() {
    co_await AwaitContent();
    if (IsInFirstLesson(-1)) co_await LoadTutorial();
    ShowProgress({});
    if (AssetsGPUPreloader* preloader = preloadObjectsDone_ ? nullptr : AssetsGPUPreloader::Get()) {
        const RoutineHandle preloading = preloader->PreloadObjects();
        co_await preloading;
        preloadObjectsDone_ = true;
    }
    if (!Approximately(extraWaitTime_, 0)) co_await Seconds(extraWaitTime_);
    extraWaitTime_ = 0;
    while (!behind_.IsWhole()) co_await EndOfFrame();

    UIRoot::Instance()->RemoveWaitConnectionPanel();
    ServerConnection* connection = ServerConnection::Instance();
    if (connection->keepReconnectionOnShop || connection->keepReconnectionOnSpinAndWin) {
        connection->exceptionCatched = false;
        co_return;
    }
    UIManager::Get()->PopPopup();
    *ServerConnection::initPlayerDataArrived = true;
    if (*ServerConnection::initSessionStateArrived && !IsInFirstLesson(0)) EnterInteractiveMetagame();
}

Routine UIWaitConnectionPanel::AwaitContent() {
    for (; *ConfigurationManager::IsUploadingConfig; co_await EndOfFrame()) ShowProgress({});
    while (ZazudoVURO::Instance() && ZazudoVURO::Instance()->isWaitingForResponse) co_await NextFrame();
    AssetBundleDownloadsManager::ResumeAssetBundles();
    for (bool isThere = false; !isThere;
         isThere = CheckAssetBundleMandatoryState({CustomizationDownloadsManager::Get()}))
        co_await EndOfFrame();
}

bool UIWaitConnectionPanel::CheckAssetBundleMandatoryState(
    const std::vector<const AssetBundleDownloadsManager*>& managers) {
    int busy = 0;
    float done = 0;
    for (const AssetBundleDownloadsManager* manager : managers) {
        if (!manager || manager->HasTimeouted()) continue;
        if (manager->GetState() != AssetBundleDownloadsManager::DownloadManagerState::MandatoryActivity) continue;
        ++busy;
        done += manager->GetMandatoryPercentage();
    }
    if (busy == 0) return true;
    done /= busy;
    tfWaitConnectionTitle->SetText(done > 0 ? Str(Translate("menu_updating"), " ", ToInt(done * 100 + 0.5f), "%") : "");
    ShowProgress(done > 0 ? std::optional(done) : std::nullopt);
    return false;
}

Routine UIWaitConnectionPanel::LoadTutorial() {
    TutorialManager::Get()->Step();
    tfWaitConnectionTitle->SetText(StringExtensions::Capitalize(Translate("menu_loading")) + "...");
    progressBar->Init(0, 1);
    ShowProgress(*ShootingRaceTutorial::loadingPerc);
    for (; *ShootingRaceTutorial::loading; co_await EndOfFrame()) ShowProgress(*ShootingRaceTutorial::loadingPerc);
}

// If the player has started the game from the notification of a friend's gift, opens the inbox.
void UIWaitConnectionPanel::EnterInteractiveMetagame() {
    const bool hasGift = FriendsRemoteNotifications::IsFriendsGiftNotificationAvailable();
    if (hasGift && IsLoggedInAtNetwork() && PluginsUtils::GetOnStartFromNotificationType() == "friends_updates" &&
        !GameManager::IsLearningTimedBags()) {
        GameManager::Instance()->SetupForOffgame(true, false);
        *UIPlayWithFriendsPage::requestedSection = UIPlayWithFriendsPage::Sections::inboxSection;
        GameManager::GoToPage("PlayWithFriendsPage");
    } else {
        GameManager::GoToPage("MainPage");
        *WclManager::MainPageLoaded = true;
    }
    if (hasGift) FriendsRemoteNotifications::InvalidateData();
}

void UIWaitConnectionPanel::OnBeginPacksDownload() {
    if (prevWaitTxt_) return;
    prevWaitTxt_ = tfWaitConnectionTitle->GetText();
    tfWaitConnectionTitle->SetText(Translate("menu_updating") + " ...");
}

void UIWaitConnectionPanel::OnEndPacksDownload() {
    if (prevWaitTxt_) tfWaitConnectionTitle->SetText(*std::exchange(prevWaitTxt_, {}));
}

// --- Failures

void UIWaitConnectionPanel::OnClientDisconnectReceived(vazizo::disconnect::reason_enum reason) {
    using Reason = vazizo::disconnect::reason_enum;
    loadingIcon->SetActive(false);
    if (reason == Reason::incompatible_client) GameManager::ShowUpgradeInvitation(false);
    if (reason == Reason::incompatible_client || reason == Reason::incorrect_login)
        return tfWaitConnectionTitle->SetText("");
    tfWaitConnectionTitle->SetText(Str(Translate("waiting_disconnected_from_server"), "\n", NameOf(reason)));
    if (Owner().IsActive()) StartRoutine(CloseDelayed(2, ""));
}

void UIWaitConnectionPanel::OnFacebookLoginError() {
    tfWaitConnectionTitle->SetText(Translate("waiting_connecting_facebook_failed"));
    if (ServerConnection::GetStoredRealmEnum(false) == vazizo::create_session::realm_enum::facebook) {
        StoredCredentials::Set(ServerConnection::tokenFBID, "");
        Settings::Shared().Delete(ServerConnection::realmID);
    }
    if (Owner().IsActive()) StartRoutine(CloseDelayed(1, comingFromLogin ? "LoginPage" : "MainPage"));
}

void UIWaitConnectionPanel::OnConnectionFailed() {
    UIRoot* root = UIRoot::Instance();
    const GameManager* game = GameManager::Instance();
    const bool isPractising = game->IsInPracticeGameplay() && UIManager::Get()->ActivePageName() == "IngamePage";
    if (root->networkErrorGo.IsActive() || isPractising) return;
    root->ShowNetworkError(UINetworkError::SERVER_PROBLEMS);
    GameManager::GoToPage("LoginPage");
}

Routine UIWaitConnectionPanel::CloseDelayed(float delay, std::string page) {
    co_await Seconds(delay);
    UIRoot::Instance()->RemoveWaitConnectionPanel();
    UIRoot::SetInputsEnabled(true);
    if (page.empty()) co_return;
    GameManager::GoToPage(page);
    if (*connectionSituation == Situation::FacebookFromOptions) UIManager::Get()->PushPopup("OptionsPopup");
}
