// From the queue to the start of a match, and the records of matches that are running.
#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/opponent/LevelPerceptionManager.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "engine/storage/Settings.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventsManager.h"
#include "localbackend/match/FakeServer.h"
#include "match/bot/PlayerAI.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "match/Vazizo.h"
#include "match/wall/WallManager.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "physics/ball/BallBonus.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "physics/targets/TargetsManager.h"
#include "progression/minigames/LuckyShotManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "protocol/bot_match_start.h"
#include "protocol/enter_game_queue_request.h"
#include "protocol/enter_game_queue_result.h"
#include "protocol/game_metadata.h"
#include "protocol/game_started.h"
#include "protocol/game_starting.h"
#include "protocol/m_user_info.h"
#include "protocol/match_request.h"
#include "screens/match/ingame/LevelManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/matchmaking/UIMatchMakingPage.h"
#include "services/ads/ZazivoDuradAri.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using engine::Settings;
using net::Kind;
using vazizo::req;

// ==== The queue

void ServerConnection::StartMultiplayerSession(int roomID) {
    bool backToCareer = *UIMatchMakingPage::BackToCareer;
    net::Pages().GoToPage("MatchMakingPage");
    *UIMatchMakingPage::BackToCareer = backToCareer;
    net::Game().OnChangingToPage("MatchMakingPage", false);

    if (net::IsChallengeActive())
        EnterGameQueueFriendrequest();
    else
        EnterGameQueue(roomID);
    StartMatchingTimeout();
    if (*GameManager::isInCareerMode)
        net::Career().CareerStageWasPlayedWithInfiniteMatchesActive = net::Career().IsInfiniteMatchesActive();
}

void ServerConnection::StartMatchingTimeout() {
    matchingTimeout_.Stop();
    if (waitingForMatchingTimer < 0)
        waitingForMatchingTimer = static_cast<float>(net::Configuration().GetMaxWaitingForMatching());
    matchingTimeout_ = StartRoutine(AbortConnection(waitingForMatchingTimer, false));
    OpponentDisconnect = false;
}

void ServerConnection::EnterGameQueue(int roomID) {
    state = ClientState::Matching;
    *GameManager::BotEnabled = false;

    req request = net::QueueRequest(roomID);
    vazizo::enter_game_queue_request& entry = *request.enter_game_queue_request_data;
    entry.use_cash_conversion = true;
    if (*GameManager::ForceBotEnabled) entry.game_type = vazizo::enter_game_queue_request::game_type_enum::bot;
    entry.disable_bot_logics = *GameManager::NoBotLogicEnabled;
    entry.last_career_stage = net::EventStageId(net::CareerStageId());
    Ask(request);
    waitingForResults = extraTimeWindow = isInExtraTime = false;
}

void ServerConnection::EnterGameQueueFriendrequest() {
    state = ClientState::Matching;
    *GameManager::BotEnabled = false;
    if (*GameManager::isInCareerMode) {
        *GameManager::isInCareerMode = *GameManager::isInSpecialEventMode = false;
        *GameManager::wasInCareerModeBefore = true;
    }
    vazizo::match_request challenge =
        net::OrEmpty(net::Needed(PlayWithFriendsManager::Instance()).CurrentRequestData());
    req request = net::QueueRequest(challenge.tier_id);
    vazizo::enter_game_queue_request& entry = *request.enter_game_queue_request_data;
    entry.opponent_id = challenge.opponent_id.value_or("");
    entry.is_challenge = true;
    entry.last_career_stage = -1;
    SendRequest(request, false, false);
    waitingForResults = extraTimeWindow = isInExtraTime = false;
    StartMatchingTimeout();
}

void ServerConnection::LeaveGameQueue(std::string_view goToPage, bool onlyUI) {
    state = ClientState::Offgame;
    matchingTimeout_.Stop();
    if (!onlyUI) SendLeaveGameQueue();
    net::Pages().PopPopup();
    net::Game().OnChangingToPage(goToPage, false);
    net::Pages().GoToPage(goToPage);
}

