#pragma once
#include "engine/base/Json.h"

// A finished match, as achievements count it.
struct MatchOutcome {
    bool playerWon = false;
    int tierId = 0;
    int gameplayMode = 0;  // one of GameplayTypes
    bool wasChallengeWithFriend = false;
    bool wasCareerMatch = false;
    int playerScore = 0, opponentScore = 0;
    int medalsWon = 0;
    int drawCount = 0;
    int playerBallId = 0;
    bool playerIsWoman = false;

    // For the event "match_end". Scripts read a "win" of 0 as won.
    engine::JsonObject ToDataDictionary() const {
        return {{"win", playerWon ? 0 : 1},
                {"tierNum", tierId},
                {"tierMode", gameplayMode},
                {"isFriendChallange", wasChallengeWithFriend},
                {"isInCareer", wasCareerMatch},
                {"score", playerScore},
                {"oppScore", opponentScore},
                {"medals", medalsWon},
                {"draw", drawCount},
                {"playerBall", playerBallId},
                {"playerIsWoman", playerIsWoman}};
    }
};
