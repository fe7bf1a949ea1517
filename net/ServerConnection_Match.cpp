// Messages within a match: shots, dives, outcomes, the referee and the chat.
#include <algorithm>
#include <cmath>
#include <limits>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "career/CareerStageData.h"
#include "engine/base/Bytes.h"
#include "match/ChatManager.h"
#include "match/Converters.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/shooting/Referee.h"
#include "match/shooting/RefereeAdditionalData.h"
#include "match/shooting/RefereeGoalkeeperData.h"
#include "match/wall/WallManager.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperInputs.h"
#include "physics/targets/TargetBase.h"
#include "physics/targets/TargetsManager.h"
#include "protocol/chat_message.h"
#include "protocol/chat_message_notification.h"
#include "protocol/goalkeeper_outcome.h"
#include "protocol/referee_request.h"
#include "protocol/referee_request_goalkeeper.h"
#include "protocol/referee_response.h"
#include "protocol/shot_outcome.h"
#include "protocol/shot_taken.h"
#include "protocol/target.h"
#include "protocol/update_client_state.h"
#include "protocol/update_state.h"
#include "protocol/vector.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/results/UIRewardPage.h"
#include "social/chat/UIChatMenu.h"
#include "ui/UIRoot.h"

using net::Kind;
using vazizo::req;
using vazizo::shot_outcome;

// ==== Numbers in messages

double ServerConnection::ConvertFloatToDouble(float value) {
    return std::isnan(value) ? 0 : value;
}

double ServerConnection::FloatToDoublePBClamped(double value, double defaultValue) {
    return std::isnan(value) ? defaultValue : std::clamp<double>(value, 0, std::numeric_limits<float>::max());
}

vazizo::vector ServerConnection::ConvertVectorForPB(float x, float y, float z) {
    vazizo::vector vector;
    vector.x = x;
    vector.y = y;
    vector.z = z;
    return vector;
}

vazizo::vector ServerConnection::GetPBVector(float x, float y, float z) {
    vazizo::vector vector = ConvertVectorForPB(x, y, z);
    for (double* part : {&vector.x, &vector.y, &vector.z}) *part = ConvertFloatToDouble(static_cast<float>(*part));
    return vector;
}

static vazizo::vector OnWire(const engine::Vector3& v) {
    return ServerConnection::GetPBVector(v.x, v.y, v.z);
}

static vazizo::vector OnWire(engine::Vector2 v) {
    return ServerConnection::GetPBVector(v.x, v.y);
}

static double Measure(double value) {
    return ServerConnection::FloatToDoublePBClamped(value, 0);
}

void ServerConnection::UpdateStatData(const std::string& text) {
    rndNumbReceived = text;
    updatedStatData = engine::Md5Text(engine::Str(net::Player().userData.session_id, text));
}

void ServerConnection::SignWithStatData(req& request) const {
    request.stat_data = updatedStatData;
    request.add_friend_data = engine::Str(net::Player().userData.session_id, " :: ", rndNumbReceived);
}

// ==== Reports of this side's shots and dives

void ServerConnection::SendStartShotAnimation() {
    if (!multiplayerMatchActive) return;
    req request = net::Request(Kind::shot_anim);
    request.rtt_data = lastRTT_Raw;
    SendRequest(request, false, false);
}

// The referee can compute the shot again from these values.
static void AddSwipe(vazizo::shot_taken& shot, const PlayerInputs::TouchData& touch) {
    shot.input_start_pos = OnWire(touch.startPostion);
    shot.input_end_pos = OnWire(touch.endPosition);
    shot.input_duration = Measure(touch.duration);
    shot.input_length = Measure(touch.length);
    shot.input_speed = Measure(touch.speed);
    shot.lateral_input = Measure(touch.lateralInput);

    const RefereeAdditionalData& referee = *RefereeAdditionalData::LastRefereeAdditionalData;
    shot.screen_size = OnWire(referee.screenSize);
    shot.screen_inches = Measure(referee.screenInches);
    shot.adjust_y_val = Measure(referee.adjustYval);
    shot.screen_to_units = Measure(referee.screenToUnits);
    shot.last_destination = OnWire(referee.lastDestination);
    shot.game_type = static_cast<int>(referee.gameType);
    shot.ball_id = referee.ballId;
    shot.ball_level = referee.ballLevel;
    shot.auto_aim_offset = OnWire(referee.autoAimOffset);
}

