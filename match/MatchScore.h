#pragma once
// The score of the current match, or of the last one. The in-match page updates and shows it; other code reads it here.
#include <array>
#include <vector>

struct MatchScore {
    int hitShot = 0, hitShotOpp = 0;  // points or goals of the player and the opponent
    // For the best result: the player's points without extra time, and the points that the bot made while he was away.
    int hitShotForBest = 0, hitShotOppForBest = 0;

    std::array<int, 5> shotResults{}, shotResultsOpp{};  // of the running series of free kicks: 1 is a goal
    int shotIndex = 0, shotIndexOpp = 0;                 // free kicks taken; goes on past five
    std::vector<int> playerCurrScore, oppCurrScore;      // the current series, from the server
    int lastMaxPlScore = 0, lastMaxOppScore = 0;
    int overTimeScore = 0, overTimeScoreOpp = 0;  // goals of earlier series, which ended in a draw
    int drawCount = 0;
};
