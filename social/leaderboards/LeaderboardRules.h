#pragma once
// What the leaderboards' screens share: prizes, text keys, and leaderboard leagues, which group players by level.
#include <cstdint>
#include <string>

enum class LeaderboardCategories { NONE = -1, League, Friends, Country, World };

namespace leaderboards {

constexpr int kPrizeSteps = 4;

struct Prize {
    int amount = 0;
    bool isCash = false;
    int firstRank = 0, lastRank = 0;
};

// Whether weeks end with prizes. With the local backend they don't, so no screen may promise a prize or an end.
bool WeeksAreSettled();
Prize PrizeOf(LeaderboardCategories board, int league, int step);  // steps count from 1; nothing for an unknown league
int64_t WorthOfRank(LeaderboardCategories board, int league, int rank);  // in coins; -1 when it wins nothing

std::string BoardKey(LeaderboardCategories board);  // "ranking_world"; other text keys begin with it
bool LeagueExists(int league);
std::string LeagueName(int league);
std::string LeagueLevels(int league);

}  // namespace leaderboards
