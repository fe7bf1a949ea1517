#pragma once
#include "match/GameplayManager.h"

// The running match's StateData::MotionTime; 0 without a match.
inline double CurrentMotionTime() {
    GameplayManager* match = GameplayManager::Get();
    return match ? match->GetStateData().MotionTime() : 0;
}
