// The turn timer, the change from one turn to the next, and extra time.
#include <algorithm>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "core/TimeManager.h"
#include "core/TimeSource.h"
#include "match/bot/PlayerAI.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "physics/ball/BallPhysics.h"
#include "protocol/extra_time.h"
#include "protocol/time_out.h"
#include "protocol/turn_end.h"
#include "protocol/turn_start.h"
#include "screens/match/ingame/LevelManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using engine::Routine;

static constexpr const char* kWaitingForOpponentText = "ingame_waiting_opponent";
static constexpr double kExtraTimeCountdown = 3000;  // milliseconds
static constexpr int kExtraTimeSeconds = 10;

static bool IsFreeKicksAgainstBot() {
    return *GameManager::BotEnabled && net::IsPlaying(GameplayTypes::Penaltykick);
}

static void ShowTimeoutAfresh() {
    net::Display().HideTimeoutNotice();
    net::Display().ShowTimeoutNotice();
}

// ==== The timer

bool ServerConnection::IsTurnTimerActive() const {
    return net::Game().IsGameplayWithTurn() && turnTimerActive;
}

void ServerConnection::StartTurnTimer() {
    if (!net::Game().IsGameplayWithTurn()) return;
    isTimeoutExpired = false;
    turnTimerActive = net::IsAttacking();
    turnTimer = !*GameManager::BotEnabled && net::IsDefending() ? turnTime + turnTimeoutGracePeriod : turnTime;
    fakeTurnTimer = -1;
}

void ServerConnection::ResetTurnTimer() {
    if (!net::Game().IsGameplayWithTurn() || (!multiplayerMatchActive && !IsFreeKicksAgainstBot())) return;
    StartTurnTimer();
    if (secondPassedDelayed > 0) turnTimer -= std::exchange(secondPassedDelayed, -1);
}

void ServerConnection::EndTurnTimer() {
    if (!multiplayerMatchActive || !IsTurnTimerActive()) return;
    turnTimerActive = false;
    turnTimer = fakeTurnTimer = -1;
}

void ServerConnection::UpdateTurnTimer() {
    if (!net::Game().IsGameplayWithTurn()) return;
    StateData& match = net::MatchState();
    UIIngamePage& display = net::Display();
    const float delta = net::MasterClock().DeltaTime();
    const bool defends = net::IsDefending();
    const bool ballMoves =
        defends ? match.otherBallPhysics->physicsEnabled : match.ballPhysics->physicsEnabled || match.swipeStarted;
    auto showBar = [&](float left) { display.UpdateTimeoutBar(turnTime > 0 ? left / turnTime : 0); };

    if (turnEndSent || waitingForResults || ballMoves || display.countdownStarted) {
        if (!defends && ballMoves) {
            display.StopHurryUp();
            display.StopTimeAlert(true);
        }
        // The keeper's bar goes on for a moment, so that it doesn't reveal when the striker has swiped.
        if (!defends || ballMoves || !net::IsPlaying(GameplayTypes::Penaltykick)) return;
        if (fakeTurnTimer < 0) fakeTurnTimer = turnTimer;
        if (fakeTurnTimer <= turnTimer - 0.6f) return display.StopTimeAlert(false);
        fakeTurnTimer = std::max(fakeTurnTimer - delta, 0.0f);
        return showBar(fakeTurnTimer);
    }

    turnTimer -= delta;
    showBar(turnTimer);
    if (turnTimer >= 0) return;
    if (!defends) {
        isTimeoutExpired = true;
        match.playerInputs->DisableInputs();
        EndTurnTimer();
        ShowTimeoutAfresh();
        SendEndTurn(EndTurnReason::Timeout, PlayerRole::Player, false);
    } else if (*GameManager::BotEnabled && !isTimeoutExpired) {
        isTimeoutExpired = true;
        TurnTimeoutReceived(nullptr);
    }
}

void ServerConnection::TurnTimeoutReceived(const vazizo::turn_timeout* /*data*/) {
    turnTimeout_.Stop();
    turnTimeout_ = StartRoutine(TurnTimeout(turnTimer >= 0 && !net::IsDefending() ? turnTimer : 0));
}

