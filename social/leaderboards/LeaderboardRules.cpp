#include "social/leaderboards/LeaderboardRules.h"

#include "app/GameManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "net/ServerConnection.h"

namespace leaderboards {

using Board = LeaderboardCategories;

bool WeeksAreSettled() {
    return !*ServerConnection::UseOfflineBackend;
}

Prize PrizeOf(Board board, int league, int step) {
    const ConfigurationManager& tables = *ConfigurationManager::Instance();
    if (board == Board::League) {
        if (!LeagueExists(league)) return {};
        return {tables.GetLeaderboardLeaguePrizeAmount(league, step),
                tables.GetLeaderboardLeaguePrizeType(league, step),
                tables.GetLeaderboardLeaguePrizePlacementMin(league, step),
                tables.GetLeaderboardLeaguePrizePlacementMax(league, step)};
    }
    const char* row = board == Board::Friends ? "friends" : board == Board::Country ? "country" : "world";
    return {tables.GetLeaderboardPrizeAmount(row, tables.GetLeaderboardPrizeName(step)),
            tables.GetLeaderboardPrizeType(row, tables.GetLeaderboardPrizeTypeName(step)),
            tables.GetLeaderboardPrizePlacementMin(row, step), tables.GetLeaderboardPrizePlacementMax(row, step)};
}

static int AwardIndex(Board board, int league, int rank) {
    const GameManager& game = *GameManager::Instance();
    switch (board) {
        case Board::League:
            return LeagueExists(league) ? game.GetLeaderboardLeagueAwardIdx(league, rank) : -1;
        case Board::Friends:
            return game.GetLeaderboardFriendsAwardIdx(rank);
        case Board::Country:
            return game.GetLeaderboardCountryAwardIdx(rank);
        default:
            return game.GetLeaderboardWorldAwardIdx(rank);
    }
}

int64_t WorthOfRank(Board board, int league, int rank) {
    constexpr int64_t kCoinsForCash = 10'000;
    const int index = AwardIndex(board, league, rank);
    if (index < 0) return -1;
    const Prize prize = PrizeOf(board, league, index + 1);
    return prize.amount * (prize.isCash ? kCoinsForCash : 1);
}

std::string BoardKey(Board board) {
    switch (board) {
        case Board::League:
            return "ranking_league";
        case Board::Friends:
            return "ranking_friends";
        case Board::Country:
            return "ranking_country";
        default:
            return "ranking_world";
    }
}

bool LeagueExists(int league) {
    return ConfigurationManager::Instance()->leaguesDictionary.contains(league);
}

std::string LeagueName(int league) {
    return Translate(engine::Str("ranking_league_cat_", league < 10 ? "0" : "", league));
}

std::string LeagueLevels(int league) {
    const ConfigurationManager& tables = *ConfigurationManager::Instance();
    return Translate("ranking_level_min_max", tables.GetLeagueLevelRangeMin(league),
                     tables.GetLeagueLevelRangeMax(league));
}

}  // namespace leaderboards
