// Creating, connecting, retrying and closing the connection.
#include "net/ServerConnection.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/sound/GameplaySounds.h"
#include "app/StoredCredentials.h"
#include "config/BuildConfigurationHandling.h"
#include "core/native/PluginsUtils.h"
#include "core/TaskExecutorScript.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "localbackend/OfflineBackendService.h"
#include "match/GameplayManager.h"
#include "net/HttpImageDownloader.h"
#include "net/IConnectionStateListener.h"
#include "net/ServerLink.h"
#include "net/Surroundings.h"
#include "progression/achievements/AchievementsManager.h"
#include "screens/match/ingame/LevelManager.h"
#include "screens/menu/connection/UINetworkError.h"
#include "screens/menu/connection/UIWaitConnectionPanel.h"
#include "ui/UIFader.h"
#include "ui/UIRoot.h"

using engine::Settings;

DESCRIBE(ServerConnection) {
    FIELDS(serverDataList, state, sessionStateArrived, multiplayerMatchActive, currentTurn, isInExtraTime);
    METHODS(RestartGame);
}

DESCRIBE_RECORD(ServerData) {
    FIELDS(category, defaultForSet1, defaultForSet2, defaultForSet3, display_name, url, server_port, local_port);
}

static constexpr const char* kCurrentHostKey = "crnt_hst_id";

static int ReadClientVersion() {
    int version = 0;
    if (!PluginsUtils::IsDevelopmentBuild()) engine::Parse(PluginsUtils::GetVersionCode(), version);
    return version > 1 ? version : ServerConnection::CLIENT_VERSION_ANDROID;
}

// Older versions had one key for the tokens of all realms.
static void MigrateOldToken() {
    if (Settings::Shared().GetText(ServerConnection::realmID).empty()) return;
    std::string token = StoredCredentials::Get("token_id");
    if (token.empty()) return;
    bool isGuest = ServerConnection::GetStoredRealmEnum(false) == net::Realm::guest;
    StoredCredentials::Set(isGuest ? ServerConnection::tokenGuestID : ServerConnection::tokenFBID, token);
    StoredCredentials::Set("token_id", "");
}

ServerConnection::ServerConnection() = default;
ServerConnection::~ServerConnection() = default;

ServerConnection* ServerConnection::Instance() {
    return *engine::instanceOf<ServerConnection>;
}

void ServerConnection::OnCreate() {
    *CLIENT_VERSION = ReadClientVersion();
    MigrateOldToken();
    *engine::instanceOf<ServerConnection> = this;
    engine::World::Keep(Owner());
    AndroidNativePlugins::SetOfflineBackendActive(*UseOfflineBackend);
    if (!serverDataList.empty()) {
        ServerData& local = serverDataList.front();
        local.url = localServer->url;
        local.server_port = localServer->server_port;
        local.local_port = localServer->local_port;
    }
    BuildConfigurationHandling::SetupConfigs();
    Settings::Shared().SetText(kCurrentHostKey, engine::NameOf(ServerCategory::Local));
    currentServerData = serverDataList.empty() ? *localServer : serverDataList.front();
}

void ServerConnection::OnStart() {
    if (AchievementsManager* achievements = AchievementsManager::Instance()) {
        achievements->OnAchievementRewardCollectRequest.Add(this,
                                                            &ServerConnection::OnAchievementLevelRewardCollectRequest);
        achievements->OnAchievementLevelUpRequest.Add(this, &ServerConnection::OnAchievementLevelUpRequest);
    }
    HttpImageDownloader::Initialize();
}

void ServerConnection::OnFrame() {
    if (multiplayerMatchActive) UpdateTurnTimer();
}

void ServerConnection::OnEnd() {
    link_.reset();
}

void ServerConnection::FindReferences() {
    if (!opponent_) opponent_ = engine::World::FindWithTag("Opponent");
    if (!levelManager_) levelManager_ = LevelManager::Instance();
}

// ==== Connecting

bool ServerConnection::HasClient() const {
    return link_ && link_->HasSocket();
}

bool ServerConnection::IsConnected() const {
    return ClientIsConnectedSafe();
}

