#include "localbackend/match/OfflineMatchService.h"

#include <algorithm>

#include "app/GameManager.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Bytes.h"
#include "engine/base/Random.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/match/OfflinePlayerStatsHelper.h"
#include "localbackend/match/OfflineProgressionHelper.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineLog.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "localbackend/profile/OfflineCareerHelper.h"
#include "localbackend/profile/OfflineFakeUserFactory.h"
#include "protocol/bot_match_end.h"
#include "protocol/bot_match_reward.h"
#include "protocol/bot_match_start.h"
#include "protocol/enter_game_queue_request.h"
#include "protocol/enter_game_queue_result.h"
#include "protocol/m_user_info.h"
#include "protocol/timed_bag_info.h"
#include "social/friends/PlayWithFriendsManager.h"

using namespace engine;
using namespace vazizo;

static std::shared_ptr<TierData> RoomOf(const enter_game_queue_request& data) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration ? configuration->tiersData.Get(OfflineMatchService::ResolveRoomTierId(data)) : nullptr;
}

// ---- The queue

void OfflineMatchService::HandleEnterGameQueue(const enter_game_queue_request& data) {
    HandleLeaveGameQueue();
    activeCareerStageId_ = data.last_career_stage > 0 ? std::optional(data.last_career_stage) : std::nullopt;
    OfflineProtobufBuilders::Reply(req::type_enum::enter_game_queue_response, &req::enter_game_queue_response_data,
                                   enter_game_queue_result{.result = enter_game_queue_result::result_enum::success});
    if (routineHost_)
        pendingStart_ = routineHost_->StartRoutine(StartAfterDelay(data));
    else
        SendBotMatchStart(data);
}

void OfflineMatchService::HandleLeaveGameQueue() {
    if (!pendingStart_.IsRunning()) return;
    pendingStart_.Stop();
    activeCareerStageId_.reset();
}

Routine OfflineMatchService::StartAfterDelay(enter_game_queue_request data) {
    co_await Seconds(0.5);
    SendBotMatchStart(data);
}

void OfflineMatchService::SendBotMatchStart(const enter_game_queue_request& data) {
    TryDebitEntryFee(data);
    const OfflineFakeUserData& opponent = OfflineFakeUserFactory::PickOpponent(state_, state_.level);
    int league = ResolveProgressionTierId(data);
    std::string difficulty(activeCareerStageId_ ? "bot" : ResolveNonCareerBotDifficulty(league));
    bot_match_start start{.type = difficulty,
                          .motivation = "queue_timeout",
                          .career_stage = activeCareerStageId_.value_or(-1),
                          .match_id = "bot_" + RandomGuid(Random::Shared()).substr(0, 10),
                          .weather_condition = "sun",
                          .m_user_info_data = OfflineFakeUserFactory::ToMUserInfo(opponent)};
    OfflineLog::Info("enter_game_queue -> bot_match_start vs ", opponent.displayName, " difficulty=", difficulty,
                     " progressionTier=", league, activeCareerStageId_ ? Str(" careerStage=", start.career_stage) : "");
    OfflineProtobufBuilders::Reply(req::type_enum::bot_match_start, &req::bot_match_start_data, std::move(start));
}

void OfflineMatchService::TryDebitEntryFee(const enter_game_queue_request& data) {
    int fee = ResolveEntryFee(data);
    if (fee <= 0) return;
    if (!OfflineCurrencyHelper::TryDebitCurrency(state_, "coins", fee))
        return OfflineLog::Warning("entry fee debit failed fee=", fee, " coins=", state_.softCurrency);
    OfflineBackendPersistence::Save(state_, "match-entry-fee");
    OfflineLog::Info("debited entry fee=", fee, " coins=", state_.softCurrency);
}

int OfflineMatchService::ResolveEntryFee(const enter_game_queue_request& data) const {
    int stageId = activeCareerStageId_.value_or(data.last_career_stage);
    const CareerManager* career = CareerManager::Instance();
    if (stageId > 0 && career && career->HasStageData(stageId))
        if (int fee = career->GetStageData(stageId)->entryFee(); fee > 0) return fee;
    auto room = RoomOf(data);
    return room ? std::max(room->entryFee, 0) : 0;
}

int OfflineMatchService::ResolveRoomTierId(const enter_game_queue_request& data) {
    if (data.tier_id > 0) return data.tier_id;
    const GameManager* game = GameManager::Instance();
    return game ? std::max(game->CurrentTierId, 1) : 1;
}

int OfflineMatchService::ResolveProgressionTierId(const enter_game_queue_request& data) {
    auto room = RoomOf(data);
    return room && room->TierId >= 1 ? room->TierId : ResolveRoomTierId(data);
}

