#pragma once
// All messages between the game and its server side pass here: to the game server over TLS, to the local backend, or to
// the bot's match server. Builds every request and handles every reply, on the main thread. Each section below has a
// source file of its own; README.md has an overview.
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "app/types.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "match/types.h"
#include "net/ServerData.h"
#include "net/types.h"
#include "net/UrlRequest.h"
#include "protocol/bag_request.h"
#include "protocol/create_session.h"
#include "protocol/user_info_update.h"

class IConnectionStateListener;
class LevelManager;
class ServerLink;
class StateData;
struct AchievementEventArgs;
struct TargetHit;

class ServerConnection : public engine::Component {
public:
    using ClientState = ::ClientState;
    using PendingMatch = ::PendingMatch;
    using EndGameStatus = ::EndGameStatus;
    using EndGameResult = ::EndGameResult;
    using Form = std::vector<std::pair<std::string, std::string>>;  // names and values of a post

    static ServerConnection* Instance();

    ServerConnection();
    ~ServerConnection() override;
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnEnd() override;

    // ==== Gate: where requests go, and how replies find their handlers

    static inline engine::PerRun<bool> UseOfflineBackend{true};

    ClientState state = ClientState::Offline;
    bool sessionStateArrived = false;  // before it, only the login can be sent
    bool exceptionCatched = false;     // the connection was declared lost, and has not been restarted yet
    bool retryConnection = false;      // it was lost in a practice mode: the menus log in again
    std::string motivation;            // why it was lost

    ClientState CurrentState() const { return state; }
    void SetCurrentState(ClientState value) { state = value; }
    bool SessionStateArrived() const { return sessionStateArrived; }

    // During a match against the bot, requests go to the bot's server, which answers inside this call, unless
    // `avoidFakeServer`. `isBot`: sent on behalf of the bot.
    void SendRequest(const vazizo::req& r, bool isBot, bool avoidFakeServer);
    bool CanSendRequest() const { return ClientIsConnectedSafe(); }
    bool ClientIsConnectedSafe() const;
    bool ClientIsConnected() const { return ClientIsConnectedSafe(); }
    static vazizo::envelope AddEnvelope(const vazizo::req& request);  // both throw if the message is invalid
    static vazizo::Nested<vazizo::req> RemoveEnvelope(vazizo::envelope envelope);

    // Handles a reply made inside the game: in a later task, but replies about rewarded videos at once.
    void DispatchLocalResponse(vazizo::req request);

    void Subscribe(IConnectionStateListener* connectionStateListener);
    void Unsubscribe(IConnectionStateListener* connectionStateListener);
    void CatchExceptionEvent(std::string_view reason, std::string_view messageType);  // declares the connection lost

    // ==== Connecting, retrying, closing

    static constexpr int CLIENT_VERSION_IOS = 330;
    static constexpr int CLIENT_VERSION_ANDROID = 40;  // for builds without a version code of their own
    static inline engine::PerRun<int> CLIENT_VERSION{1};

    // The server of the category Local; overrides the scene. Tests set their own before the scene loads.
    static inline engine::PerRun<ServerData> localServer{
        {.url = "127.0.0.1", .server_port = 15555, .local_port = 18080}};
    std::vector<ServerData> serverDataList;  // set by the scene: one for each category, in the order of the enum
    ServerCategory defaultServerCategory = ServerCategory::Local;
    ServerData currentServerData;

    bool keepReconnectionOnShop = false, keepReconnectionOnSpinAndWin = false;  // stays open while reconnecting
    static inline engine::PerRun<bool> readExceptionOccurred;

    bool IsOffline() const { return playOfflineActive; }
    bool IsClientConnected() const { return connectedToServer; }
    bool IsClientConnecting() const { return tryingConnecting; }
    bool ServerReacheable() const { return serverReachable; }
    bool IsConnected() const;