void ServerConnection::LoginToServer() {
    if (link_) return ForceReconnection();
    exceptionCatched = false;
    StartServer();
}

void ServerConnection::StartServer() {
    state = ClientState::Connecting;
    pingLoop_.Stop();
    FindReferences();
    // A later login from the menus must not start practice behind them, because nobody would end it.
    GameManager* game = GameManager::Instance();
    const bool isLoading = net::IsOnPage("");
    if (game && ((prevUserId_.empty() && isLoading) || !game->IsOffgame())) game->ResetGameplay();
    // These sounds must not be heard behind the loading screen.
    const GameplayManager* match = isLoading ? GameplayManager::Get() : nullptr;
    if (auto* sounds = match ? match->Owner().Get<GameplaySounds>() : nullptr) {
        sounds->StopAmbientSound();
        sounds->StopRandomSounds();
    }
    connectionHasFailed = false;
    if (*UseOfflineBackend)
        StartLocalBackend();
    else if (link_)
        StopReadLoop();  // OnThreadEnded decides what comes next
    else
        StartNetworkThread();
}

void ServerConnection::StartLocalBackend() {
    offlineConnected = connectedToServer = net::HasInternet();
    tryingConnecting = false;
    engine::Ref<ServerConnection> self = this;
    if (offlineConnected) {
        OfflineBackendService::EnsureInstance();
        engine::Log::Info("[OfflineBackend] StartServer — using internal offline backend");
        TaskExecutorScript::ScheduleTask([self] {
            if (self) self->ClientConnectedCallback();
        });
        return;
    }
    TaskExecutorScript::ScheduleTask([self] {
        if (!self) return;
        self->OnConnectionFailed();
        if (UIRoot* menus = UIRoot::Instance()) menus->RemoveWaitConnectionPanel();
        net::ShowConnectionError(UINetworkError::NO_NETWORK);
    });
}

void ServerConnection::StartNetworkThread() {
    threadLooping_ = tryingConnecting = serverReachable = true;
    connectedToServer = *readExceptionOccurred = false;

    ServerLink::Listener listener;
    listener.connectEnded = [this](ServerLink::Outcome outcome) {
        if (outcome == ServerLink::Outcome::Connected) return ClientConnectedCallback();
        tryingConnecting = false;
        serverReachable = outcome != ServerLink::Outcome::Unreachable;
        OnConnectionFailed();
    };
    listener.received = [this](const vazizo::req& reply) { DispatchNetworkResponse(reply); };
    listener.unreadable = [this](const std::string& error) {
        *readExceptionOccurred = true;
        CatchExceptionEvent("2 -> message" + error, "writing stream");
    };
    listener.ended = [this] { OnThreadEnded(); };
    link_ = std::make_unique<ServerLink>(currentServerData.url, currentServerData.server_port, std::move(listener));
}

void ServerConnection::ClientConnectedCallback() {
    if (!IsConnected()) {
        if (TakeRetry()) {
            state = ClientState::Offline;
            return;
        }
        ForceReconnection();
        return net::ShowConnectionError(UINetworkError::SERVER_PROBLEMS);
    }
    playOfflineActive = false;
    CreateSession();
    if (UIWaitConnectionPanel* panel = net::WaitPanel()) panel->OnConnectionToServerDone();
}

void ServerConnection::OnConnectionFailed() {
    if (state != ClientState::Connecting) return;
    connectionHasFailed = playOfflineActive = true;
    state = ClientState::Offline;
}

bool ServerConnection::TakeRetry() {
    if (retryReconnections <= 0) return false;
    --retryReconnections;
    StartRoutine(RetryConnection(retryTimer));
    return true;
}

engine::Routine ServerConnection::RetryConnection(float waitFor) {
    isWaitingForReconnection = true;
    co_await engine::Seconds(waitFor);
    isWaitingForReconnection = false;
    if (state != ClientState::Connecting && !ClientIsConnectedSafe()) net::LogInAgain("Retry after failing");
}

// ==== Closing

