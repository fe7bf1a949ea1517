// Interruptions: disconnects by the server, pauses and the end of the app, and time-outs.
#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/StoredCredentials.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/storage/Settings.h"
#include "match/bot/PlayerAI.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "net/ServerLink.h"
#include "net/Surroundings.h"
#include "protocol/disconnect.h"
#include "protocol/game_timeout_state.h"
#include "protocol/minimize_game.h"
#include "screens/menu/connection/UILoginPage.h"
#include "screens/menu/connection/UINetworkError.h"
#include "screens/menu/connection/UIWaitConnectionPanel.h"
#include "services/ads/ZazivoDuradAri.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/UIFader.h"
#include "ui/UIRoot.h"

using net::Kind;

static constexpr float kPauseLengthForNewSession = 300;  // seconds; a longer pause allows a welcome-back bonus
static constexpr const char* kOpponentAwayText = "feedback_stabilizing_connection";

static void TellMatchOfDisconnect() {
    if (GameplayManager* match = GameplayManager::Get()) match->OnDisconnected();
}

static bool IsVouchedBySocialNetwork() {
    const ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    return net::IsSocialLogin() && network && network->IsInitialized() && network->IsLoggedIn();
}

static void ForgetCredentials() {
    if (net::Player().loginData.realm == net::Realm::guest) {
        StoredCredentials::Set(ServerConnection::tokenGuestID, "");
    } else {
        StoredCredentials::Set(ServerConnection::tokenFBID, "");
        StoredCredentials::Set(ServerConnection::alternateTokenID, "");
    }
    engine::Settings::Shared().Delete(ServerConnection::realmID);
}

// Seconds; after a longer pause the server has given up on the player.
static float LongestPause() {
    return static_cast<float>(net::Configuration().GetMaxPingInactivityTime() + 1);
}

// ==== The server's disconnect

void ServerConnection::ClientDisconnectReceived(const vazizo::disconnect& disconnectData) {
    using Reason = vazizo::disconnect::reason_enum;
    StopSessionStateCheck();
    UIRoot& menus = net::Menus();
    bool isElsewhere = false;
    switch (disconnectData.reason) {
        case Reason::relogin_elsewhere:
        case Reason::login_elsewhere:
            isElsewhere = true;
            LeaveMatchAtDisconnect();
            net::Game().OnConnectionLost(true, false);
            TellMatchOfDisconnect();
            CloseSSLStream();
            *UILoginPage::forceHideAll = true;
            net::GoToPage("LoginPage");
            menus.RemovePanelsOfflineMode();
            menus.ShowFeedbackMessage(Translate("feedback_relogin_title"), Translate("feedback_relogin_descr"), 0.9f,
                                      [self = engine::Ref<ServerConnection>(this)] { self->ReLoginCallback(); });
            break;
        case Reason::incorrect_login:
            if (IsVouchedBySocialNetwork()) {
                CloseSSLStream();  // otherwise OnThreadEnded would start another login
                return net::Needed(LoginManager::Instance()).RenewFacebookLogin();
            }
            if (state == ClientState::Logging) {  // else the message isn't about the stored credentials
                ForceReconnection();              // so that a disconnect by the server isn't a second failure
                if (CheckLastLoginCredentials() == ConnectionSituation::None) {
                    connectionHasFailed = true;  // the server refuses new players too: OnThreadEnded counts the retries
                    return;
                }
                ForgetCredentials();
            }
            net::LogInAgain("incorrect login");
            break;
        case Reason::incompatible_client:
            net::Game().OnConnectionLost(true, false);
            StopAllRoutines();
            CloseSSLStream();
            break;
        case Reason::banned: {
            StopAllRoutines();
            CloseSSLStream();
            menus.RemoveAllPanels();
            isWaitingForReconnection = false;
            const std::string& name = disconnectData.display_name;
            menus.ShowFeedbackMessage(
                Translate("banned_title"),
                Translate("banned_text_new_with_id", name.empty() ? net::Player().userData.user_name : name), 1,
                [self = engine::Ref<ServerConnection>(this)] { self->BannedCallback(); });
            break;
        }
        default:
            LeaveMatchAtDisconnect();
            TellMatchOfDisconnect();
            net::Game().OnConnectionLost(true, false);
            CloseSSLStream();
            net::ShowConnectionError(UINetworkError::NO_NETWORK);
    }

    multiplayerMatchWillStart = multiplayerMatchActive = false;
    state = ClientState::Offline;
    net::Player().OnClientDisconnectReceived();
    results_.Stop();
    TellConnectionLost(isElsewhere);
    TellMatchOfDisconnect();
    if (UIWaitConnectionPanel* panel = net::WaitPanel()) panel->OnClientDisconnectReceived(disconnectData.reason);
}

