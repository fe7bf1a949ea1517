#include "screens/menu/connection/UILoginPage.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "app/StoredCredentials.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "screens/menu/connection/UINetworkError.h"
#include "screens/menu/connection/UIWaitConnectionPanel.h"
#include "screens/menu/main/MenuActions.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

DESCRIBE(UILoginPage, UIMenuPage) {
    FIELDS(tfLoginInvite, LoginFacebookButton, PlayAsGuestButton, PracticeOfflineButton, anim);
    METHODS(OnBtFacebookLoginRelease, OnBtGuestLoginRelease, OnBtOfflineRelease);
}

void UILoginPage::Signal_OnShow() {
    ServerConnection* connection = ServerConnection::Instance();
    UIRoot* root = UIRoot::Instance();
    connection->keepReconnectionOnShop = connection->keepReconnectionOnSpinAndWin = false;
    if (!menus::HasInternet() && *UINetworkError::NetworkErrorType != UINetworkError::NO_NETWORK)
        root->ShowNetworkError(UINetworkError::NO_NETWORK);
    UIBackgroundController::Instance()->ReEnableElementsForFPS();  // the wheel may have hidden it
    GameAudioManager::Instance()->PlayOffgameMusic();
    anim->Play("LoginPageStart", 0, 0);
    anim->SetBool("entering", true);
    connection->isLoggingIn = true;

    const bool offersLogin = !std::exchange(*forceHideAll, false) && !root->networkErrorGo.IsActive();
    Show(tfLoginInvite, offersLogin);
    Show(LoginFacebookButton, offersLogin && !*ServerConnection::UseOfflineBackend);  // that backend has only guests
    Show(PlayAsGuestButton, offersLogin);
    Show(PracticeOfflineButton, false);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnUILoginEnter();
}

void UILoginPage::OnBtFacebookLoginRelease() {
    if (!Press(Gate::None) || !ZireriZadoruzi::Instance()) return;
    LoginManager::Instance()->LoginWithFacebook(ConnectionSituation::Facebook);
    UIRoot::Instance()->ShowWaitConnectionPanel(true);
}

void UILoginPage::OnBtGuestLoginRelease() {
    if (!Press(Gate::None)) return;
    ServerConnection::Instance()->LoginWithCredentials(vazizo::create_session::realm_enum::guest, false);
    *UIWaitConnectionPanel::connectionSituation = ConnectionSituation::Guest;
    UIRoot::Instance()->ShowWaitConnectionPanel(false);
}

void UILoginPage::OnBtOfflineRelease() {
    if (!Press(Gate::None)) return;
    GoToPageInternal("MainPage");
    StartOfflinePractice();
}

void UILoginPage::StartOfflinePractice() {
    ServerConnection::Instance()->retryConnection = false;  // the main page would log in at once
    PlayerData* player = PlayerData::Instance();
    player->loginData = {.realm = vazizo::create_session::realm_enum::guest,
                         .push_notification_token = PluginsUtils::GetRemoteNotificationToken(),
                         .authentication_token = StoredCredentials::Get(ServerConnection::tokenGuestID),
                         .offlineMode = true};
    player->initializeForOffline();
    ConfigurationManager::Instance()->InitializeCharacterCustomizationManager();
    if (auto* equipment = PlayerCustomizationDataHolder::Get()) equipment->ReadPlayerDataFromPrefs(true);
    UIRoot::Instance()->RemovePanelsOfflineMode();
    UIManager::Get()->PopPopup();
    UIRoot::Instance()->ActivateAlphaBG(false);
}

void UILoginPage::OnLeaving(const std::string&) {
    anim->SetBool("entering", false);
}

bool UILoginPage::HasLeft() const {
    return anim->Current().Is("LoginPageStart");
}
