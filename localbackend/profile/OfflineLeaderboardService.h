#pragma once
// The leaderboards, which rank the player among the made-up players.
struct OfflineBackendState;

class OfflineLeaderboardService {
public:
    explicit OfflineLeaderboardService(OfflineBackendState& state) : state_(state) {}

    void HandleGetLeaderboard();
    void HandleSeasonalLeaderboard();
    void HandleSeasonalLeaderboardCountry();

private:
    OfflineBackendState& state_;
};
