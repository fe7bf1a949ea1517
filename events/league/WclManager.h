#pragma once
// The championship league, in which countries compete for a season.
#include <string>

#include "core/Manager.h"
#include "protocol/forward.h"

class WclManager : public Manager<WclManager> {
public:
    std::string serverScoreboard;  // the seasonal leaderboard that the player is in; empty until the server tells

    void OnLeaderboardReceived(const vazizo::seasonal_leaderboard_response& response);
    void OnCountryLeaderboardReceived(const vazizo::seasonal_leaderboard_country_result& result);
    void OnLeaderboardsEnded(const vazizo::seasonal_leaderboard_result& result);
    void OnRewardReceived(const vazizo::seasonal_leaderboard_result& result);
    static inline engine::PerRun<bool> MainPageLoaded;
    int GetTicketsQuantity() const;
    void RemoveUserCountryScore();
};
