#pragma once
// An achievement's level is open, then reached, then collected. Requests name a level, or the achievement itself.
#include <vector>

#include "progression/achievements/Achievement.h"
#include "protocol/achievement_reward_response.h"
#include "protocol/new_achievement_response.h"

struct OfflineBackendState;

// If these return false, they change no output parameter but `status`.
struct OfflineAchievementRewardHelper {
    using Reward = Achievement::AchiReward;

    // For an achievement, finds the first with a reward to collect, else the first not reached, else the last.
    static bool TryResolveAchievementRequestId(const OfflineBackendState& state, int requestedId, int& levelId);
    static bool IsConfiguredLevelId(int levelId);
    static std::vector<int> GetTierLevelIdsForDefinition(int definitionId);  // ascending
    static std::vector<int> BuildContiguousTierLevelIds(int definitionId);   // the consecutive level ids after this id

    static bool TryGetLevelReward(int levelId, Reward& reward);
    static bool TryReadReward(const Achievement& achievement, int levelIndex, Reward& reward);

    static bool TryRegisterLevelUp(OfflineBackendState& state, int requestedId, int& resolvedLevelId,
                                   vazizo::new_achievement_response::status_type& status);
    static bool TryCollectReward(OfflineBackendState& state, int requestedId, Reward& reward,
                                 vazizo::achievement_reward_response::status_type& status);
};