void ServerConnection::SendLeaveGameQueue() {
    if (*GameManager::BotEnabled) net::BotServer().StopAllRoutines();
    SendRequest(net::Request(Kind::leave_game_queue), false, *GameManager::BotEnabled);
}

void ServerConnection::SendQuitGameFromMatchMaking() {
    *UIMatchMakingPage::justExitFromMatchMaking = true;
    SendQuitGame();
}

void ServerConnection::EnterGameQueueResultReceived(const vazizo::enter_game_queue_result& result,
                                                    std::string_view /*rttLevel*/) {
    if (TargetsManager* targets = TargetsManager::Get()) targets->freeAllTarget(true);
    matchingTimeout_.Stop();
    if (result.result != vazizo::enter_game_queue_result::result_enum::success)
        net::Game().StartRoutine(OnExitGameQueue(engine::Str("ERROR: ", engine::NameOf(result.result))));
}

engine::Routine ServerConnection::OnExitGameQueue(std::string errorMessage) {
    EndSession();
    net::Menus().ShowFeedbackNegativeMessage(errorMessage);
    co_await engine::Seconds(1);
}

// ==== The opponent is found

void ServerConnection::BotMatchStartResponse(const vazizo::bot_match_start& data) {
    if (state != ClientState::Matching) return;
    FakeServer& botServer = net::BotServer();
    StateData& match = net::MatchState();
    botServer.weather = data.weather_condition;
    botServer.positionType = data.position_pattern;
    problemsWithNetwork = false;
    *GameManager::BotEnabled = true;
    match.otherPlayerAI->UnfreezeBot();
    botMatchId = data.match_id.value_or("");

    OtherUserDataStorage& opponents = net::Opponents();
    std::shared_ptr<TierData> tier = net::Configuration().tiersData.Get(net::Game().CurrentTierId);
    vazizo::m_user_info bot = net::OrEmpty(data.m_user_info_data);
    opponents.SetBotOpponent(bot.user_id.value_or(""), bot.display_name.value_or(""), bot.level, data.type.value_or(""),
                             tier ? tier->levelLock : 0);
    if (auto* levels = LevelPerceptionManager::Get()) levels->RemovePlayer(opponents.GetRealOpponentId());
    match.otherPlayerAI->skillLevel = match.otherGoalkeeperAI->skillLevel =
        opponents.GetCurrentOpponent()->BotAiSkillLevel;
    if (auto* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnBotMatchStart(data.motivation.value_or(""), botMatchId);

    req request = net::QueueRequest(-1);
    request.enter_game_queue_request_data->use_cash_conversion = true;
    botServer.ReceiveMessages(request, true);
    SetPendingMatch(PendingMatch::Bot);
}

// Both sides get the same random numbers from the seed.
static void SeedMatch(const vazizo::game_starting& data) {
    GameplayManager& manager = net::Match();
    StateData& match = manager.GetStateData();
    match.positioningType = static_cast<PositioningType>(
        std::clamp(data.position_pattern, 0, static_cast<int>(PositioningType::MiddleRight)));
    manager.nextGameWeather = data.game_metadata ? data.game_metadata->weather_condition : "";
    manager.opponentAppVersion = 0;
    engine::Parse(data.opponent_client_version, manager.opponentAppVersion);
    if (!data.tricks_list.empty()) net::Display().PrepareFeints(data.tricks_list);

    match.randomSeed = data.random_seed;
    match.universalRandom = engine::Random(data.random_seed);
    match.playerShots->playerId = data.user_id;
    match.otherPlayerShots->playerId = static_cast<int>((int64_t{data.user_id} + 1) % 2);
}

static void MeetRealOpponent(const vazizo::game_starting& data) {
    OtherUserDataStorage& opponents = net::Opponents();
    vazizo::m_user_info shownAs = net::OrEmpty(data.m_user_info_data);
    opponents.SetRealOpponent(data.opponent_id, shownAs.user_id.value_or(""), data.opponent_display_name,
                              shownAs.display_name.value_or(""),
                              data.m_user_info_data ? shownAs.level : data.opponent_level);
    LevelPerceptionManager* levels = LevelPerceptionManager::Get();
    if (!levels) return;
    if (opponents.CurrentOpponentHasFakeAvatar())
        levels->RemovePlayer(opponents.GetRealOpponentId());
    else
        levels->OnMatchWithPlayer(opponents.GetRealOpponentId(), opponents.GetOpponentLevel(),
                                  net::Player().userData.Level());
}

static void TellClockOfOpponent(const vazizo::game_starting& data) {
    const OtherUserDataStorage& opponents = net::Opponents();
    const LevelPerceptionManager* levels = LevelPerceptionManager::Get();
    TurnManager& clock = net::MatchClock();
    clock.opponentName = opponents.GetOpponentDisplayName();
    clock.realOpponentId = opponents.GetRealOpponentId();
    clock.opponentLevel = opponents.GetOpponentLevel();
    clock.visibleOpponentLevel =
        levels ? levels->GetVisiblePlayerLevel(clock.realOpponentId, clock.opponentLevel) : clock.opponentLevel;
    clock.SetOpponentClientVersion(data.opponent_client_version);
}

void ServerConnection::GameStartingReceived(vazizo::game_starting data, bool fakeServer) {
    pooledShot.Clear();
    multiplayerMatchWillStart = true;
    opponentConnectionState = OpponentConnectionState::Connected;
    SeedMatch(data);
    if (*UIMatchMakingPage::justExitFromMatchMaking) return;

    if (PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance()) {
        friends->CheckIfMatchedForChallenge(data.opponent_id);
        friends->OnMatchAcceptedOrDeclined();
    }
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_GENERIC_MATCH_STARTING);

    currentTurn = 0;
    state = ClientState::Playing;
    isTimeOut = shotsTimeoutArrivedPlayer = shotsTimeoutArrivedOpponent = false;
    firstTimeWalls = true;
    if (!data.opponent_display_name.starts_with(guestPrefix))
        data.opponent_display_name = GameUtils::GetSubstringBeforeLastOcurrenceOf(
            data.opponent_display_name, net::Configuration().GetUsernameLimitCharacters());
    if (!fakeServer) MeetRealOpponent(data);
    TellClockOfOpponent(data);

    vazizo::game_metadata metadata = net::OrEmpty(data.game_metadata);
    matchDuration = static_cast<float>(data.match_duration);
    if (net::IsPlaying(GameplayTypes::TargetRace))
        *Vazizo::comboDiminishingMultiplyer = static_cast<float>(metadata.fireball_decrease_multiplier);

    bool isRematch = rematchNegotiationRequested || rematchNegotiationReceived;
    if (isRematch) {
        rematchNegotiationRequested = rematchNegotiationReceived = *UIMatchMakingPage::matchedOpponent = false;
        *UIMatchMakingPage::isRematching = true;
    }
    if (isRematch || !net::IsOnPage("MatchMakingPage")) {
        net::GoToPage("MatchMakingPage");
        if (LevelManager* level = LevelManager::Instance()) level->ResetPositions();
    }
    if (auto* equipment = PlayerCustomizationDataHolder::Get())
        equipment->ReadOpponentDataFromServer(data.opponent_selected_slots, net::OrNone(data.opponent_customization),
                                              net::OrNone(data.opponent_back_writing));
    net::Menus().MatchMakingPage->OnOpponentChoosen(data);
    net::Menus().MatchMakingPage->IsEligibleForLeaderboardWinnings(metadata.eligible_for_leaderboard_winnings);
}

