#include "localbackend/match/FakeServer.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/opponent/AIPlayerDatabase.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/PlayerData.h"
#include "app/settings/GameSettings.h"
#include "app/settings/GameSettingsUI.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/equipment/OpponentCustomizationDataManager.h"
#include "customization/equipment/SlotFormats.h"
#include "customization/equipment/SlotToCharactersAssociator.h"
#include "economy/balls/BallsManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "localbackend/match/OfflineBotProfile.h"
#include "match/bot/PlayerAI.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/Vazizo.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "physics/targets/TargetsManager.h"
#include "protocol/enter_game_queue_result.h"
#include "protocol/game_metadata.h"
#include "protocol/game_started.h"
#include "protocol/game_starting.h"
#include "protocol/goalkeeper_outcome.h"
#include "protocol/player_customization.h"
#include "protocol/req.h"
#include "protocol/shot_outcome.h"
#include "protocol/turn_start.h"
#include "protocol/user_data.h"
#include "protocol/user_info_result.h"
#include "screens/match/ingame/UIIngamePage.h"

using namespace engine;

DESCRIBE(FakeServer, Component) {
    FIELDS(firstMatchAfterTutorial, isExtraTime);
    METHODS(Reset, GenerateFakeUserInfo);
}

namespace {

ServerConnection& BotClient() {
    return *ServerConnection::Instance();
}

StateData& BotMatchData() {
    return GameplayManager::Get()->GetStateData();
}

bool IsBotMatchOf(GameplayTypes gameplay) {
    return GameManager::Instance()->CurrentGameplay() == gameplay;
}

CareerStageData* BotMatchStage() {
    return *GameManager::isInCareerMode ? GameManager::Instance()->CurrentCareerStageData.get() : nullptr;
}

std::string BotIdForServer() {
    return OtherUserDataStorage::Get()->GetOpponentIdForServer();
}

AISkillLevel BotStrikerSkill() {
    const PlayerAI* bot = BotMatchData().otherPlayerAI;
    return bot ? bot->skillLevel : AISkillLevel::very_easy;
}

bool HappensInHundred(float chance) {
    return chance > static_cast<float>(Random::Shared().Range(0, 100'000) % 100);
}

// The result to report: in the career the stars, else 1 for a win. 0 for a defeat.
int BotMatchResult(bool won, int scoreForStars) {
    if (!won) return 0;
    return *GameManager::isInCareerMode ? GameplayManager::Get()->checkStars(scoreForStars) : 1;
}

vazizo::shot_outcome ClosingOutcome(vazizo::shot_outcome::type_enum type, int playerPoints, int opponentPoints) {
    return {
        .type = type, .shot_type = -1, .final_player_points = playerPoints, .final_opponent_points = opponentPoints};
}

void AnnounceGameOver(bool playerWins, int playerPoints, int opponentPoints) {
    auto outcome = ClosingOutcome(vazizo::shot_outcome::type_enum::game_over, playerPoints, opponentPoints);
    outcome.winner_id = playerWins ? PlayerData::Instance()->userData.id : BotIdForServer();
    BotClient().OpponentShotOutcome(outcome, 0);
}

// Gives the outfit the face that the bot's card shows.
std::string WithFace(const std::string& outfit, CharacterFilterFlag kind,
                     const CharacterCustomizationManager& catalogue) {
    const OtherUserRepresentation* opponent = OtherUserDataStorage::Get()->GetCurrentOpponent();
    const auto* face = opponent && opponent->isBot ? AIPlayerDatabase::FaceOf(opponent->BotAvatarIndex) : nullptr;
    if (!face) return outfit;
    std::vector<int> items = CustomizationDataFormats::ConvertCsv(outfit);
    std::erase_if(items, [&](int id) {
        const CustomizationItemData* item = catalogue.GetCustomizationItem(id);
        return item && item->group && item->group->category == EquipmentUICategories::style;
    });
    for (const std::string& tag : *face) {
        const CustomizationItemData* item = catalogue.GetCustomizationItem(tag);
        if (!item || !item->IsAvailableFor(kind)) continue;
        std::erase_if(items, [&](int id) { return catalogue.GetCustomizationItem(id)->type == item->type; });
        items.push_back(item->id);
    }
    return CustomizationDataFormats::ConvertList(items);
}

void EquipBot(vazizo::game_starting& start) {
    CharacterFilterFlag filter = GameSettings::BotCharacterFilter();
    int level = start.opponent_level;
    const CharacterCustomizationManager* catalogue = CharacterCustomizationManager::Get();
    auto& items = start.opponent_customization.Make().equipped_items;
    auto& writings = start.opponent_back_writing.Make().equipped_items;
    const CustomizationBotConfiguration* taste = catalogue ? catalogue->FindBotConfiguration(filter, level) : nullptr;
    int ball =
        taste ? BallsManager::Get()->ChooseBallForBot(level, *taste, BotStrikerSkill()) : BallsManager::kFirstBallID;
    items.push_back({.slot_id = 1, .equipped_items = ToText(ball)});

    OpponentCustomizationDataManager* opponent = OpponentCustomizationDataManager::Get();
    if (!catalogue || !opponent) return;
    SlotToCharactersAssociator& figures = *opponent->MyCharacters;
    for (const auto& figure : figures.GetAllCustomizationHandlers()) {
        for (int slot : figures.GetAllSlotsForCustomizationHandler(figure)) {
            CharacterFilterFlag kind = figures.GetCharacterForSlotId(slot);
            if ((kind & filter) == CharacterFilterFlag::None) continue;
            const std::string outfit = catalogue->GenerateRandomEquipmentSetCSV(kind, level, true);
            items.push_back({.slot_id = slot, .equipped_items = WithFace(outfit, kind, *catalogue)});
            writings.push_back({.slot_id = slot, .equipped_items = catalogue->GenerateWritingSet(kind, level)});
        }
    }

    // Selects the figures that match the gender of the bot's name. The ball's slot, 1, has no gender.
    const bool isWoman = AIPlayerDatabase::IsWomansName(OtherUserDataStorage::Get()->GetOpponentDisplayName());
    const CharacterFilterFlag gender = isWoman ? CharacterFilterFlag::Female : CharacterFilterFlag::Male;
    start.opponent_selected_slots = "1," + catalogue->FilterActiveSlotsForCharacterFilter(
                                               catalogue->GenerateRandomActiveSlots(filter, level), gender);
}

}  // namespace

FakeServer* FakeServer::Instance() {
    return *instanceOf<FakeServer>;
}

void FakeServer::OnCreate() {
    *instanceOf<FakeServer> = this;
}

void FakeServer::PlayerState::Reset(bool isBot) {
    lucky_ball_perc = isBot ? 6 : 10;
    player_start_chance_streak = 80;
    shots_scored = consecutiveLuckyBalls = shots_count = 0;
}

void FakeServer::Reset() {
    playerState_.Reset(false);
    opponentState_.Reset(true);
    isExtraTime = false;
}

void FakeServer::ReceiveMessages(const vazizo::req& message, bool isBot) {
    using Type = vazizo::req::type_enum;
    switch (message.type) {
        case Type::enter_game_queue_request:
            return EnterQueue();
        case Type::field_ready:
            return SendGameStartedDelayed();
        case Type::turn_end:
            return EndTurn(isBot);
        case Type::quit_game:
            if (!BotClient().waitingForResults) ReportEnd(0, CurrentScore(), true);  // else it is reported already
            return;
        case Type::shot_outcome:
            if (message.shot_outcome_data) CountShot(*message.shot_outcome_data, isBot);
            return;
        case Type::goalkeeper_outcome:
            if (message.goalkeeper_outcome_data) BotClient().OpponentPlunge(*message.goalkeeper_outcome_data);
            return;
        default:
            return;
    }
}

FakeServer::Score FakeServer::CurrentScore() const {
    if (!ingamePage) return {};
    return {ingamePage->PlayerHits(), ingamePage->OpponentHits(), ingamePage->PlayerHitsForBest(),
            ingamePage->OpponentHitsForBest()};
}

int FakeServer::DeterminePlayerTurnTime() const {
    return tierData_ ? tierData_->turnTimeout * 1000 : 0;
}

std::shared_ptr<TierData> FakeServer::GetTierDataFromStageName(std::string_view strStageName) {
    for (const auto& [id, tier] : ConfigurationManager::Instance()->tiersData)
        if (tier->stageName == strStageName) return tier;
    return nullptr;
}

// ---- The start of a match

void FakeServer::EnterQueue() {
    Reset();
    BotClient().EnterGameQueueResultReceived({.result = vazizo::enter_game_queue_result::result_enum::success}, "0");
    tierData_ = ConfigurationManager::Instance()->tiersData.Get(GameManager::Instance()->CurrentTierId);
    SendGameStartingDelayed();
}

void FakeServer::SendGameStartingDelayed() {
    GameSettingsUI::EnforceMalePlayerCustomization();
    int tierId = GameManager::Instance()->CurrentTierId;
    OtherUserDataStorage* opponent = OtherUserDataStorage::Get();
    vazizo::game_starting start{.opponent_id = BotIdForServer(),
                                .opponent_display_name = opponent->GetOpponentDisplayName(),
                                .opponent_level = opponent->GetOpponentLevel(),
                                .position_pattern = positionType};
    if (tierData_ && IsBotMatchOf(GameplayTypes::TargetRace)) start.match_duration = tierData_->matchDuration * 1000;

    const auto& [trickLimit, tricksByTier] = tricksProperties_;
    int tricks = tierId >= 1 && tierId <= std::ssize(tricksByTier) ? tricksByTier[tierId - 1] : 3;
    for (; tricks > 0; --tricks) start.tricks_list.push_back(Random::Shared().Range(1, trickLimit));

    start.game_metadata = vazizo::game_metadata{
        .tier_id = tierId, .eligible_for_leaderboard_winnings = true, .weather_condition = weather};
    EquipBot(start);
    start.opponent_client_version =
        ToText(ConfigurationManager::Instance()->GetClientVersionId(*ServerConnection::CLIENT_VERSION));
    BotClient().GameStartingReceived(start, true);
}

// After a lost match the player usually begins. Otherwise the bot does, unless the player's level is higher: each level
// above the bot's raises his chance.
bool FakeServer::DoesPlayerStart() const {
    const PlayerData::UserData& player = PlayerData::Instance()->userData;
    float chance = player.loss_streak >= 1
                       ? playerState_.player_start_chance_streak
                       : 4.0f * static_cast<float>(player.Level() - TurnManager::Instance()->opponentLevel);
    return HappensInHundred(chance) || firstMatchAfterTutorial;
}

void FakeServer::SendGameStartedDelayed() {
    BotClient().GameStartedReceived(
        {.starting_player_id = DoesPlayerStart() ? TurnManager::Instance()->playerId : BotIdForServer(),
         .countdown = 3000,
         .turn_timeout = DeterminePlayerTurnTime(),
         .target_window = *Vazizo::targetWindowTime});
    matchOn_ = true;
    lastShot_ = false;
    penaltiesCount_ = 0;
}

// ---- Shots and turns

void FakeServer::CountShot(const vazizo::shot_outcome& outcome, bool isBot) {
    PlayerState& side = StateOf(isBot);
    if (BotMatchData().gameType != GameType::MiniGame && outcome.scoring_player_id == "1") ++side.shots_scored;
    if (!IsBotMatchOf(GameplayTypes::Penaltykick)) ++side.shots_count;

    bool mayBeLucky = !firstMatchAfterTutorial && !BotMatchData().isPractice && tierData_ &&
                      tierData_->luckyBallRate != Rate::None &&
                      TurnManager::Instance()->RemainingTime() >= LuckyBallProperties::end_margin;
    if (mayBeLucky && side.DrawLuckyBall()) BotClient().LuckyBallEventReceived(!isBot);
}

bool FakeServer::PlayerState::DrawLuckyBall() {
    using Luck = LuckyBallProperties;
    bool isLucky = consecutiveLuckyBalls < 1 && HappensInHundred(lucky_ball_perc);
    consecutiveLuckyBalls = isLucky ? 1 : 0;
    lucky_ball_perc = isLucky ? lucky_ball_perc * Luck::decrease_fact
                              : std::min(lucky_ball_perc + Luck::increment_step, Luck::basic_percentage);
    return isLucky;
}

void FakeServer::EndTurn(bool isBot) {
    bool isFreeKicks = IsBotMatchOf(GameplayTypes::Penaltykick);
    if (isFreeKicks) {
        ++StateOf(isBot).shots_count;
        auto [player, opponent, playerForBest, opponentForBest] = CurrentScore();
        int kicks = tierData_ ? tierData_->pointsToWin : 0;
        if (CheckPenaltyEnd(player, playerState_.shots_count, opponent, opponentState_.shots_count, kicks))
            return SendEndMatchDelayed(player > opponent, player, opponent, playerForBest, opponentForBest);
    }
    if (lastShot_) return;
    if (isBot && IsBotMatchOf(GameplayTypes::TargetRace)) return BotClient().SetAITurnEnded(true);

    bool swapRoles = ++penaltiesCount_ >= shotsToSwap_ && isFreeKicks;
    if (swapRoles) penaltiesCount_ = 0;
    BotClient().SetTurnEnded(true);
    vazizo::turn_start turn{.swap_roles = swapRoles, .turn_timeout = DeterminePlayerTurnTime()};
    BotClient().StartTurnReceived(&turn, 0, isBot);
}

bool FakeServer::CheckPenaltyEnd(int playerPoints, int playerShotsCount, int opponentPoints, int opponentShotsCount,
                                 int neededPointsToWin) {
    int lead = std::abs(playerPoints - opponentPoints);
    if (std::min(playerShotsCount, opponentShotsCount) >= neededPointsToWin)
        return playerShotsCount == opponentShotsCount && lead != 0;
    int kicksOfTrailingSide = playerPoints < opponentPoints ? playerShotsCount : opponentShotsCount;
    return lead > neededPointsToWin - kicksOfTrailingSide;
}

// Simulates the shots one by one, as the bot would have played them on the screen.
void FakeServer::BotRandomPointsForMinimize(float secondsPassed) {
    if (!*GameManager::BotEnabled || !IsBotMatchOf(GameplayTypes::TargetRace)) return;
    Random& random = Random::Shared();
    if (secondsPassed == -1) secondsPassed = static_cast<float>(random.Range(2, 4));
    const StateData& match = BotMatchData();
    PlayerAI& bot = *match.otherPlayerAI;
    int hits = 0;
    for (float shot = bot.SecondsOfShot(match); shot <= secondsPassed; shot = bot.SecondsOfShot(match)) {
        secondsPassed -= shot;
        const int hit = bot.ShootUnseen(match) ? 1 : 0;
        if (hit && ingamePage) ingamePage->AddOpponentPoints(random.Range(1, 3));
        GameplayManager::Get()->RepositionBot(hit);  // to the next spot only after a hit
        hits += hit;
    }
    bot.nextShotTimer = std::max(bot.nextShotTimer - secondsPassed, 0.0f);

    TargetsManager* targets = TargetsManager::Get();
    if (hits >= std::ssize(targets->GetActiveTargets()))
        targets->freeAllTarget(true);
    else
        for (int hit = 1; hit <= hits; ++hit) targets->freeRandomTarget(hit == hits);
}

// ---- The end of a match

void FakeServer::SendEndMatchDelayed(bool playerWins, int playerHits, int oppHits, int playerHitsForBest,
                                     int oppHitsForBest) {
    BotClient().CurrentEndGameStatus.SetScores(playerHits, oppHits);
    AnnounceGameOver(playerWins, playerHits, oppHits);
    int scoreForStars = BotMatchData().gameType == GameType::PenaltyKicks ? oppHits : playerHits;
    ReportEnd(BotMatchResult(playerWins, scoreForStars), {playerHits, oppHits, playerHitsForBest, oppHitsForBest},
              false);
}

void FakeServer::EndMatch() {
    if (BotClient().extraTimeWindow) return;  // the clock stands at 0 until extra time begins
    StateData& match = BotMatchData();
    if (!std::exchange(lastShot_, true)) safeTimer_ = Time::Now() + (match.HasKeepers() ? 2.5f : 4.25f);
    BotClient().isTimeOut = true;

    auto flies = [](const BallPhysics* ball) { return ball && ball->physicsEnabled; };
    if (!flies(match.ballPhysics) && match.playerInputs) match.playerInputs->DisableInputs();
    bool waitsForBall = Time::Now() <= safeTimer_ && (flies(match.ballPhysics) || flies(match.otherBallPhysics));
    if (waitsForBall || !std::exchange(matchOn_, false)) return;

    Score score = CurrentScore();
    if (score.player == score.opponent) return StartExtraTime(score);
    bool won = score.player > score.opponent;
    AnnounceGameOver(won, score.player, score.opponent);
    ReportEnd(BotMatchResult(won, score.player), score, false);
}

void FakeServer::StartExtraTime(const Score& score) {
    constexpr double kPauseMs = 4000;
    isExtraTime = true;
    startExtraTime_ = PlayerData::currentServerUnixTimestamp() + kPauseMs;
    auto outcome = ClosingOutcome(vazizo::shot_outcome::type_enum::extra_time, score.player, score.opponent);
    outcome.extra_time_start = ToInt64(startExtraTime_);
    BotClient().CurrentEndGameStatus.SetScores(score.player, score.opponent);
    BotClient().OpponentShotOutcome(outcome, 0);
    StartRoutine(SendExtraTimeDelayed());
}

Routine FakeServer::SendExtraTimeDelayed() {
    while (PlayerData::currentServerUnixTimestamp() < startExtraTime_) co_await Seconds(0.1);
    matchOn_ = true;
    lastShot_ = false;
}

void FakeServer::ReportEnd(int stars, const Score& score, bool quit) {
    matchOn_ = false;
    BotClient().RemovePendingMatch(PendingMatch::Bot);
    CareerStageData* stage = BotMatchStage();
    if (stage) stage->starsWon = stars;
    BotClient().SendBotMatchEnded(stars, score.player, score.opponent, score.playerForBest, score.opponentForBest, quit,
                                  -1, stage ? stage->ID : -1);
}

void FakeServer::EndBotMatch() {
    BotClient().StopBotBlockedCheck();
    vazizo::req leave;
    leave.type = vazizo::req::type_enum::leave_game_queue;
    BotClient().SendRequest(leave, false, true);
}

// ---- The bot's profile

void FakeServer::GenerateFakeUserInfo() {
    const TurnManager& turns = *TurnManager::Instance();
    if (!botFakeUserData_ || botFakeUserData_->user_id != turns.realOpponentId) {
        const PlayerData& player = *PlayerData::Instance();
        Score score = CurrentScore();
        OfflineBotProfile facts{.level = turns.opponentLevel,
                                .isPlayerKnown = player.userInfoReady,
                                .playerLevel = player.userData.Level(),
                                .playerGames = player.userData.gamesPlayed,
                                .playerWins = player.userData.gamesWon,
                                .playerGoals = player.userData.goals_scored,
                                .hasLost = BotClient().CurrentEndGameStatus.GetGameWon(),
                                .wasFreeKicks = IsBotMatchOf(GameplayTypes::Penaltykick),
                                .points = score.opponent,
                                .playerPoints = score.player,
                                .pointsForBest = score.opponentForBest,
                                .playerPointsForBest = score.playerForBest};
        botFakeUserData_ = facts.MakeUp(Random::Shared());
        botFakeUserData_->user_id = turns.realOpponentId;
        botFakeUserData_->display_name = turns.opponentName;
        botFakeUserData_->country_code = player.userData.country_code;
    }
    BotClient().UserInfoReceived(
        {.result = vazizo::user_info_result::result_enum::success, .user_data = botFakeUserData_});
}