    void StartServer();
    void LoginToServer();
    void RestartServer();
    void RestartInTutorial();
    void DisconnectFromServer();
    void Close(bool abortThread);
    void CloseSSLStream();  // for a log-out: drops replies that were received but not handled yet
    void ForceReconnection();
    void ChangeHost(ServerCategory category);  // clears the stored login
    void RestartGame();                        // opens the main page after a newer configuration was loaded
    void EndSession();
    void AbortSession();
    void FindReferences();

    void ClientConnectedCallback();
    void OnConnectionFailed();
    void OnThreadEnded();
    engine::Routine RetryConnection(float waitFor);

    // ==== Login

    // Names of the stored realm (a setting) and tokens (StoredCredentials).
    static constexpr const char* realmID = "realm_id";
    static constexpr const char* tokenGuestID = "token_guest_id";
    static constexpr const char* tokenFBID = "token_fb_id";
    static constexpr const char* alternateTokenID = "alternate_token_id";
    enum { PLATFORM_IOS, PLATFORM_ANDROID, PLATFORM_WEB, PLATFORM_AMAZON };

    static inline engine::PerRun<bool> disableServerConnectionTimeout;  // no time-out for the session's state
    static inline engine::PerRun<bool> tokenHasChanged{true};
    static inline engine::PerRun<bool> retryUpgrade;  // the guest's upgrade is sent when the next session begins

    std::string guestPrefix = "Guest";  // how the names of new players begin
    bool isLoggingIn = true;
    bool isUpgradingToFB = false, isUpdatingGuest = false;
    engine::Event<const std::vector<vazizo::searched_user_info>&> DisplayNameChangeResponse;

    // The kind of login used last; a guest if the stored value is invalid. `repairInvalidPref` also stores that.
    static vazizo::create_session::realm_enum GetStoredRealmEnum(bool repairInvalidPref);
    ConnectionSituation CheckLastLoginCredentials() const;
    void LoginWithCredentials(vazizo::create_session::realm_enum realm, bool tryUpdateGuest);
    void CreateSession();
    void SendUpgradeGuestRequest(const std::string& fb_token);
    void UpgradeGuestResponse(const vazizo::upgrade_guest_result& data);
    bool TryGetGuestNameNumber(std::string_view displayName, int& number) const;
    bool SendSetDisplayNameRequest(std::string_view displayName);  // false: nothing was sent
    void ChangeLocaleRequest();

    // Ends a login whose session state or player data does not arrive in time.
    void StartSessionStateCheck();
    engine::Routine SessionStateCheck(int waitTime);
    void StopSessionStateCheck();
    void StopPlayerStateCheck();
    void ForceStopStateChecks();

    // ==== Session

    // The main page opens when both have arrived.
    static inline engine::PerRun<bool> initSessionStateArrived, initPlayerDataArrived;

    bool configurationNeedUpdate = false;
    bool pellaroAdsNewFlowEnabled = false;
    std::string currentServerID;
    uint32_t CompetitionId = 0;

    // Countdowns, and the device's time in seconds since the start at which each was received; -1: not received yet.
    vazizo::Nested<vazizo::free_coins_bonus> freeCoinsBonusData;
    double freeCoinsBonusDataReceiveTime = -1, freeSpinDataReceiveTime = -1, competitionDataReceiveTime = -1;
    float freeSpinSecsUntilNext = -1, competitionSecsUntilNext = -1;

    const vazizo::Nested<vazizo::free_coins_bonus>& FreeCoinsBonusData() const { return freeCoinsBonusData; }
    double FreeCoinsBonusDataReceiveTime() const { return freeCoinsBonusDataReceiveTime; }
    double FreeSpinDataReceiveTime() const { return freeSpinDataReceiveTime; }
    float FreeSpinSecsUntilNext() const { return freeSpinSecsUntilNext; }
    double CompetitionDataReceiveTime() const { return competitionDataReceiveTime; }
    float CompetitionSecsUntilNext() const { return competitionSecsUntilNext; }
    bool PellaroAdsNewFlowEnabled() const { return *UseOfflineBackend || pellaroAdsNewFlowEnabled; }

