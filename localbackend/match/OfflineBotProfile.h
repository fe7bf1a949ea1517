#pragma once
// Makes up statistics for a bot that fit his level, the player's own, and the match that the two have just played.
#include "protocol/forward.h"

namespace engine {
class Random;
}

struct OfflineBotProfile {
    int level = 1;

    bool isPlayerKnown = false;  // else the bot's level alone decides
    int playerLevel = 1, playerGames = 0, playerWins = 0, playerGoals = 0;

    bool hasLost = false, wasFreeKicks = false;
    int points = 0, playerPoints = 0;
    int pointsForBest = 0, playerPointsForBest = 0;

    vazizo::user_data MakeUp(engine::Random& random) const;

private:
    void MakeUpGames(vazizo::user_data& bot, engine::Random& random) const;
    void MakeUpStreaks(vazizo::user_data& bot, engine::Random& random) const;
    void MakeUpRecords(vazizo::user_data& bot, engine::Random& random) const;
};
