// The end of a match, the results page, and rematches.
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/Translate.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/scene/Time.h"
#include "localbackend/match/FakeServer.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "net/ClientTriggersManager.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/achievements/MatchOutcome.h"
#include "progression/tutorial/TutorialManager.h"
#include "protocol/bot_match_end.h"
#include "protocol/bot_match_reward.h"
#include "protocol/career_sp_end.h"
#include "protocol/decline_match_request.h"
#include "protocol/enter_game_queue_request.h"
#include "protocol/game_ended.h"
#include "protocol/match_request.h"
#include "protocol/match_request_declined.h"
#include "protocol/timed_bag_info.h"
#include "protocol/user_timed_bag.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/menu/connection/UIWaitConnectionPanel.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using net::Kind;
using vazizo::req;

std::string EndGameResult::ToString() const {
    return engine::Str(engine::NameOf(status), " playerPoints=", playerPoints, ", opponentPoints=", opponentPoints);
}

// ==== Quitting

void ServerConnection::EndGame() {
    SendEndGame();
    if ((*GameManager::BotEnabled && net::IsPlaying(GameplayTypes::Penaltykick)) ||
        net::IsPlaying(GameplayTypes::Tutorial))
        EndTurnTimer();
    StopAllRoutines();
    isWaitingForReconnection = false;  // StopAllRoutines has also stopped the one that resets this
    RestartPingLoop();
}

void ServerConnection::SendEndGame() {
    if (state == ClientState::Matching ||
        (multiplayerMatchActive && net::MatchClock().turnSwapLogic != TurnManager::TurnSwapLogic::OnlyPlayer)) {
        req quit = net::Request(Kind::quit_game);
        if (*GameManager::BotEnabled) net::BotServer().ReceiveMessages(quit, true);
        Ask(quit);
    }
    multiplayerMatchWillStart = multiplayerMatchActive = false;
}

void ServerConnection::OpponentLeaveReceived() {
    net::Match().OnOpponentLeaveReceived();
}

// ==== Reports of matches that this client has run

static int PotOf(int tierId, int careerStage) {
    if (auto stage = careerStage >= 0 ? net::Career().GetStageData(careerStage) : nullptr) return stage->winPrize();
    std::shared_ptr<TierData> tier = net::Configuration().tiersData.Get(tierId);
    return tier ? tier->GetTierPrizeWithTaxes() : 0;
}

static void AdvanceTutorialAfterMatch(bool won) {
    if (!net::IsInTutorial()) return;
    TutorialManager& tutorial = *TutorialManager::Get();
    if (tutorial.IsInState(TutorialStates::MatchWithBotShootingRace) ||
        tutorial.IsInState(TutorialStates::MatchWithBotFreeKicks)) {
        if (auto* analytics = VazizoAnalyticsEvents::Instance())
            won ? analytics->OnTutorialMatchWin() : analytics->OnTutorialMatchLost();
        tutorial.Step();
    } else if (!tutorial.GetStateDone(TutorialStates::TimedBagsTutorial)) {
        tutorial.GoToState(TutorialStates::BeforeTimedBagsTutorial);
    }
}

void ServerConnection::SendBotMatchEnded(int playerWin, int playerPoints, int opponentPoints, int playerPointsForBest,
                                         int opponentPointsForBest, bool quitRequested, int lastTierId,
                                         int careerStage) {
    if (lastTierId < 0) lastTierId = net::Game().CurrentTierId;
    FakeServer& botServer = net::BotServer();

    req request = net::Request(Kind::bot_match_end);
    vazizo::bot_match_end& end = request.bot_match_end_data.Make();
    end.match_id = botMatchId;
    end.player_wins = playerWin;
    end.player_points = playerPoints;
    end.opponent_points = opponentPoints;
    end.player_points_for_best = playerPointsForBest;
    end.opponent_points_for_best = opponentPointsForBest;
    end.quit_requested = quitRequested;
    end.pot = PotOf(lastTierId, careerStage);
    end.player_shots = botServer.GetPlayerShotsScored();
    end.career_stage = net::EventStageId(careerStage);
    end.tier_id = request.set_accept_challenges_data = lastTierId;
    SignWithStatData(request);
    if (careerStage >= 0) net::Career().WaitingUpdateStatus = true;
    Ask(request);

    botServer.isExtraTime = false;
    CurrentEndGameStatus.SetScores(playerPoints, opponentPoints);
    if (!quitRequested && !net::IsChallengeActive()) AdvanceTutorialAfterMatch(CurrentEndGameStatus.GetGameWon());
    botServer.Reset();
    botMatchId.clear();
}