    void SessionStateReceived(const vazizo::session_state& data);
    void OnServerPropsReceived(std::string_view serverProps);
    void SendServerTimeRequest();
    void ServerTimeReceived(uint64_t server_timestamp);
    void ConfigurationChangedReceived(const vazizo::configuration_changed& data);
    void SendBundleStatus(const std::vector<int>& bundlesData);
    void SendUpdateSettings(bool hideOnlineStatus, bool disableOnlineNotifications);
    void DebugMessageReceived(std::string_view /*message*/) {}

    // ==== Interruptions: disconnects, pauses, time-outs

    enum class OpponentConnectionState { Connected, Waiting };

    static inline engine::PerRun<bool> resumeFromPause;  // a long pause has forced a reconnection
    static inline engine::PerRun<bool> connectionTimeoutActive;
    static inline engine::PerRun<float> connectionTimeoutTimer{-1}, connectionTimeout{1};  // seconds

    bool canShowWelcomeBackBonus = true;
    bool isInterstitialActive = false;
    OpponentConnectionState opponentConnectionState = OpponentConnectionState::Connected;

    void ClientDisconnectReceived(const vazizo::disconnect& disconnectData);
    void ReLoginCallback();
    void BannedCallback();

    void OnApplicationPause(bool paused) override;
    void OnApplicationFocus(bool focused) override;
    void OnApplicationQuit() override;
    bool ShouldIgnorePauseResumeReconnect() const;
    static bool IsAdsPlaybackGraceActive();
    void OnPlayerMinimizeGame();
    void SendMinimizeGame(bool pause);
    void MinimizeGameReceived(const vazizo::minimize_game& data);
    void RemoveMinimizePanel();

    // The server's time-out for idle players is switched off while something outside the game is shown.
    void EnableConnectionTimeout();
    void DisableConnectionTimeout();

    static void StartConnectionTimeout();
    static void CheckConnectionTimeout(float dt);
    static void StopConnectionTimeout();
    static void StopConnectionTimeoutCheat() { StopConnectionTimeout(); }
    void AbortConnectionForTimeout();
    engine::Routine AbortConnection(float timeout, bool forceClose);  // gives up waiting for an opponent

    // ==== Matchmaking and the start of a match

    bool multiplayerMatchWillStart = false;  // the opponent is known, the match has not begun
    bool multiplayerMatchActive = false;
    bool OpponentDisconnect = false;
    float matchDuration = 0;                        // milliseconds
    vazizo::Nested<vazizo::shot_taken> pooledShot;  // opponent's shot that arrived before the match began here
    double pooledShotRtt = 0;

    void StartMultiplayerSession(int roomID);
    void EnterGameQueue(int roomID);
    void EnterGameQueueFriendrequest();
    void LeaveGameQueue(std::string_view goToPage, bool onlyUI);
    void SendLeaveGameQueue();
    void SendQuitGameFromMatchMaking();
    engine::Routine OnExitGameQueue(std::string errorMessage);
    void EnterGameQueueResultReceived(const vazizo::enter_game_queue_result& result, std::string_view rttLevel = {});
    void BotMatchStartResponse(const vazizo::bot_match_start& data);
    void GameStartingReceived(vazizo::game_starting data, bool fakeServer);
    void GameStartedReceived(const vazizo::game_started& data);
    engine::Routine GameStartedReceivedDelayed(vazizo::game_started data, float waitTime);
    float ComputeSyncWaitTime(float multiplier) const;  // seconds until both sides are ready
    void OnCountdownFinish();
    void SetupWalls();
    void SetupWalls(const WallData& walls);
    void GetOpponentInfo(const std::string& oppId, bool avoidFakeServer);
    void GetOpponentInfo(const std::string& oppId, const std::string& oppAlternativeId, bool avoidFakeServer);
    void SetMultiplayerMatchPlaying(bool value) { multiplayerMatchActive = value; }
    bool IsMultiplayerMatchPlaying() const { return multiplayerMatchActive; }
    void SendEquippedItems() {}  // equipment goes out with SendAllSlotsData

