#pragma once
// The career as a server keeps it: the stars of each stage, the current one, lives that come back, and unlimited play.
#include <vector>

#include "protocol/forward.h"

struct OfflineBackendState;

struct OfflineCareerHelper {
    static constexpr int DefaultMaxLives = 3;
    static constexpr int DefaultRefillLifeSeconds = 7200;
    static constexpr int DefaultInfiniteMatchDurationSeconds = 86'400;

    static int GetMaxLives(const OfflineBackendState&) { return DefaultMaxLives; }
    static int GetEffectiveLives(const OfflineBackendState& state);
    static void TickFreeLifeRefill(OfflineBackendState& state, int refillIntervalSeconds);
    static float ComputeSecsToNextFreeLife(const OfflineBackendState& state);  // -1: no life is due
    static void ApplyRefill(OfflineBackendState& state);

    static void TickInfiniteMatch(OfflineBackendState& state);
    static float ComputeSecsToInfiniteMatchEnd(OfflineBackendState& state);  // -1: it isn't on
    static bool IsInfiniteMatchesActive(OfflineBackendState& state);
    // Computes the end from the remaining seconds, for profiles that have only those.
    static void EnsureInfiniteMatchEndsAtMigrated(OfflineBackendState& state);
    static void ApplyInfiniteMatch(OfflineBackendState& state, int durationSeconds);  // added to the time that is left

    static int GetStageStars(const OfflineBackendState& state, int stageId);  // -1: never finished
    static void SetStageStars(OfflineBackendState& state, int stageId, int stars);
    // `playerWins`: the stars that were earned. 0 costs a life, except during unlimited play.
    static void ApplyStageEnd(OfflineBackendState& state, int playerWins, int careerStageId);
    static void GrantStageSpecialPrize(OfflineBackendState& state, int careerStageId);
    static void RecomputeCurrentStage(OfflineBackendState& state);

    static vazizo::career_status_data BuildCareerStatusData(OfflineBackendState& state);
    static std::vector<vazizo::career_stage> BuildStageList(const OfflineBackendState& state);
    static void DispatchCareerStatusUpdate(OfflineBackendState& state);
    static void DispatchCareerUpdates(OfflineBackendState& state);  // the status, then a pending prize
};