void ServerConnection::SendCareerSPEnded(int playerWin, int careerStage) {
    CareerManager& career = net::Career();
    if (careerStage >= 0 && playerWin < 1 && *GameManager::isInCareerMode && !career.IsInfiniteMatchesActive() &&
        career.Health > 0)
        --career.Health;

    vazizo::career_sp_end end;
    end.player_wins = playerWin;
    end.career_stage = careerStage;
    end.match_duration = engine::ToInt(net::Match().GetMatchTime());
    Ask(net::Request(Kind::career_sp_end, &req::career_sp_end_data, end));
    if (careerStage >= 0) career.WaitingUpdateStatus = true;
}

// ==== The server's result

// Also called if the player has left the match already.
static void NoteWinnings(const vazizo::Nested<vazizo::timed_bag_info>& info) {
    if (TimedBagManager* bags = TimedBagManager::Get(); bags && info) {
        bags->WhouldWonTimedBag = info->would_have_won_timed_bag;
        bags->HaveWonTimedBag = false;
        bags->lastBagWon = nullptr;
        if (info->new_user_timed_bag)
            bags->HaveWonTimedBag = bags->AddBagInSlot(static_cast<int>(info->new_user_timed_bag->id));
    }
    if (*GameManager::isInCareerMode) net::Career().WaitingUpdateStatus = true;
}

void ServerConnection::CloseMatch() {
    multiplayerMatchWillStart = multiplayerMatchActive = false;
    net::MatchClock().ResetTurn();
    isTimeOut = false;
    if (net::Pages().PopPopup()) engine::Time::SetScale(1);
    turnEndSent = aiTurnEndSent = false;
}

void ServerConnection::BotMatchRewardResponse(const vazizo::bot_match_reward& data) {
    NoteWinnings(data.timed_bag_info);
    RemoveMinimizePanel();
    if (!net::IsOnPage("IngamePage")) return;
    CloseMatch();
    GameResults();
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnBotMatchEnded();
}

void ServerConnection::GameEndedReceived(const vazizo::game_ended& data) {
    using Type = vazizo::game_ended::type_enum;
    opponentConnectionState = OpponentConnectionState::Connected;
    NoteWinnings(data.timed_bag_info);
    RemoveMinimizePanel();
    if (net::IsOnPage("MatchMakingPage")) net::ActivePageObject()->Send("AbortMatching");
    if (!net::IsOnPage("IngamePage")) return;

    CloseMatch();
    if (data.type == Type::normal || net::Match().toTheBitterEndOngoing) {
        GameResults();
    } else if (data.type == Type::opponent_disconnected) {
        UIRoot& menus = net::Menus();
        menus.RemoveWaitingPanel();
        menus.RemoveWaitingMiniPanel();
        *UIRoot::AvoidChallenges = true;
        menus.ShowFeedbackMessage(Translate("gameend_opponent_left_title"), Translate("gameend_opponent_left_descr"),
                                  0.58f, [self = engine::Ref<ServerConnection>(this)] { self->AbortSession(); });
        OpponentDisconnect = true;
    }
    if (OpponentDisconnect) net::Match().QuitGame(false);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnMatchEnded(engine::NameOf(data.type));
}

// ==== Going to the results page

void ServerConnection::GameResults() {
    net::Opponents().MatchEnded();
    SendEndMatchAchievementEvent();
    TriggerMatchEnded();
    results_.Stop();
    results_ = StartRoutine(GameResultsDelayed());
}

void ServerConnection::SendEndMatchAchievementEvent() {
    const MatchOutcome* outcome = net::Opponents().GetLastMatchOutcome();
    if (AchievementsManager* achievements = AchievementsManager::Instance(); achievements && outcome)
        achievements->AchievementEvent("match_end", outcome->ToDataDictionary());
}