void ServerConnection::GetOpponentInfo(const std::string& oppId, bool avoidFakeServer) {
    GetOpponentInfo(oppId, "", avoidFakeServer);
}

void ServerConnection::GetOpponentInfo(const std::string& oppId, const std::string& oppAlternativeId,
                                       bool avoidFakeServer) {
    req request = net::Request(Kind::user_info_request);
    request.user_info_request_data = oppId;
    request.user_info_additional_data = oppAlternativeId;
    SendRequest(request, false, avoidFakeServer);
}

// ==== The match begins

// Seconds: the slower side's round trip, minus half of our own, which is the time that the message has already taken.
float ServerConnection::ComputeSyncWaitTime(float multiplier) const {
    float slower = std::max(lastRTT_LERP * multiplier, lastOpponentRTT_LERP * multiplier);
    return std::max(minWaitTime, slower * 0.001f) - lastRTT_LERP * 0.5f * 0.001f;
}

void ServerConnection::GameStartedReceived(const vazizo::game_started& data) {
    StateData& match = net::MatchState();
    matchEnded = ignoreNextExtraTimeMessage = false;
    match.ballBonus->ResetParams();
    match.otherBallBonus->ResetParams();
    ServerTimeReceived(data.server_timestamp);

    minWaitTime = 0.5f;
    lastOpponentRTT_LERP = lastOpponentRTT_Raw = static_cast<float>(data.opponent_rtt);
    match.targetsManager->currentTargetWindowTime = static_cast<float>(data.target_window);
    float wait = ComputeSyncWaitTime(1);
    net::Display().SecondsToWait = wait;
    match.StartGameTimer(PlayerData::currentServerUnixTimestamp(), wait);

    turnTime = static_cast<float>(data.turn_timeout) / 1000;
    if (!levelManager_) levelManager_ = LevelManager::Instance();
    StartRoutine(GameStartedReceivedDelayed(data, wait));
    RaiseMatchPromotionEvents(VazizoPromoEventIds::EVENT_GENERIC_MATCH_STARTED,
                              net::Configuration().tiersData.Get(net::Game().CurrentTierId).get());
}