    void SetPendingMatch(PendingMatch matchType);
    static bool IsMatchPending(PendingMatch matchType);  // has begun, and its end has not been reported yet
    void RemovePendingMatch(PendingMatch matchType);
    void CheckForPendingMatch(PendingMatch matchType);  // reports it with the score that was stored

    // ==== Messages within a match

    std::string updatedStatData = "none", rndNumbReceived;  // our answer to the server's last random text; that text

    void UpdateStatData(const std::string& text);
    void SendStartShotAnimation();
    void SendShotTaken(const ShotData& data, float time, float inputLag, float timeMultiplier, int animId);
    void SendShotOutcome(bool inBasket, bool isFlawless, bool backboardBonusTaken, bool magicBallBonusTaken,
                         bool isBot);
    void SendShotOutcome(bool inBasket, bool isFlawless, bool backboardBonusTaken, bool magicBallBonusTaken,
                         const TargetHit& hitData, bool isBot);
    void SendGoalkeeperOutcome(bool ballSaved, const engine::Vector3& target, float time, int animationId, int hitboxId,
                               engine::Vector2 deltaMovement, float speed, bool mirrored, bool isBot,
                               StateData& stateData);
    void SendClientState(const std::vector<vazizo::target>& data);

    void OpponentShot(const vazizo::shot_taken& data, double rttOpp = 0);
    void OpponentPlunge(const vazizo::goalkeeper_outcome& data);
    void OpponentShotOutcome(const vazizo::shot_outcome& outcome, double rttOpp);
    void OpponentPositionAlternative(const vazizo::turn_start* data);
    void LuckyBallEventReceived(bool isForPlayer);
    void UpdateStateReceived(const vazizo::update_state& data);
    void UpdateClientStateReceived(const vazizo::update_client_state& data);

    void RefereeRequestReceived(const vazizo::referee_request& data);
    void RefereeRequestGoalkeeperReceived(const vazizo::referee_request_goalkeeper& data);
    void SendRefereeResponse(const engine::Vector3& result);
    void SendRefereeGolkeeperResponse(int result);

    void SendChat(int eChat, int eCategory);
    void OnChatReceived(const vazizo::chat_message_notification& kChat, bool fromBot);
    void OnBotChat(const vazizo::chat_message_notification& kChat) { OnChatReceived(kChat, true); }
    void CheckChatMsgOutsideReward();

    void StartBotBlockedCheck();
    void StopBotBlockedCheck();

    static vazizo::vector GetPBVector(float x, float y, float z = 0);  // NaN becomes 0
    static vazizo::vector ConvertVectorForPB(float x, float y, float z);
    static double ConvertFloatToDouble(float value);
    static double FloatToDoublePBClamped(double value, double defaultValue);  // finite, not below 0; NaN: the default

    // ==== Turns and extra time; seconds

    static constexpr float FADE_DURATION = 0.2f;

    int currentTurn = 0;
    bool isTimeoutExpired = false;
    bool turnEndSent = false, aiTurnEndSent = false;
    bool isTimeOut = false;  // the regular time of a shooting race is over
    bool shotsTimeoutArrivedPlayer = false, shotsTimeoutArrivedOpponent = false;  // no last shot is awaited
    bool isInExtraTime = false;
    bool extraTimeWindow = false;  // extra time is announced, but has not begun

    bool TurnEnded() const { return turnEndSent; }
    void SetTurnEnded(bool value) { turnEndSent = value; }
    bool AITurnEnded() const { return aiTurnEndSent; }
    void SetAITurnEnded(bool value) { aiTurnEndSent = value; }
    bool IsExtraTime() const { return isInExtraTime; }
    bool CanAiShotForExtraTime() const;
    bool IsTurnTimerActive() const;

    void UpdateTurnTimer();
    void StartTurnTimer();
    void ResetTurnTimer();
    void EndTurnTimer();
    void TurnTimeoutReceived(const vazizo::turn_timeout* data);
    void SendEndTurn(EndTurnReason reason, PlayerRole role, bool isBot);
    void SendEndTurn(EndTurnReason reason, bool isBot) { SendEndTurn(reason, PlayerRole::Player, isBot); }
    void StartTurnReceived(const vazizo::turn_start* data, double rttOpp, bool isBot);  // nullptr in the tutorial
    engine::Routine StartTurnReceivedDelayed(vazizo::Nested<vazizo::turn_start> data, float waitTime);
    void StopStartTurnReceivedDelayed();
    void NextTurn(PlayerRole role);
    engine::Routine NextTurnDelayed(PlayerRole role, float waitTime);

