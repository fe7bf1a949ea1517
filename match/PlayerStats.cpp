#include "match/PlayerStats.h"

#include "config/ConfigurationManager.h"

void PlayerStats::AddTargetHit() {
    ++targetHitCount;
    ++continuousTargetHitCount;
    continuousTargetMissCount = 0;
}

void PlayerStats::AddTargetMiss() {
    ++targetMissCount;
    ++continuousTargetMissCount;
    continuousTargetHitCount = 0;
}

void PlayerStats::AddScore(TargetType type, TargetPart part) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    score += configuration ? configuration->GetTargetPoints(type, part) : part == TargetPart::Inner ? 2 : 1;
}

void PlayerStats::AddSaved() {
    ++savedCount;
    ++continuousSavedCount;
    continuousUnSavedCount = 0;
    unEffortGoals = 0;
}

void PlayerStats::AddUnSaved(bool wasWithNoEffort) {
    ++unSavedCount;
    ++continuousUnSavedCount;
    continuousSavedCount = 0;
    if (wasWithNoEffort) ++unEffortGoals;
}