engine::Routine ServerConnection::GameStartedReceivedDelayed(vazizo::game_started data, float waitTime) {
    co_await engine::Seconds(waitTime);
    net::Display().ShowTimeCountdown();
    bool playerStarts = data.starting_player_id != net::Opponents().GetOpponentIdForServer();
    matchingTimeout_.Stop();
    multiplayerMatchWillStart = false;
    multiplayerMatchActive = true;
    net::Pages().PopPopup();
    turnEndSent = aiTurnEndSent = false;
    net::MatchClock().SetMatchDuration(matchDuration + static_cast<float>(data.countdown));

    net::Game().StartMultiplayerGameplayConfirm(net::Game().CurrentGameplay(), playerStarts);
    if (ZazivoDuradAri* videos = ZazivoDuradAri::Instance()) videos->OnNewGameStarted();
    StartTurnTimer();
    if (data.walls && net::IsPlaying(GameplayTypes::Penaltykick) && !*GameManager::BotEnabled)
        SetupWalls(net::WallFrom(*data.walls));
}

void ServerConnection::OnCountdownFinish() {
    if (!pooledShot || !net::IsDefending()) return;
    vazizo::Nested<vazizo::shot_taken> shot = std::move(pooledShot);  // this is called again before extra time
    OpponentShot(*shot, pooledShotRtt);
    secondPassedDelayed = -1;
}

void ServerConnection::SetupWalls(const WallData& walls) {
    wallData = walls;
    SetupWalls();
}

void ServerConnection::SetupWalls() {
    StateData& match = net::MatchState();
    if (wallData.position != WallPosition::Count) {
        if (match.playerShots->shotStartPosition) match.wallManager->ShowServerWall(wallData);
    } else if (net::IsPlaying(GameplayTypes::TargetRace) ||
               (net::IsPlaying(GameplayTypes::Penaltykick) && !wallData.configuration.empty())) {
        match.wallManager->HideWall();
    }
}

// ==== Records of running matches: numbers joined by commas, and a bot match's id after them

static const char* RecordKey(PendingMatch matchType) {
    return matchType == PendingMatch::Bot ? "bt_mt_dt_id" : "mg_dt_id";
}

