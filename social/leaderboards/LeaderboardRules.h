#pragma once
// What the screens of the leaderboards share: the boards, their prizes and the leagues' texts.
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

// The local backend never ends a week, so nothing may promise a prize or an end while it is in use.
bool WeeksAreSettled();
Prize PrizeOf(LeaderboardCategories board, int league, int step);  // steps count from 1; nothing for an unknown league
int64_t WorthOfRank(LeaderboardCategories board, int league, int rank);  // in coins; -1 when it wins nothing

std::string BoardKey(LeaderboardCategories board);  // "ranking_world"; other keys add to it
bool LeagueExists(int league);
std::string LeagueName(int league);
std::string LeagueLevels(int league);

}  // namespace leaderboards
