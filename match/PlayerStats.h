#pragma once
// Statistics of one side in a match. Each ball has them.
#include "match/types.h"

struct PlayerStats {
    int shootCount = 0;
    int goalCount = 0, goalMissCount = 0;
    int targetMissCount = 0, targetHitCount = 0;
    int score = 0;
    int savedCount = 0, unSavedCount = 0;
    int continuousTargetHitCount = 0, continuousTargetMissCount = 0;
    int continuousSavedCount = 0, continuousUnSavedCount = 0;
    int unEffortGoals = 0;  // easy shots that went in since the last save

    void OnStartGame() { *this = {}; }
    void AddShoot() { ++shootCount; }
    void AddGoal() { ++goalCount; }
    void AddGoalMiss() { ++goalMissCount; }
    void AddTargetHit();
    void AddTargetMiss();
    void AddScore(TargetType type, TargetPart part);
    void AddSaved();
    void AddUnSaved(bool wasWithNoEffort);
};