// The thread may be waiting for a silent server. Closing the socket wakes it.
void ServerConnection::StopReadLoop() {
    threadLooping_ = false;
    if (link_) link_->Close();
}

void ServerConnection::Close(bool /*abortThread*/) {
    if (resumeArrived) StopReadLoop();
}

void ServerConnection::CloseSSLStream() {
    isLoggingOut = true;
    sessionStateArrived = false;  // else a late request would find the connection lost, and log in again
    StopReadLoop();
    TaskExecutorScript::ResetQueue();
}

void ServerConnection::DisconnectFromServer() {
    Close(false);
    tryingConnecting = false;
}

void ServerConnection::ForceReconnection() {
    if (*UseOfflineBackend) return;
    connectedToServer = tryingConnecting = sessionStateArrived = false;
    StopReadLoop();
}

void ServerConnection::OnThreadEnded() {
    bool droppedInPause = HasClient();
    const bool hungUp = std::exchange(threadLooping_, false);  // the other side or the network has ended it
    link_.reset();
    sessionStateCheck_.Stop();  // no reply can arrive any more
    if (!resumeArrived) {
        threadEndWhenInPause = true;
        return;
    }
    // A login is retried on any page. Practice isn't interrupted; a tutorial's lesson restarts with the next session.
    bool isPlaying = !isLoggingIn && (net::IsOnPage("MatchMakingPage") || net::IsOnPage("IngamePage"));
    bool isPractising = isPlaying && net::Game().IsInPracticeGameplay() && !*GameManager::isInCareerMode;
    results_.Stop();
    TellConnectionLost(false);
    if (GameplayManager* match = GameplayManager::Get()) match->OnDisconnected();
    if (isPractising || (net::IsOfflineLogin() && !isUpgradingToFB)) return;

    if (!net::HasInternet()) {
        if (net::IsInHardTutorial()) return;
        net::ShowConnectionError(UINetworkError::NO_NETWORK);
        net::Menus().RemovePanelsOfflineMode();
    } else if (isLoggingOut) {
        isLoggingOut = false;
        DisconnectFromServer();
    } else if (connectionHasFailed || (hungUp && !playerDataHasBeenReceived_)) {
        if (isWaitingForReconnection || TakeRetry()) return;
        if (UIWaitConnectionPanel* panel = net::WaitPanel()) panel->OnConnectionFailed();
    } else if (state != ClientState::Connecting) {
        bool showsError = net::IsOnPage("LoginPage") && net::Menus().networkErrorGo.IsActive();
        if (droppedInPause || (!isPlaying && !showsError)) net::LogInAgain("thread ended");
    }
}

// ==== Restarting

void ServerConnection::RestartServer() {
    DisconnectFromServer();
    link_.reset();
    exceptionCatched = false;
    StartServer();
}

void ServerConnection::RestartInTutorial() {
    UIFader::FadeToTransparent(0, 0);
    DisconnectFromServer();
    link_.reset();
    exceptionCatched = false;
}

void ServerConnection::ChangeHost(ServerCategory category) {
    auto server = std::ranges::find(serverDataList, category, &ServerData::category);
    if (server == serverDataList.end()) return;
    defaultServerCategory = category;
    currentServerData = *server;
    Settings::Shared().Delete(realmID);
    for (const char* token : {tokenFBID, tokenGuestID, alternateTokenID}) StoredCredentials::Set(token, "");
    RestartServer();
    Settings::Shared().SetText(kCurrentHostKey, engine::NameOf(category));
}

void ServerConnection::RestartGame() {
    for (IConnectionStateListener* listener : std::vector(listeners_))
        if (std::ranges::count(listeners_, listener)) listener->OnConnectionAcquired();
    if (UIWaitConnectionPanel* panel = net::WaitPanel()) panel->OnConnectionToServerDone();
    if (UIRoot* menus = UIRoot::Instance()) menus->RemoveWaitingPanel();
    net::GoToPage("MainPage");
}

void ServerConnection::EndSession() {
    LeaveGameQueue("MainPage", false);
}

void ServerConnection::AbortSession() {
    GameResults();
    *UIRoot::AvoidChallenges = false;
}