Routine ServerConnection::TurnTimeout(float firstWait) {
    co_await engine::Seconds(firstWait);
    while (turnTimer >= 0) co_await engine::EndOfFrame();
    if (!multiplayerMatchActive || net::IsAttacking()) co_return;

    isTimeoutExpired = true;
    StateData& match = net::MatchState();
    if (match.aiEnabled && net::IsPlaying(GameplayTypes::Penaltykick) &&
        net::Match().GetOtherPlayerState() == GameplayManager::OtherState::Think) {
        match.otherPlayerAI->ForceShoot(match);
    } else if (!match.otherBallPhysics->physicsEnabled) {
        ShowTimeoutAfresh();
        SendEndTurn(EndTurnReason::Timeout, PlayerRole::Buddie, false);
    }
}

// ==== Changing turns

void ServerConnection::SendEndTurn(EndTurnReason reason, PlayerRole /*role*/, bool isBot) {
    using Type = vazizo::turn_end::turn_end_type;
    const bool isRace = net::IsPlaying(GameplayTypes::TargetRace);
    Type type = Type::none;
    if (reason == EndTurnReason::Timeout) {
        type = Type::timeout;
        minWaitTime = 1.5f;
    } else if (reason == EndTurnReason::Out) {
        type = Type::no_score;
        minWaitTime = isRace ? 0 : 0.5f;
    } else if (reason == EndTurnReason::Score) {
        type = Type::score;
        minWaitTime = isRace ? 0.65f : 1;
    }

    if (std::exchange(isBot && isRace ? aiTurnEndSent : turnEndSent, true)) return;
    if (net::IsPlaying(GameplayTypes::Tutorial)) return StartTurnReceived(nullptr, 0, false);
    vazizo::req request = net::Request(net::Kind::turn_end);
    request.turn_end_data.Make().type = type;
    request.rtt_data = lastRTT_Raw;
    SendRequest(request, isBot, false);
}

void ServerConnection::StartTurnReceived(const vazizo::turn_start* data, double /*rttOpp*/, bool /*isBot*/) {
    if (state != ClientState::Playing && !net::Game().IsInPracticeGameplay()) return;
    constexpr float kTutorialTurn = 10;
    vazizo::Nested<vazizo::turn_start> turn;
    float wait = minWaitTime;
    turnTime = kTutorialTurn;
    if (data) {
        turn = *data;
        const bool isRace = net::IsPlaying(GameplayTypes::TargetRace);
        if (!isRace) wait = ComputeSyncWaitTime(1);
        turnTime = isRace && !*GameManager::BotEnabled ? 0 : static_cast<float>(data->turn_timeout) / 1000;
    }
    turnStart_ = StartRoutine(StartTurnReceivedDelayed(std::move(turn), wait));
}

static void ShowServersScore(const vazizo::turn_start& turn) {
    UIIngamePage& display = net::Display();
    display.SetPlayerHits(turn.player_points);
    display.SetOpponentHits(turn.opponent_points);
    display.UpdateTexts();
    display.UpdateGKUiFromServer(turn.player_shots_list, turn.opponent_shots_list);
}

Routine ServerConnection::StartTurnReceivedDelayed(vazizo::Nested<vazizo::turn_start> data, float waitTime) {
    ++currentTurn;
    if (data && !multiplayerMatchActive) co_return;
    SkipFade = data && !data->swap_roles;

    while (opponentConnectionState == OpponentConnectionState::Waiting) co_await engine::NextFrame();
    if (SkipFade) {
        co_await engine::Seconds(waitTime);
    } else {
        co_await engine::Seconds(waitTime - FADE_DURATION);
        const UIManager* screens = UIManager::Get();
        SkipFade = screens && screens->FrontPopup();  // the fade would cover the popup
        if (!SkipFade) UIFader::FadeToBlack(FADE_DURATION);
        co_await engine::Seconds(FADE_DURATION);
    }
    if (opponentConnectionState == OpponentConnectionState::Waiting) {
        while (opponentConnectionState == OpponentConnectionState::Waiting) co_await engine::NextFrame();
        co_await engine::NextFrame();
    }

    const bool isRemote = !net::MatchState().aiEnabled;
    const bool isServersMatch = data && !*GameManager::BotEnabled;
    if (isRemote) net::Menus().ShowWaitingMiniPanel(Translate(kWaitingForOpponentText), 20);
    if (isServersMatch) ShowServersScore(*data);
    const bool movesOn = currentTurn % 2 == 0;
    if (data && data->swap_roles)
        net::Game().SwitchRoles(movesOn);
    else
        net::Game().KeepRoles(movesOn);
    if (isServersMatch && data->walls) SetupWalls(net::WallFrom(*data->walls));

    net::Display().OnNextTurn();
    NextTurn(PlayerRole::Buddie);
    if (net::IsPlaying(GameplayTypes::Penaltykick)) OpponentPositionAlternative(net::OrNone(data));
    turnEndSent = false;
    if (isRemote) net::Menus().RemoveWaitingMiniPanel(Translate(kWaitingForOpponentText));
    if (!std::exchange(SkipFade, false)) UIFader::FadeToTransparent(0.5f);
}