    void TimeOutReceived(const vazizo::time_out& data);
    void ExtraTimeReceived(const vazizo::extra_time& data);
    // Both take the server's time, in milliseconds, at which the countdown to extra time begins.
    engine::Routine GameExtraTimeStartDelayed(double startTime);
    void TriggerInnerExtraTime(double beginExtraCountdownMatchTime);

    // ==== The end of a match, and rematches

    EndGameResult CurrentEndGameStatus;
    bool matchEnded = false;  // the final outcome has arrived
    bool waitingForResults = false;

    bool IsMatchEnded() const { return matchEnded; }
    bool IsTimeExpired() const { return waitingForResults; }

    void EndGame();  // quits; stops all routines of the connection
    void SendEndGame();
    void GameEndedReceived(const vazizo::game_ended& data);
    // `playerWin` is 0 or 1, in the career the stars. A tier below 0: the current one. A stage below 0: none.
    void SendBotMatchEnded(int playerWin, int playerPoints, int opponentPoints, int playerPointsForBest,
                           int opponentPointsForBest, bool quitRequested, int lastTierId, int careerStage);
    void BotMatchRewardResponse(const vazizo::bot_match_reward& data);
    void SendCareerSPEnded(int playerWin, int careerStage);
    void GameResults();
    engine::Routine GameResultsDelayed();
    void TriggerMatchEnded();
    void SendEndMatchAchievementEvent();
    void PostRewardActions();
    void StopRewardCutScene();
    void OpponentLeaveReceived();

    void SendRematchRequest();
    void DeclineRematchRequest();
    void MatchRequestReceived(const vazizo::match_request& data);
    void RematchDeclinedReceived(const vazizo::match_request_declined& data);

    // ==== Round trips; milliseconds, the last one and a smoothed one

    static constexpr float frequencyRTTTime = 1;  // seconds between pings

    float lastRTT_Raw = 0, lastRTT_LERP = 0;
    float lastOpponentRTT_Raw = -1, lastOpponentRTT_LERP = -1;
    int pingId_RTT = 0;  // of the next ping
    bool problemsWithNetwork = false;

    void SendPingToServer();
    void UpdateRTT(const vazizo::pang& pangData);
    engine::Routine ComputeRTTLoop();
    float GetRawRTT() const { return lastRTT_Raw; }
    float GetRawRTTOpponent() const { return lastOpponentRTT_Raw; }
    float GetRTT() const { return lastRTT_LERP; }
    float GetRTTOpponent() const { return lastOpponentRTT_LERP; }
    // For both sides together; 0 outside a match.
    float GetConnectionRTT_RAW() const;
    float GetConnectionRTTEstimation() const;
    float GetConnectionRTTEstimationMS() const;  // this and the next two in seconds
    float GetConnectionRTTTotalSumMS() const;
    float GetConnectionRTTTotalSumMSLerp() const;

    // ==== Requests of the menus

    void GetUserInfo();  // asks for the player's own statistics
    void SendTutorialShown(int index, const std::vector<int>& completedStates);
    void SendAllSlotsData(const std::string& selectedSlots,
                          const std::vector<vazizo::equipment_update>& equipmentUpdates);
    void SendUpdateCounter(int CounterId, int Value);
    void SendClientTriggerRequest(int triggerId, int uid, bool isFresh);
    void GetLeaderboardRequest();

    void PurchaseProduct(const std::string& productId, int quantity, bool isDeal);
    void PurchaseOtherProduct(const std::string& productId, const std::string& data);
    void RequestShopCardsRefresh();
    void RequestDailyDealsUpdate();
    void SendFreeCoinsRequest(bool showPopup);
    void CollectDailyBonus();
    void SpinRequest();