void ServerConnection::LeaveMatchAtDisconnect() {
    if (state == ClientState::Playing) SendQuitGame();
    results_.Stop();
    matchingTimeout_.Stop();
}

void ServerConnection::SendQuitGame() {
    SendRequest(net::Request(Kind::quit_game), *GameManager::BotEnabled, true);
}

void ServerConnection::ReLoginCallback() {
    net::Menus().RemoveAllPanels();
    net::GoToPage("LoginPage");
}

void ServerConnection::BannedCallback() {
    net::Menus().RemoveWaitConnectionPanel();
    net::GoToPage("LoginPage");
}

// ==== Pause, focus and the end of the app

void ServerConnection::OnApplicationPause(bool paused) {
    resumeArrived = !paused;
    if (link_) link_->SetPaused(paused);
    if (paused) {
        timeMinimized_ = net::DeviceTime();
        OnPlayerMinimizeGame();
        StoredCredentials::SaveAgain();
    } else {
        bool wasPaused = timeMinimized_ >= 0;
        float seconds = wasPaused ? net::DeviceTime() - timeMinimized_ : 0;
        canShowWelcomeBackBonus = !wasPaused || seconds > kPauseLengthForNewSession;
        if (UIFader::IsActive()) UIFader::FadeToTransparent(0, 0);
        if (state == ClientState::Playing) CatchUpWithPause(seconds);
        if (!ShouldIgnorePauseResumeReconnect() && wasPaused && GameManager::Instance() && seconds > LongestPause()) {
            *resumeFromPause = true;
            return ForceReconnection();
        }
        if (std::exchange(threadEndWhenInPause, false)) ForceReconnection();
        if (!*UseOfflineBackend) OnApplicationFocus(true);  // this device doesn't report the focus itself
    }
    if (state == ClientState::Playing && !exceptionCatched) SendMinimizeGame(paused);
}

// The match went on during the pause: moves its clocks forward.
void ServerConnection::CatchUpWithPause(float seconds) {
    float missed = seconds;  // seconds of the match itself
    if (net::IsPlaying(GameplayTypes::Penaltykick)) {
        fakeTurnTimer -= seconds;
        if (turnTimer > 0)
            turnTimer -= seconds;
        else if (multiplayerMatchActive)
            secondPassedDelayed = seconds;
    } else {
        TurnManager& clock = net::MatchClock();
        const float before = clock.TogheterTime(), after = before - seconds;  // both include the countdown
        clock.SetTogheterTime(after);
        missed = std::max(std::min(before, matchDuration / 1000) - std::max(after, 0.0f), 0.0f);
    }
    // After a long pause the game reconnects, which ends the match.
    const bool goesOn = seconds <= LongestPause() || ShouldIgnorePauseResumeReconnect();
    if (*GameManager::BotEnabled && net::Match().IsGameStarted() && goesOn)
        net::MatchState().otherPlayerAI->RestartBot(missed);
}

bool ServerConnection::ShouldIgnorePauseResumeReconnect() const {
    return *UseOfflineBackend || isInterstitialActive || IsAdsPlaybackGraceActive();
}

bool ServerConnection::IsAdsPlaybackGraceActive() {
    const ZazivoDuradAri* videos = ZazivoDuradAri::Instance();
    return videos && videos->adsPauseGraceActive;
}

void ServerConnection::OnApplicationFocus(bool focused) {
    if (focused && *initSessionStateArrived) SendServerTimeRequest();
}