void ServerConnection::SendShotTaken(const ShotData& data, float time, float inputLag, float timeMultiplier,
                                     int animId) {
    if (!multiplayerMatchActive || waitingForResults) return;
    const StateData& match = net::MatchState();
    req request = net::Request(Kind::shot_taken);
    request.rtt_data = lastRTT_Raw;
    vazizo::shot_taken& shot = request.shot_taken_data.Make();
    shot.player_id = net::Player().userData.id;
    shot.animation_id = animId;
    shot.start = OnWire(data.start);
    shot.target = OnWire(data.target);
    shot.lateral_force = OnWire(data.lateralForce);
    shot.final_target = shot.myResult = OnWire(data.finalTarget);
    shot.flyingTime = data.flyingTime;
    shot.exitAngle = data.exitAngle;
    shot.strength = data.strength;
    shot.directShot = data.directShot;
    shot.distance = ConvertServerDistance(data.distance);
    shot.position_index = data.positionIndex;
    shot.timestamp = time;
    shot.input_lag = inputLag;
    shot.time_multiplier = timeMultiplier;
    shot.fireball_active = match.ballBonus->thunderBonus;
    shot.luckyball_active = match.ballBonus->goldBonus;
    shot.speed = data.speed;
    shot.compute_hit_wall = data.willHitWall;
    AddSwipe(shot, match.playerInputs->lastTouch);
    SendRequest(request, false, false);
}

static shot_outcome::target_type_enum TargetOnWire(const TargetBase& target) {
    using Wire = shot_outcome::target_type_enum;
    switch (target.targetType) {
        case TargetType::Bullseye:
        case TargetType::MovableBullseye:
            return target.Speed() > 0 ? Wire::MovableBullseye : Wire::Bullseye;
        case TargetType::HalfBullseyeTop:
            return Wire::HalfBullseyeTop;
        case TargetType::HalfBullseyeBottom:
            return Wire::HalfBullseyeBottom;
        case TargetType::TopLeftAngle:
            return Wire::TopLeftAngle;
        case TargetType::TopRightAngle:
            return Wire::TopRightAngle;
        default:
            return Wire::none_type;
    }
}

void ServerConnection::SendShotOutcome(bool inBasket, bool isFlawless, bool /*backboardBonusTaken*/,
                                       bool /*magicBallBonusTaken*/, bool isBot) {
    SendOutcome(inBasket, isFlawless, nullptr, isBot);
}

void ServerConnection::SendShotOutcome(bool inBasket, bool isFlawless, bool /*backboardBonusTaken*/,
                                       bool /*magicBallBonusTaken*/, const TargetHit& hitData, bool isBot) {
    SendOutcome(inBasket, isFlawless, &hitData, isBot);
}

void ServerConnection::SendOutcome(bool scored, bool isFlawless, const TargetHit* hit, bool isBot) {
    if (!multiplayerMatchActive && !*GameManager::BotEnabled) return;
    const BallBonus& bonus = *net::MatchState().ballBonus;
    req request = net::Request(Kind::shot_outcome);
    shot_outcome& outcome = request.shot_outcome_data.Make();
    outcome.type = shot_outcome::type_enum::game_scored;
    outcome.scoring_player_id = scored ? "1" : "0";
    outcome.next_player_id = isBot ? "True" : "False";
    outcome.shot_type = isFlawless;
    outcome.fireball_percentage = bonus.thunderNextProgress;
    outcome.lucky_ball_active = bonus.goldBonus;
    if (hit) {
        using Part = shot_outcome::target_part_enum;
        outcome.target_id = hit->id;
        outcome.target_part = hit->part == TargetPart::Inner ? Part::inner : Part::outer;
        if (hit->target) outcome.target_type = TargetOnWire(*hit->target);
    }
    request.rtt_data = lastRTT_Raw;
    SignWithStatData(request);
    SendRequest(request, isBot, false);
}

void ServerConnection::SendGoalkeeperOutcome(bool ballSaved, const engine::Vector3& target, float time, int animationId,
                                             int hitboxId, engine::Vector2 deltaMovement, float speed, bool mirrored,
                                             bool isBot, StateData& stateData) {
    req request = net::Request(Kind::goalkeeper_outcome);
    request.stat_data = updatedStatData;
    vazizo::goalkeeper_outcome& dive = request.goalkeeper_outcome_data.Make();
    dive.player_id = net::Player().userData.id;
    dive.animation_id = animationId;
    dive.ball_saved = ballSaved;
    dive.target = OnWire(target);
    dive.timestamp = time;
    dive.delta_movement = OnWire(deltaMovement);
    dive.mirrored = mirrored;
    dive.hitbox_id = hitboxId;
    dive.speed = speed;

    const RefereeGoalkeeperData& referee = *RefereeGoalkeeperData::LastRefereeGKData;
    GoalkeeperInputs::TouchData touch;
    if (!referee.autoOrnullPlunge) touch = stateData.goalkeeperInputs->lastTouch;
    dive.start_pos = OnWire(touch.startPostion);
    dive.end_pos = OnWire(touch.endPosition);
    dive.duration = Measure(touch.duration);
    dive.length = Measure(touch.length);
    dive.pt_start = OnWire(referee.ptStart);
    dive.pt_end = OnWire(referee.ptEnd);
    dive.ball_eta = Measure(referee.ballETA);
    dive.time = Measure(referee.time);
    dive.extra_time = Measure(referee.extraTime);
    dive.last_shot_strength = Measure(referee.lastShotStrength);
    dive.last_shot_final_target = OnWire(referee.lastShotFinalTarget);
    dive.last_shot_pos_index = referee.LastShotPositionIndex;
    dive.last_shot_trick_index = referee.LastShotTrickIndex;
    dive.goalkeeper_pos = OnWire(referee.goalKeeperPosition);
    dive.perfect_plunge_target = OnWire(referee.perfectPlungeTarget);
    SendRequest(request, isBot, false);
}