void ServerConnection::StopStartTurnReceivedDelayed() {
    turnStart_.Stop();
}

void ServerConnection::NextTurn(PlayerRole /*role*/) {
    ResetTurnTimer();
}

Routine ServerConnection::NextTurnDelayed(PlayerRole role, float waitTime) {
    co_await engine::Seconds(waitTime);
    if (state != ClientState::Playing) co_return;
    const bool isOpponent = role == PlayerRole::Opponent;
    levelManager_->Owner().Broadcast(isOpponent ? "SetupNewShotOpponent" : "SetupNewShotPlayer");
    if (!isOpponent) net::Display().OnSetupNewShot();
}

// ==== The end of regular time in a race, and extra time

bool ServerConnection::CanAiShotForExtraTime() const {
    return !extraTimeWindow && net::MatchClock().RemainingTime() > 0.5f;
}

void ServerConnection::TimeOutReceived(const vazizo::time_out& data) {
    if (!net::IsPlaying(GameplayTypes::TargetRace)) return;
    shotsTimeoutArrivedPlayer = !data.wait_player_shot;
    shotsTimeoutArrivedOpponent = !data.wait_opponent_shot;
    isTimeOut = true;
}

void ServerConnection::ExtraTimeReceived(const vazizo::extra_time& data) {
    if (!multiplayerMatchActive || ignoreNextExtraTimeMessage) return;
    net::Display().ShowExtraTimeNotice();
    BeginExtraTime(data.time_extra / 1000);
}

// `start` is the server's time in milliseconds; 0 if a separate message starts the extra time.
void ServerConnection::AnnounceExtraTime(double start) {
    extraTimeWindow = isInExtraTime = true;
    if (start > 0) {
        net::MatchState().playerInputs->DisableInputs();
        ignoreNextExtraTimeMessage = true;
        net::Display().ShowExtraTimeNotice();
        double countdown = start - kExtraTimeCountdown;
        if (countdown >= PlayerData::currentServerUnixTimestamp()) {
            StartRoutine(GameExtraTimeStartDelayed(countdown));
        } else {
            net::Display().ShowTimeCountdownForExtraTime(countdown);
            TriggerInnerExtraTime(countdown);
        }
    }
    net::Menus().RemoveWaitingMiniPanel(Translate(kWaitingForOpponentText));
}

static Routine WaitForServerTime(double time) {
    while (PlayerData::currentServerUnixTimestamp() < time) co_await engine::Seconds(0.1);
}

Routine ServerConnection::GameExtraTimeStartDelayed(double startTime) {
    co_await WaitForServerTime(startTime);
    net::Display().ShowTimeCountdownForExtraTime(startTime);
    co_await WaitForServerTime(startTime + kExtraTimeCountdown);
    net::Display().HideExtraTimeNotice();
    TriggerInnerExtraTime(startTime);
}

// Extra time ends at the same moment on both sides, however late it begins here.
void ServerConnection::TriggerInnerExtraTime(double beginExtraCountdownMatchTime) {
    if (!multiplayerMatchActive) return;
    BeginExtraTime(kExtraTimeSeconds);
    const double now = PlayerData::currentServerUnixTimestamp();
    const double late = (now - beginExtraCountdownMatchTime - kExtraTimeCountdown) / 1000;
    net::MatchClock().SetTogheterTime(static_cast<float>(kExtraTimeSeconds - late));
    if (*GameManager::BotEnabled)  // the bot began in time, and catches up
        net::MatchState().otherPlayerAI->RestartBot(static_cast<float>(std::clamp<double>(late, 0, kExtraTimeSeconds)));
}

void ServerConnection::BeginExtraTime(int seconds) {
    isTimeOut = shotsTimeoutArrivedPlayer = shotsTimeoutArrivedOpponent = extraTimeWindow = turnEndSent = false;
    net::MatchState().playerInputs->EnableInputs();
    net::MatchClock().ExtendTime(seconds);
    ResetTurnTimer();
}
