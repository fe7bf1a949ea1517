// Login: stored credentials, the request for a session, and the guest's upgrade.
#include "analytics/VazizoAdjust.h"
#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "app/StoredCredentials.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "engine/device/DeviceProfile.h"
#include "engine/storage/Settings.h"
#include "net/LocaleInfoUtil.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "protocol/login_context.h"
#include "protocol/upgrade_guest.h"
#include "protocol/upgrade_guest_result.h"
#include "screens/menu/connection/UINetworkError.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/UIRoot.h"

using engine::Settings;
using net::Kind;
using net::Realm;
using vazizo::req;

static void StoreRealm(Realm realm) {
    Settings::Shared().SetText(ServerConnection::realmID, engine::NameOf(realm));
}

static vazizo::login_context LoginContext() {
    using Context = vazizo::login_context;
    std::string notification = PluginsUtils::GetOnStartFromNotificationType();
    bool isLocal = notification == "reminders" || notification == "special_offers";
    bool isPush = notification == "friends_updates" || notification == "gifts_rewards";
    Context context;
    context.entry = Context::type_entry::standard;
    if (isLocal || isPush) {
        context.entry = Context::type_entry::notification;
        context.type = isLocal ? Context::notification_type::local : Context::notification_type::push;
        context.entry_point = PluginsUtils::GetOnStartFromNotificationMessageId();
    }
    return context;
}

Realm ServerConnection::GetStoredRealmEnum(bool repairInvalidPref) {
    std::string stored = Settings::Shared().GetText(realmID);
    for (const auto& [name, realm] : engine::EnumNames<Realm>::names)
        if (stored == name || stored == engine::ToText(realm)) return realm;
    if (repairInvalidPref && !stored.empty()) {
        StoreRealm(Realm::guest);
        Settings::Shared().Save();
    }
    return Realm::guest;
}

ConnectionSituation ServerConnection::CheckLastLoginCredentials() const {
    if (!*UseOfflineBackend) {
        if (Settings::Shared().GetText(realmID).empty()) return ConnectionSituation::None;
        Realm realm = GetStoredRealmEnum(true);
        if (realm == Realm::facebook) return ConnectionSituation::Facebook;
        if (realm != Realm::guest) return ConnectionSituation::None;
    }
    return StoredCredentials::Get(tokenGuestID).empty() ? ConnectionSituation::None : ConnectionSituation::Guest;
}

void ServerConnection::LoginWithCredentials(Realm realm, bool tryUpdateGuest) {
    if (!net::HasInternet()) {
        isLoggingIn = false;
        net::Menus().RemoveWaitConnectionPanel();
        return net::ShowConnectionError(UINetworkError::NO_NETWORK);
    }
    if (GameAudioManager* audio = GameAudioManager::Instance()) audio->PlayOffgameMusic();

    const bool upgradesGuest =
        realm == Realm::facebook && tryUpdateGuest && HasClient() && GetStoredRealmEnum(true) == Realm::guest;
    StoreRealm(upgradesGuest ? Realm::guest : realm);  // the player stays a guest until the server has answered
    isLoggingIn = canLoginToServer = true;
    isUpgradingToFB = isLoggingOut = false;

    PlayerData::LoginData login;
    login.realm = realm;
    ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    if (realm == Realm::facebook) {
        std::string token = network ? network->Token() : "";
        if (LoginManager* logins = LoginManager::Instance()) logins->isLoggingingFacebook = false;
        if (upgradesGuest) {
            canLoginToServer = false;
            isUpgradingToFB = true;
            return SendUpgradeGuestRequest(token);
        }
        *PlayerData::hasToResetLocalProduct = true;
        login.push_notification_token = PluginsUtils::GetRemoteNotificationToken();
        login.authentication_token = token;
        login.alternate_token = StoredCredentials::Get(alternateTokenID);
    } else if (realm == Realm::guest) {
        login.push_notification_token = PluginsUtils::GetRemoteNotificationToken();
        login.authentication_token = StoredCredentials::Get(tokenGuestID);
        if (network && network->IsLoggedIn() && !isUpdatingGuest) network->LogOut();
    }
    net::Player().loginData = std::move(login);

    if (!HasClient() || !threadLooping_) return LoginToServer();
    StopReadLoop();  // OnThreadEnded then starts the new login
    exceptionCatched = false;
}