void ServerConnection::SendClientState(const std::vector<vazizo::target>& data) {
    req request = net::Request(Kind::update_client_state);
    request.update_client_state_data.Make().state = data;
    Ask(request);
}

// ==== Reports of the opponent's shots and dives

void ServerConnection::OpponentShot(const vazizo::shot_taken& data, double /*rttOpp*/) {
    net::Match().OnOpponentShot(data);
    BallBonus& bonus = *net::MatchState().otherBallBonus;
    bonus.SetThunderBonus(data.fireball_active, false);
    bonus.SetGoldBonus(data.luckyball_active);
}

void ServerConnection::OpponentPlunge(const vazizo::goalkeeper_outcome& data) {
    StartRoutine(net::Match().OnOpponentPlunge(data));
}

void ServerConnection::OpponentShotOutcome(const shot_outcome& outcome, double rttOpp) {
    if (outcome.type == shot_outcome::type_enum::game_over) {
        if (net::IsOnPage("IngamePage") || net::IsOnPage("MatchMakingPage")) EndMatchWith(outcome);
    } else if (outcome.type == shot_outcome::type_enum::extra_time) {
        AnnounceExtraTime(static_cast<double>(outcome.extra_time_start));
    } else if (outcome.type == shot_outcome::type_enum::game_scored && !matchEnded) {
        SmoothOpponentRTT(rttOpp);
        net::MatchState().otherBallBonus->SetThunderProgress(
            engine::ToInt(static_cast<float>(outcome.fireball_percentage)));
        bool scored = outcome.scoring_player_id == "1";
        if (scored) net::Match().OnOpponentShotOutcome(outcome);
        if (!net::IsPlaying(GameplayTypes::TargetRace))
            SendEndTurn(scored ? EndTurnReason::Score : EndTurnReason::Out, false);
    }
}

void ServerConnection::EndMatchWith(const shot_outcome& outcome) {
    GameplayManager& match = net::Match();
    matchEnded = true;
    match.ToggleTouchSpeed(false, false);
    match.ToggleTouchSpeed(false, true);
    net::Display().HideBonusSigns();
    if (!*GameManager::BotEnabled) {
        match.OnOpponentShotOutcome(outcome);
        CurrentEndGameStatus.SetScores(outcome.final_player_points, outcome.final_opponent_points);
        UIIngamePage& display = net::Display();
        display.SetPlayerHits(outcome.final_player_points);
        display.SetOpponentHits(outcome.final_opponent_points);
        if (display.Owner().IsActive()) display.UpdateTexts();
    }
    if (outcome.winner_id == net::Player().userData.id) {
        CurrentEndGameStatus.SetMatchWon();
        bool isFreeKicks = match.GetStateData().gameType == GameType::PenaltyKicks;
        if (net::CareerStageId() >= 0)
            net::Game().CurrentCareerStageData->starsWon =
                match.checkStars(isFreeKicks ? outcome.final_opponent_points : outcome.final_player_points);
    } else if (outcome.winner_id == "draw") {
        CurrentEndGameStatus.SetMatchDraw();
    } else {
        CurrentEndGameStatus.SetMatchLost();
    }
    waitingForResults = true;
}

void ServerConnection::OpponentPositionAlternative(const vazizo::turn_start* /*data*/) {
    if (net::IsPlaying(GameplayTypes::Penaltykick) && net::IsAttacking()) return;
    FindReferences();
    if (*GameManager::BotEnabled) aiTurnEndSent = false;
}

void ServerConnection::LuckyBallEventReceived(bool isForPlayer) {
    const StateData& match = net::MatchState();
    (isForPlayer ? match.ballBonus : match.otherBallBonus)->ActivateFutureGoldBonus();
}