    void SendBagRequest(vazizo::bag_request::bag_type type, vazizo::bag_request::page_type pageType);
    void SendPOMBagRequest(const std::string& pomId, const std::vector<int>& ids = {});
    void SendStartTimedBag(int SlotIndex);  // slots count from 1
    void SendOpenWaitingTimedBag(int SlotIndex);
    void SendOpenReadyTimedBag(int SlotIndex);

    void SendCareerStatusRequest();
    void SendCareerRefillRequest();
    void SendCareerInfiniteMatchesRequest();
    void SendCareerFriendsProgressRequest();

    void SpecialEventStatusRequest();
    void SpecialEventEntryRequest();
    void RequestVipPassConsume(const std::string& dHandle);
    void SeasonalLeaderboardRequest();
    void SeasonalLeaderboardTopContributorsRequest(const std::string& countryCode);
    void SpecialEventAwardRequest();

    void SendMinigameRequest();
    void SendMinigameResult(int prizeWonIndex, int setupId, double light, double secondaryId);
    void SendMinigameUpdateRequest();
    void SendLSConsolationRequest();

    void AchievementLevelUpRequest(int achiLevelId);
    void AchievementLevelRewardCollectRequest(int achiLevelId);
    void OnAchievementLevelUpRequest(const AchievementEventArgs& args);
    void OnAchievementLevelRewardCollectRequest(const AchievementEventArgs& args);
    static int ResolveAchievementServerLevelId(const AchievementEventArgs* args);

    // ==== Replies that are only passed on to other managers

    vazizo::Nested<vazizo::friends_activity> FriendsActivityData;  // the last one

    void SearchUserResponseReceived(const std::vector<vazizo::searched_user_info>& users);
    void DailyBonusTriggerEvent();
    void LeaderboardReceived(const vazizo::leaderboard& data);
    void CareerStatusUpdateReceived(const vazizo::career_status_data& data);
    void CareerRewardReceived(const vazizo::career_reward& data);
    void CareerFriendProgressReceived(const vazizo::career_friends_progress& data);
    void FriendOnlineInfoReceived(const vazizo::friend_online& data);
    void FriendsActivityReceived(const vazizo::friends_activity& data);
    void ReceivedStartTimedBagResponse(const vazizo::start_timed_bag_for_slot_response& data);
    void ReceivedShopCardsUpdate(const vazizo::shop_cards& data);
    void ReceivedDailyDealsUpdate(const vazizo::shop_deal_status& data);
    void SeasonalLeaderboardResponse(const vazizo::seasonal_leaderboard_response& data);
    void SeasonalLeaderboardTopContributorsResponse(const vazizo::seasonal_leaderboard_country_result& data);
    void SpecialEventAwardResponse(const vazizo::seasonal_leaderboard_result& data);
    void ReceiveVipPassResponse(const vazizo::cup_event_vip_pass_response& data);
    void OnTriggerResponse(const vazizo::client_trigger_response& data);
    void ReceiveMinigameResponse(const vazizo::minigame_response& data);
    void ReceiveLuckyShotUpdateResponse(const vazizo::lucky_shot& data);
    void ReceiveLSConsolationResponse(const vazizo::lucky_shot_consolation& data);

    // ==== Replies that bring goods

    void SpinResponse(const vazizo::spin_result& data);
    void ReceiveBagResponse(const vazizo::bag_response& data);
    void OnSpecialEventReward(const vazizo::bag_response& data);
    void ReceivedOpenReadyTimedBagResponse(const vazizo::open_timed_bag_for_slot_response& data);
    void ReceivedOpenWaitingTimedBagResponse(const vazizo::open_timed_bag_for_product_response& data);
    void ReceiveFreeCoinsResponse(const vazizo::collect_free_coins_result& data);
    void PurchaseProductResponse(const vazizo::purchase_product_result& data);
    void PurchaseOtherResponse(vazizo::purchase_other_result data);

    // ==== The profile, cup events, achievements