void ServerConnection::TriggerMatchEnded() {
    ClientTriggersManager* triggers = ClientTriggersManager::Get();
    if (!triggers || !CurrentEndGameStatus.GetGameWon()) return;
    TypedParameter tier{"tier", net::Game().CurrentTierId};
    TypedParameter mode{"mode", static_cast<int>(net::Game().CurrentGameplay())};
    triggers->Trigger(ClientTriggerEventType::MatchWon, false, {tier, mode});
    triggers->Trigger(ClientTriggerEventType::MatchTierWon, false, {tier});
}

engine::Routine ServerConnection::GameResultsDelayed() {
    if (const StateData& match = net::MatchState(); match.aiEnabled && match.gameType != GameType::MiniGame) {
        if (UIWaitConnectionPanel* panel = net::WaitPanel()) panel->SetExtraWaitTime(1.3f);
        co_await engine::Seconds(1.2);
    }
    net::Match().QuitGame(false);
    engine::RoutineHandle reward =
        net::Game().StartReward([self = engine::Ref<ServerConnection>(this)] { self->PostRewardActions(); });
    co_await reward;
}

void ServerConnection::PostRewardActions() {
    if (net::IsOnPage("IngamePage") || net::IsOnPage("MatchMakingPage")) {
        net::Pages().PopPopup();
        net::Game().OnChangingToPage("RewardPage", true);
        net::Pages().GoToPage("RewardPage");
    }
    waitingForResults = false;
    state = ClientState::Offgame;
    results_ = {};
}

void ServerConnection::StopRewardCutScene() {
    results_.Stop();
    UIFader::ResetFade();
}

// ==== Rematches

void ServerConnection::SendRematchRequest() {
    state = ClientState::Rematching;
    rematchNegotiationRequested = true;
    req request = net::QueueRequest(net::Game().CurrentTierId);
    vazizo::enter_game_queue_request& entry = *request.enter_game_queue_request_data;
    entry.opponent_id = net::MatchClock().realOpponentId;
    entry.is_rematch = true;
    entry.is_challenge = net::IsChallengeActive();
    entry.last_career_stage = entry.is_challenge ? -1 : net::CareerStageId();
    if (*GameManager::BotEnabled) entry.game_type = vazizo::enter_game_queue_request::game_type_enum::all_in;
    SendRequest(request, false, false);
}

void ServerConnection::DeclineRematchRequest() {
    if (std::exchange(rematchNegotiationReceived, false))
        state = ClientState::Offgame;
    else
        rematchNegotiationRequested = false;

    vazizo::decline_match_request refusal;
    refusal.opponent_id = net::MatchClock().realOpponentId;
    refusal.is_rematch = true;
    SendRequest(net::Request(Kind::decline_match_request, &req::decline_match_request_data, refusal), false, false);
    SendRequest(net::Request(Kind::leave_game_queue), false, false);
}

void ServerConnection::MatchRequestReceived(const vazizo::match_request& data) {
    if (!data.is_rematch) {
        if (PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance()) friends->PlayWithFriendReceived(data);
    } else if (UIRewardPage* page = net::ActivePage<UIRewardPage>()) {
        rematchNegotiationReceived = true;
        state = ClientState::Rematching;
        page->OnRematchOpponentRequested();
    }
}

void ServerConnection::RematchDeclinedReceived(const vazizo::match_request_declined& data) {
    if (UIRewardPage* page = net::ActivePage<UIRewardPage>()) {
        page->OnRematchOpponentRefused();
        rematchNegotiationRequested = false;
        state = ClientState::Offgame;
        return;
    }
    PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    if (!net::ActivePageObject() || data.is_rematch || !friends) return;
    bool wasMatching = net::IsOnPage("MatchMakingPage");
    friends->DeclineInviteReceived(data);
    if (wasMatching && friends->ChallengeActive && friends->IsCurrentOpponent(data.opponent_id.value_or("")))
        LeaveGameQueue("MainPage", false);
}