void ServerConnection::UpdateStateReceived(const vazizo::update_state& data) {
    if (*GameManager::BotEnabled) return;
    StateData& match = net::MatchState();
    match.targetsManager->UpdateClientState(data.state, true, false);
    if (!net::IsPlaying(GameplayTypes::TargetRace)) return;

    if (data.move_player) ++match.playerShots->NeedToMove;
    if (data.move_player || firstTimeWalls) {
        firstTimeWalls = false;
        if (data.walls) wallData = net::WallFrom(*data.walls);
    }
    bool isBusy = match.ballPhysics->hasHitTarget || match.ballPhysics->physicsEnabled ||
                  match.otherBallPhysics->physicsEnabled || match.playerInputs->isTouching;
    if (data.move_player && isBusy) match.wallManager->HideWall();
}

void ServerConnection::UpdateClientStateReceived(const vazizo::update_client_state& data) {
    net::MatchState().targetsManager->UpdateClientState(data.state, false, false);
}

// ==== This client as the referee

void ServerConnection::RefereeRequestReceived(const vazizo::referee_request& data) {
    if (!data.shot_taken) return;
    refereeShotOwner = data.shot_taken->player_id.value_or("");
    Referee::OnRefereeRequest(data);
}

void ServerConnection::RefereeRequestGoalkeeperReceived(const vazizo::referee_request_goalkeeper& data) {
    if (!data.goalkeeper_outcome) return;
    refereeShotOwner = data.goalkeeper_outcome->player_id;
    Referee::OnrefereeGoalkeeperRequest(data);
}

void ServerConnection::SendRefereeResponse(const engine::Vector3& result) {
    vazizo::referee_response verdict;
    verdict.player_id = refereeShotOwner;
    verdict.result = ConvertVectorForPB(result.x, result.y, result.z);
    Ask(net::Request(Kind::referee_response, &req::referee_response_data, verdict));
}

void ServerConnection::SendRefereeGolkeeperResponse(int result) {
    vazizo::referee_response verdict;
    verdict.player_id = refereeShotOwner;
    verdict.result_goalkeeper = result != 0;
    Ask(net::Request(Kind::referee_response, &req::referee_response_data, verdict));
}

// ==== The chat of the results page

static void ShowOpponentsChat(const vazizo::chat_message_notification& chat) {
    if (UIChatMenu* menu = net::Menus().RewardPage->chatMenu) menu->ShowChat(PlayerRole::Opponent, chat.message_type);
}

void ServerConnection::SendChat(int eChat, int eCategory) {
    if (!net::Menus().RewardPage.IsActive()) return;
    if (*GameManager::BotEnabled) return net::Needed(ChatManager::Get()).NotifyBotChat(eChat);
    vazizo::chat_message chat;
    chat.user_id_to = net::Player().userData.id;
    chat.message_type = eChat;
    chat.message_category = eCategory;
    SendRequest(net::Request(Kind::chat_message, &req::chat_message_data, chat), false, false);
}

void ServerConnection::OnChatReceived(const vazizo::chat_message_notification& kChat, bool fromBot) {
    if (*GameManager::BotEnabled && !fromBot) return;
    if (net::Menus().RewardPage.IsActive()) {
        chatMsgOutsideReward_.Clear();
        return ShowOpponentsChat(kChat);
    }
    chatMsgOutsideReward_ = kChat;
    chatMsgOutsideRewardTime_ = net::DeviceTime();
}

void ServerConnection::CheckChatMsgOutsideReward() {
    constexpr float kKeptSeconds = 30;
    vazizo::Nested<vazizo::chat_message_notification> chat = std::move(chatMsgOutsideReward_);
    if (chat && net::DeviceTime() - chatMsgOutsideRewardTime_ < kKeptSeconds) ShowOpponentsChat(*chat);
}

// ==== A bot whose shot in a race never ends

void ServerConnection::StartBotBlockedCheck() {
    if (!net::IsPlaying(GameplayTypes::TargetRace)) return;
    botShotTheBall = true;
    botBlockedCheck_.Stop();
    botBlockedCheck_ = StartRoutine(CheckBotBlocked());
}

engine::Routine ServerConnection::CheckBotBlocked() {
    co_await engine::Seconds(10);
    if (std::exchange(botShotTheBall, false)) SendEndTurn(EndTurnReason::Score, PlayerRole::Opponent, true);
}

void ServerConnection::StopBotBlockedCheck() {
    if (!net::IsPlaying(GameplayTypes::TargetRace)) return;
    botShotTheBall = false;
    botBlockedCheck_.Stop();
}
