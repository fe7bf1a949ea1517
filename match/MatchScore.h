#pragma once
// The score of the match that runs, or ran last. The in-match page counts and shows it; whoever else wants to know it
// needs no page.
#include <array>
#include <vector>

struct MatchScore {
    int hitShot = 0, hitShotOpp = 0;                // points or goals of the player and the opponent
    int hitShotForBest = 0, hitShotOppForBest = 0;  // without extra time, for the best result

    std::array<int, 5> shotResults{}, shotResultsOpp{};  // of the running series of free kicks: 1 is a goal
    int shotIndex = 0, shotIndexOpp = 0;                 // free kicks taken; goes on past five
    std::vector<int> playerCurrScore, oppCurrScore;      // the series as the server tells it
    int lastMaxPlScore = 0, lastMaxOppScore = 0;
    int overTimeScore = 0, overTimeScoreOpp = 0;  // from series that ended level
    int drawCount = 0;
};