void ServerConnection::OnApplicationQuit() {
    OnPlayerMinimizeGame();
    EnableConnectionTimeout();
    if (state != ClientState::Playing) {
        if (net::IsOnPage("RewardPage")) DeclineRematchRequest();
    } else if (*GameManager::BotEnabled) {
        net::Game().EndGameplay(false);
    } else {
        SendQuitGame();
    }
    CheckForPendingMatch(PendingMatch::Minigame);
    if (HasClient()) Close(false);
    StoredCredentials::SaveAgain();
}

void ServerConnection::OnPlayerMinimizeGame() {
    if (state != ClientState::Matching) return;
    LeaveGameQueue("MainPage", false);
    if (net::IsChallengeActive()) {
        PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
        friends->DeclineInviteFromFriend(nullptr);
        friends->ChallengeActive = false;
        SendLeaveGameQueue();
    }
    SendQuitGame();
    multiplayerMatchActive = false;
}

void ServerConnection::SendMinimizeGame(bool pause) {
    vazizo::req request = net::Request(Kind::minimize_game);
    request.minimize_game_data.Make().pause = pause;
    SendRequest(request, *GameManager::BotEnabled, true);
}

void ServerConnection::MinimizeGameReceived(const vazizo::minimize_game& data) {
    if (state != ClientState::Playing) return;
    opponentConnectionState = data.pause ? OpponentConnectionState::Waiting : OpponentConnectionState::Connected;
    bool isShown = net::Menus().IsWaitingMiniPanelActive();
    if (data.pause && !isShown) net::Menus().ShowWaitingMiniPanel(Translate(kOpponentAwayText), 50);
    if (!data.pause && isShown) RemoveMinimizePanel();
}

void ServerConnection::RemoveMinimizePanel() {
    if (UIRoot* menus = UIRoot::Instance()) menus->RemoveWaitingMiniPanel(Translate(kOpponentAwayText));
}

// ==== Time-outs

static vazizo::req TimeoutRequest(bool isOn) {
    using Timeout = vazizo::game_timeout_state;
    Timeout timeout;
    timeout.timer_state = isOn ? Timeout::time_enum::on : Timeout::time_enum::off;
    timeout.game_state = isOn ? Timeout::game_state_enum::offgame : Timeout::game_state_enum::interstitial;
    return net::Request(Kind::game_timeout_event, &vazizo::req::game_timeout_data, timeout);
}

void ServerConnection::EnableConnectionTimeout() {
    isInterstitialActive = false;
    Ask(TimeoutRequest(true));
}

void ServerConnection::DisableConnectionTimeout() {
    isInterstitialActive = true;
    Ask(TimeoutRequest(false));
}

void ServerConnection::StartConnectionTimeout() {
    *connectionTimeoutActive = true;
    *connectionTimeoutTimer = 0;
}

void ServerConnection::CheckConnectionTimeout(float dt) {
    if (!*connectionTimeoutActive) return;
    *connectionTimeoutTimer += dt;
    if (*connectionTimeoutTimer <= *connectionTimeout) return;
    if (ServerConnection* connection = Instance()) connection->AbortConnectionForTimeout();
    StopConnectionTimeout();
}

void ServerConnection::StopConnectionTimeout() {
    *connectionTimeoutActive = false;
    *connectionTimeoutTimer = -1;
}

void ServerConnection::AbortConnectionForTimeout() {
    ForceReconnection();
    net::ShowConnectionError(UINetworkError::NO_NETWORK);
}

engine::Routine ServerConnection::AbortConnection(float timeout, bool forceClose) {
    co_await engine::Seconds(timeout);
    const char* error = !HasClient()               ? "feedback_connection_null"
                        : !ClientIsConnectedSafe() ? "feedback_connection_unabletoconnect"
                        : forceClose               ? "feedback_connection_forcedclose"
                                                   : nullptr;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) {
        analytics->OnMatchMakingEnd("time_out", "");
        analytics->OnConnectionError("matchmaking_timeout");
    }
    net::Menus().ShowFeedbackNegativeMessage(error ? Translate("feedback_error") + "\n" + Translate(error)
                                                   : Translate("feedback_no_opponents_available"));
    SendQuitGameFromMatchMaking();
    LeaveGameQueue(*GameManager::isInCareerMode ? "Career3DPage" : "MainPage", false);
}