    void UserInfoUpdated(vazizo::user_info_update update);
    void UserInfoReceived(const vazizo::user_info_result& data);
    void OnSpecialEventUpdate(const vazizo::cup_event_status_data* data);  // nullptr if there is no event
    void NewAchievementResponseReceived(const vazizo::new_achievement_response& data);
    void RewardAchievementResponseReceived(const vazizo::achievement_reward_response& data);
    static void SyncAchievementCollectLists(int levelId);
    static void TryShowAchievementUnlockedNotice(int levelId);

    // ==== Rewarded videos

    void SendVideoAdsTokenRequest(const std::string& sid);
    void OnVideoAdsTokenResponse(const vazizo::video_ads_token_response& data);
    void OnVideoAdsFinished(const std::string& token);
    void OnVideoAdsResponse(const vazizo::video_ads_response& data);
    void DeliverVideoAdsResponse(const vazizo::video_ads_response& data) { OnVideoAdsResponse(data); }
    void RequestVideoAdsResetProgressive(std::string_view placement);
    void OnVideoAdsResetProgressiveResponse(const vazizo::video_ads_reset_progressive_response& data);

    // ==== HTTP: pictures, developers' grants and posts. Pictures and grants take turns.

    enum class AvatarUrlSizeTier { Default, Small, Normal, Large };

    std::string currentUrl;  // of the running request, or empty

    static int GetTextureSize(AvatarUrlSizeTier tier);
    std::string GetAvatarUrl(std::string_view playerId, int& textureSize, AvatarUrlSizeTier tier) const;
    static std::string GetDefaultAvatarUrl();
    // One of the two is called later, on the main thread.
    virtual void RequestImage(const std::string& url, int textureSize, UrlRequest::ImageCallback callback,
                              UrlRequest::ImageFailedCallback failedCallback);
    void ResetLastRequest();
    void CheckForOthersRequest();

    // Gives without a purchase: "coins", "cash", "progression", "level", "products", "timed_bag", "timed_bag_cheat".
    void PurchaseProductTest(const std::string& type, bool updatePlayerData);
    void PurchaseProductTest(const std::string& type, int quantity, bool updatePlayerData);
    void PurchaseProductTest(const std::string& type, const std::string& itemId, int quantity, bool updatePlayerData);
    bool TryApplyOfflineDevGrant(const std::string& type, int quantity, const std::string& itemId,
                                 bool updatePlayerData);
    void UpdateUserInfo(vazizo::user_info_update::type_enum updateType, int deltaAmount);
    void AskForTimedBag();
    void AskForTimedBagCheat(int seconds_remaining);

    engine::Routine StartPostRequest(Form postData, std::string itemId, int amount);  // of the running grant
    static engine::Routine StartPostRequest(std::string url, Form postData);
    void GeneratePostRequest(const std::string& requestName, const Form& parameters);
    engine::Routine GeneratePostRequestRoutine(std::string requestName, Form parameters);
    void ShowRewardedVideoTest(const std::string& placement, int slotId);

private:
    // Connecting, retrying, closing
    bool connectedToServer = false;  // a session is up, or the local backend is ready
    bool tryingConnecting = false;
    bool serverReachable = true;
    bool offlineConnected = false;   // the local backend is ready
    bool playOfflineActive = false;  // the first connect failed, or there is no internet
    bool connectionHasFailed = false;
    bool isWaitingForReconnection = false;
    bool isLoggingOut = false;
    static constexpr int kRetries = 4;
    int retryReconnections = kRetries;  // left; reset when the player's data has arrived
    float retryTimer = 0.5f;            // seconds before each retry

    // Login
    bool canLoginToServer = true;  // false while a guest's account is upgraded instead

    // Session
    bool DownloadConfigFilesActive = true;
    bool waitingLoginCountryCode = false;  // the player's country is still to be reported to the promotions

    // Interruptions
    bool resumeArrived = true;  // false while the app is paused
    bool threadEndWhenInPause = false;