std::string_view OfflineMatchService::ResolveNonCareerBotDifficulty(int progressionTierId) {
    static constexpr std::string_view byLeague[6][2] = {{"very_easy", "medium"}, {"easy", "medium"},
                                                        {"medium", "medium"},    {"hard", "hard"},
                                                        {"hard", "very_hard"},   {"ultra_hard", "very_hard"}};
    return byLeague[std::clamp(progressionTierId, 1, 6) - 1][Random::Shared().Value() >= 0.5f];
}

// ---- The end of a match

void OfflineMatchService::HandleBotMatchEnd(const bot_match_end* data) {
    if (data && data->quit_requested)
        BookQuit(*data);
    else if (data)
        BookResult(*data);
    activeCareerStageId_.reset();
}

void OfflineMatchService::BookQuit(const bot_match_end& data) {
    int refund = ApplyLossRefund(data);
    SaveAndReward(data, false, "bot-match-quit");
    DispatchCoins(refund);
}

void OfflineMatchService::BookResult(const bot_match_end& data) {
    bool won = data.player_wins >= 1;
    int oldLevel = state_.level;
    int credited = won ? BookWin(data) : BookLoss(data);
    ++state_.gamesPlayed;
    state_.goalsScored = SaturatedInt(int64_t{state_.goalsScored} + std::max(data.player_points, 0));
    OfflinePlayerStatsHelper::TryUpdateBestShots(state_, data);
    int xp = OfflineProgressionHelper::ApplyMatchXp(state_, data.tier_id, won);

    SaveAndReward(data, won, "bot-match-end");
    OfflinePlayerStatsHelper::SyncToPlayerData(state_);
    if (xp > 0) OfflineCurrencyHelper::DispatchUserInfoUpdate(user_info_update::type_enum::xp, xp, state_.xp);
    if (state_.level > oldLevel) OfflineCurrencyHelper::DispatchLevelUpdates(state_, state_.level - oldLevel);
    DispatchCoins(credited);
}

int OfflineMatchService::BookWin(const bot_match_end& data) {
    constexpr int kBoardPoints = 25;
    ++state_.gamesWon;
    state_.bestWinStreak = std::max(state_.bestWinStreak, ++state_.winStreak);
    state_.lossStreak = 0;
    state_.leaderboardScore += kBoardPoints;
    state_.AddCoins(data.pot);
    state_.SyncTotalWinningsFromWins();
    return std::max(data.pot, 0);
}

int OfflineMatchService::BookLoss(const bot_match_end& data) {
    state_.winStreak = 0;
    ++state_.lossStreak;
    return ApplyLossRefund(data);
}

int OfflineMatchService::ApplyLossRefund(const bot_match_end& data) {
    int fee = ResolveEntryFee({.tier_id = data.tier_id, .last_career_stage = ResolveCareerStageId(data).value_or(-1)});
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    return OfflineCurrencyHelper::ApplyLossRefund(state_, fee, friends && friends->ChallengeActive);
}

void OfflineMatchService::SaveAndReward(const bot_match_end& data, bool won, std::string_view reason) {
    auto outcome = OfflineTimedBagRewardHelper::OnBotMatchEnd(state_, data.quit_requested, won, data.tier_id,
                                                              IsCareerBotMatch(data));
    bool isCareer = TryApplyCareerBotMatchEnd(data);
    OfflineBackendPersistence::Save(state_, reason);
    DispatchBotMatchReward(outcome);
    if (isCareer) OfflineCareerHelper::DispatchCareerUpdates(state_);
}

std::optional<int> OfflineMatchService::ResolveCareerStageId(const bot_match_end& data) const {
    if (activeCareerStageId_ || data.career_stage < 1) return activeCareerStageId_;
    return data.career_stage;
}

bool OfflineMatchService::TryApplyCareerBotMatchEnd(const bot_match_end& data) {
    std::optional<int> stage = ResolveCareerStageId(data);
    if (!stage) return false;
    OfflineCareerHelper::ApplyStageEnd(state_, data.player_wins, *stage);
    OfflineLog::Info("career bot match end stage=", *stage, " wins=", data.player_wins,
                     " lives=", OfflineCareerHelper::GetEffectiveLives(state_));
    return true;
}

void OfflineMatchService::DispatchBotMatchReward(const OfflineTimedBagRewardHelper::BotMatchEndOutcome& outcome) {
    OfflineProtobufBuilders::Reply(
        req::type_enum::bot_match_reward, &req::bot_match_reward_data,
        bot_match_reward{.timed_bag_info = OfflineTimedBagRewardHelper::BuildTimedBagInfo(outcome)});
    OfflineLog::Info("bot_match_end -> bot_match_reward granted=", OfflineLog::Flag(outcome.grantedBag),
                     " bagId=", outcome.grantedBagId);
}

void OfflineMatchService::DispatchCoins(int credited) {
    if (credited > 0)
        OfflineCurrencyHelper::DispatchUserInfoUpdate(user_info_update::type_enum::coins, credited,
                                                      state_.ReportedCoins());
}
