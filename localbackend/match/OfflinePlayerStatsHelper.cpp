#include "localbackend/match/OfflinePlayerStatsHelper.h"

#include "app/PlayerData.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "localbackend/OfflineBackendState.h"
#include "protocol/bot_match_end.h"

void OfflinePlayerStatsHelper::TryUpdateBestShots(OfflineBackendState& state, const vazizo::bot_match_end& data) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    auto tier = configuration ? configuration->tiersData.Get(data.tier_id) : nullptr;
    if (data.quit_requested || !tier || tier->gameplayType != GameplayTypes::TargetRace) return;
    int best = 0;
    engine::Parse(state.bestShots, best);
    if (data.player_points_for_best > std::max(best, 0)) state.bestShots = engine::ToText(data.player_points_for_best);
}

void OfflinePlayerStatsHelper::SyncToPlayerData(const OfflineBackendState& state) {
    PlayerData* player = PlayerData::Instance();
    if (!player) return;
    PlayerData::UserData& user = player->userData;
    user.gamesWon = state.gamesWon;
    user.gamesPlayed = state.gamesPlayed;
    user.win_streak = state.winStreak;
    user.loss_streak = state.lossStreak;
    user.best_win_streak = state.bestWinStreak;
    user.goals_scored = state.goalsScored;
    user.total_winnings = state.totalWinnings;
    user.best_shots = user.best_result_shooting = state.bestShots;
}
