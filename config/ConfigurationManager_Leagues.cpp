// Leagues, ranks and the prizes of leaderboards.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseLeagueData() {}

void ConfigurationManager::ParseLeaderboardPrizes() {}

void ConfigurationManager::ParseSeasonalCountryLeaderboard() {}