    // Matchmaking and the start of a match
    bool firstTimeWalls = true;
    float waitingForMatchingTimer = -1;  // seconds; -1 until it is read from the configuration
    float minWaitTime = 0.5f;            // seconds before the next turn, at least
    std::string botMatchId;
    WallData wallData;  // the last one from the server

    // Messages within a match
    std::string refereeShotOwner;
    bool botShotTheBall = false;

    // Turns and extra time
    float turnTime = 0;                // of a whole turn
    float turnTimer = -1;              // left of this one; -1: off
    float fakeTurnTimer = -1;          // what the defender's bar shows after the turn has ended
    float secondPassedDelayed = -1;    // spent in the background between turns; taken off the next turn's time
    float turnTimeoutGracePeriod = 1;  // seconds; a defender waits that much longer for an opponent who isn't a bot
    bool turnTimerActive = false;      // true in the player's own turns to shoot
    bool SkipFade = false;
    bool ignoreNextExtraTimeMessage = false;

    // The end of a match, and rematches
    bool rematchNegotiationRequested = false, rematchNegotiationReceived = false;

    // Round trips
    float lerpRTTFactor = 0.5f;
    int pingResponseNotArrived = 0;  // pings since the last answer
    double lastPingSent = 0;         // by PingClock, in milliseconds

    // HTTP
    std::vector<UrlRequest> urlsQueue;

    // Gate
    void DispatchNetworkResponse(const vazizo::req& reply);
    void Ask(const vazizo::req& request) { SendRequest(request, false, true); }  // to the server, never to the bot
    void TellConnectionLost(bool requested);
    std::vector<IConnectionStateListener*> listeners_;

    // Connecting, retrying, closing
    void StartLocalBackend();
    void StartNetworkThread();
    void StopReadLoop();
    bool TakeRetry();
    bool HasClient() const;
    std::unique_ptr<ServerLink> link_;  // the network thread and its socket
    bool threadLooping_ = true;         // false: received replies are no longer wanted

    // Login and session
    struct Arrival {  // what kind of session has begun
        bool endsLogin = false, isNewUser = false, isFirst = false;
    };
    void EndLogin(const vazizo::session_state& data, const Arrival& arrival);
    void FillProfile(const vazizo::session_state& data, const Arrival& arrival);
    void ApplyBonuses(const vazizo::session_state& data);
    void BeginSession(const vazizo::session_state& data, const Arrival& arrival);
    void OpenMenus(const Arrival& arrival);
    engine::RoutineHandle sessionStateCheck_;
    bool sessionStateHasBeenReceived_ = false, playerDataHasBeenReceived_ = false;
    std::string retryFbToken_;
    std::string prevUserId_;

    // Interruptions
    void SendQuitGame();
    void LeaveMatchAtDisconnect();
    void CatchUpWithPause(float seconds);
    double timeMinimized_ = -1;  // seconds of the device since the start

    // Matches
    void StartMatchingTimeout();
    void SignWithStatData(vazizo::req& request) const;
    void SendOutcome(bool scored, bool isFlawless, const TargetHit* hit, bool isBot);
    void EndMatchWith(const vazizo::shot_outcome& outcome);
    void AnnounceExtraTime(double start);
    void BeginExtraTime(int seconds);
    void CloseMatch();
    engine::Routine TurnTimeout(float firstWait);
    engine::Routine CheckBotBlocked();
    engine::Ref<LevelManager> levelManager_;
    engine::Ref<engine::SceneObject> opponent_, refereeBall_;
    engine::RoutineHandle matchingTimeout_, turnTimeout_, turnStart_, results_, botBlockedCheck_;
    vazizo::Nested<vazizo::chat_message_notification> chatMsgOutsideReward_;
    double chatMsgOutsideRewardTime_ = -1;

    // Round trips
    void RestartPingLoop();
    void SmoothOpponentRTT(double milliseconds);
    void WatchForStall();
    engine::RoutineHandle pingLoop_;

    // HTTP
    std::string ServiceAddress() const;
    void Grant(const UrlRequest& grant);
    void OnImageDownloaded(bool success, const std::string& bytes);
    UrlRequest running_;
};