void ServerConnection::CreateSession() {
    if (!IsConnected() || state == ClientState::Logging) return;
    state = ClientState::Logging;
    playerDataHasBeenReceived_ = false;

    const PlayerData::LoginData& login = net::Player().loginData;
    const engine::DeviceProfile& device = engine::DeviceProfile::Current();
    vazizo::create_session session;
    session.realm = login.realm;
    session.client_version = *CLIENT_VERSION;
    session.authentication_token = login.authentication_token;
    session.username = login.username;
    session.password = login.password;
    session.push_notification_token = login.push_notification_token;
    session.alternate_token = login.alternate_token;
    session.device_platform = PLATFORM_ANDROID;
    session.device_name = "Android+" + device.model + "+" + device.system;
    session.openuid = session.iad = PluginsUtils::GetUserId();
    session.locale = LocaleInfoUtil::GetLocaleInfo();
    session.context = LoginContext();
    Ask(net::Request(Kind::create_session, &req::create_session_data, std::move(session)));

    if (!*disableServerConnectionTimeout) StartSessionStateCheck();
}

// ==== The watchdog

void ServerConnection::StartSessionStateCheck() {
    int waitTime = net::Configuration().GetGeneralParameter("waitTimeSessionState", -1);
    if (waitTime <= 0) return;
    sessionStateHasBeenReceived_ = false;
    sessionStateCheck_.Stop();  // an earlier check would end this login too soon
    sessionStateCheck_ = StartRoutine(SessionStateCheck(waitTime));
}

engine::Routine ServerConnection::SessionStateCheck(int waitTime) {
    co_await engine::Seconds(waitTime);
    if (sessionStateHasBeenReceived_ && playerDataHasBeenReceived_) co_return;
    isUpdatingGuest = *retryUpgrade = false;  // the player stays a guest
    AbortConnectionForTimeout();
}

void ServerConnection::StopSessionStateCheck() {
    sessionStateHasBeenReceived_ = true;
    if (playerDataHasBeenReceived_) sessionStateCheck_.Stop();
}

void ServerConnection::StopPlayerStateCheck() {
    playerDataHasBeenReceived_ = true;
    if (sessionStateHasBeenReceived_) sessionStateCheck_.Stop();
}

void ServerConnection::ForceStopStateChecks() {
    sessionStateHasBeenReceived_ = playerDataHasBeenReceived_ = false;
    sessionStateCheck_.Stop();
}

// ==== The guest's account

void ServerConnection::SendUpgradeGuestRequest(const std::string& fb_token) {
    retryFbToken_ = fb_token;
    if ((IsConnected() || !net::HasInternet()) && !*readExceptionOccurred) {
        isUpdatingGuest = true;
        req request = net::Request(Kind::upgrade_guest_request);
        request.upgrade_guest_request_data.Make().facebook_token = retryFbToken_;
        Ask(request);
        if (!*disableServerConnectionTimeout) StartSessionStateCheck();
        return;
    }
    LoginToServer();
    *retryUpgrade = true;
    StoreRealm(Realm::guest);
}

void ServerConnection::UpgradeGuestResponse(const vazizo::upgrade_guest_result& data) {
    if (!isUpdatingGuest) return;  // too late, or a duplicate
    StopSessionStateCheck();
    if (data.result == vazizo::upgrade_guest_result::result_enum::success) {
        StoredCredentials::Set(tokenGuestID, "");
        *tokenHasChanged = false;
        if (VazizoAdjust* attribution = VazizoAdjust::Instance()) attribution->OnConnectedToFacebook();
    }
    isUpdatingGuest = *retryUpgrade = false;
    LoginWithCredentials(Realm::facebook, false);
}

bool ServerConnection::TryGetGuestNameNumber(std::string_view displayName, int& number) const {
    number = 0;
    if (!engine::SameIgnoringCase(displayName.substr(0, guestPrefix.size()), guestPrefix)) return false;
    displayName.remove_prefix(guestPrefix.size());
    if (displayName.starts_with('_')) displayName.remove_prefix(1);
    return engine::Parse(displayName, number);
}

bool ServerConnection::SendSetDisplayNameRequest(std::string_view displayName) {
    displayName = engine::Trim(displayName);
    if (!IsConnected() || !sessionStateArrived || displayName.empty()) return false;
    req request = net::Request(Kind::search_user_request);
    request.search_user_request_data = displayName;
    Ask(request);
    return true;
}

void ServerConnection::ChangeLocaleRequest() {
    Ask(net::Request(Kind::change_locale_request, &req::change_locale_request_data, LocaleInfoUtil::GetLocaleInfo()));
}