// Writes to the disk at once, because the record is needed if the app is killed. An empty record is deleted.
static void WriteRecord(PendingMatch matchType, const std::string& record) {
    Settings& settings = Settings::Shared();
    if (record.empty())
        settings.Delete(RecordKey(matchType));
    else
        settings.SetText(RecordKey(matchType), record);
    settings.Save();
    settings.Flush();
}

// Reads numbers from the front of the record, and removes them.
template <class... Numbers>
static bool TakeNumbers(std::string_view& record, Numbers&... numbers) {
    auto take = [&](int& number) {
        std::string_view field = record.substr(0, record.find(','));
        record.remove_prefix(std::min(field.size() + 1, record.size()));
        return engine::Parse(field, number);
    };
    return (take(numbers) && ...);
}

// The stage may belong to a cup; ids of cup stages and career stages are unrelated.
static int EntryFee(int tierId, int stageId) {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    if (const auto cup = events ? events->GetActiveEvent() : nullptr;
        cup && cup->isPlaying && cup->currentProgress.currentStageId == stageId &&
        std::ranges::count(cup->allowedTierIds, tierId) > 0)
        return cup->customFee;
    if (auto stage = stageId >= 0 ? net::Career().GetStageData(stageId) : nullptr) return stage->entryFee();
    std::shared_ptr<TierData> tier = net::Configuration().tiersData.Get(tierId);
    return tier ? tier->entryFee : 0;
}

void ServerConnection::SetPendingMatch(PendingMatch matchType) {
    if (matchType == PendingMatch::Bot) {
        const MatchScore& score = net::MatchState().score;
        WriteRecord(matchType, engine::Str(score.hitShot, ",", score.hitShotOpp, ",", score.hitShotForBest, ",",
                                           score.hitShotOppForBest, ",", net::Game().CurrentTierId, ",",
                                           net::EventStageId(net::CareerStageId()), ",", botMatchId));
    } else if (const auto& stage = net::Game().CurrentCareerStageData; stage && !LuckyShotManager::Running()) {
        WriteRecord(matchType, engine::Str(net::Match().lastMinigameResult, ",", stage->ID));
    }
}

bool ServerConnection::IsMatchPending(PendingMatch matchType) {
    return !Settings::Shared().GetText(RecordKey(matchType)).empty();
}

void ServerConnection::RemovePendingMatch(PendingMatch matchType) {
    // The local backend learns of the match's end even without a network; a record left here would report it twice.
    const bool wasHeard = *UseOfflineBackend || (net::HasInternet() && !problemsWithNetwork);
    if (sessionStateArrived && wasHeard) WriteRecord(matchType, "");
}

void ServerConnection::CheckForPendingMatch(PendingMatch matchType) {
    const std::string stored = Settings::Shared().GetText(RecordKey(matchType));
    if (stored.empty()) return RemovePendingMatch(matchType);

    std::string_view record = stored;
    int stage = -1;
    if (matchType == PendingMatch::Minigame) {
        if (!sessionStateArrived) return;  // stays for the next session
        // A defeat sent twice costs two lives, so its record is deleted first. The record of a win stays until it is
        // sent.
        int medals = 0;
        const bool isWhole = TakeNumbers(record, medals, stage);
        if (medals < 1) WriteRecord(matchType, "");
        if (isWhole) SendCareerSPEnded(medals, stage);
        return RemovePendingMatch(matchType);
    }
    WriteRecord(matchType, "");
    int points = 0, opponentPoints = 0, best = 0, opponentBest = 0, tier = 0;
    if (!TakeNumbers(record, points, opponentPoints, best, opponentBest, tier, stage)) return;
    if (net::CareerStageId() >= 0) net::Game().CurrentCareerStageData->starsWon = 0;
    botMatchId = record;
    SendBotMatchEnded(0, points, opponentPoints, best, opponentBest, true, tier, stage);
    GetUserInfo();
    // The local backend took the fee when the match began, so the balance is already without it.
    if (!*UseOfflineBackend) net::Player().SpendSoftCurrency(EntryFee(tier, stage));
}
