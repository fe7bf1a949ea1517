#include "localbackend/profile/OfflineAchievementRewardHelper.h"

#include <algorithm>
#include <climits>
#include <set>

#include "config/ConfigurationManager.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/OfflineBackendState.h"

static std::vector<std::shared_ptr<Achievement>> ConfiguredAchievements() {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration) return {};
    return configuration->GetParsedAchiList();
}

static bool ListsLevel(const std::vector<int>& levelIds, int levelId) {
    return std::ranges::count(levelIds, levelId) > 0;
}

// ---- Levels

bool OfflineAchievementRewardHelper::IsConfiguredLevelId(int levelId) {
    if (!ConfigurationManager::Instance()) return levelId > 0;
    for (const auto& achievement : ConfiguredAchievements())
        if (ListsLevel(achievement->LevelIds, levelId)) return true;
    return false;
}

std::vector<int> OfflineAchievementRewardHelper::GetTierLevelIdsForDefinition(int definitionId) {
    for (const auto& achievement : ConfiguredAchievements()) {
        if (achievement->ID != definitionId || achievement->LevelIds.empty()) continue;
        std::set<int> ids(achievement->LevelIds.begin(), achievement->LevelIds.end());
        return {ids.begin(), ids.end()};
    }
    return {};
}

std::vector<int> OfflineAchievementRewardHelper::BuildContiguousTierLevelIds(int definitionId) {
    std::vector<int> ids;
    if (!ConfigurationManager::Instance()) return ids;  // every id would count as a level
    for (int id = definitionId; id < INT_MAX && IsConfiguredLevelId(id + 1);) ids.push_back(++id);
    return ids;
}

bool OfflineAchievementRewardHelper::TryResolveAchievementRequestId(const OfflineBackendState& state, int requestedId,
                                                                    int& levelId) {
    if (requestedId < 0) return false;
    std::vector<int> ids{requestedId};
    if (!IsConfiguredLevelId(requestedId)) ids = GetTierLevelIdsForDefinition(requestedId);
    if (ids.empty()) ids = BuildContiguousTierLevelIds(requestedId);
    if (ids.empty()) return false;

    auto level = std::ranges::find_if(ids, [&](int id) { return ListsLevel(state.achievementsToCollect, id); });
    if (level == ids.end())
        level = std::ranges::find_if(ids, [&](int id) { return !ListsLevel(state.claimedAchievements, id); });
    levelId = level == ids.end() ? ids.back() : *level;
    return true;
}

// ---- Rewards

bool OfflineAchievementRewardHelper::TryGetLevelReward(int levelId, Reward& reward) {
    for (const auto& achievement : ConfiguredAchievements())
        for (int index = 0; index < std::ssize(achievement->LevelIds); ++index)
            if (achievement->LevelIds[index] == levelId && TryReadReward(*achievement, index, reward)) return true;
    return false;
}

bool OfflineAchievementRewardHelper::TryReadReward(const Achievement& achievement, int levelIndex, Reward& reward) {
    const std::vector<Reward>& rewards = achievement.AchiRewards;
    if (levelIndex < 0 || levelIndex >= std::ssize(rewards) || rewards[levelIndex].amount <= 0) return false;
    reward = rewards[levelIndex];
    return true;
}

bool OfflineAchievementRewardHelper::TryRegisterLevelUp(OfflineBackendState& state, int requestedId,
                                                        int& resolvedLevelId,
                                                        vazizo::new_achievement_response::status_type& status) {
    using Status = vazizo::new_achievement_response::status_type;
    status = Status::invalid_id;
    int level = 0;
    Reward reward;
    if (!TryResolveAchievementRequestId(state, requestedId, level) || !TryGetLevelReward(level, reward)) return false;
    bool isReached = ListsLevel(state.claimedAchievements, level),
         waits = ListsLevel(state.achievementsToCollect, level);
    if (isReached && !waits) return false;

    if (!isReached) state.claimedAchievements.push_back(level);
    if (!waits) state.achievementsToCollect.push_back(level);
    resolvedLevelId = level;
    status = Status::success;
    return true;
}

bool OfflineAchievementRewardHelper::TryCollectReward(OfflineBackendState& state, int requestedId, Reward& reward,
                                                      vazizo::achievement_reward_response::status_type& status) {
    using Status = vazizo::achievement_reward_response::status_type;
    status = Status::invalid_id;
    int level = 0;
    if (!TryResolveAchievementRequestId(state, requestedId, level)) return false;
    bool isReached = ListsLevel(state.claimedAchievements, level),
         waits = ListsLevel(state.achievementsToCollect, level);
    if (isReached && !waits) status = Status::already_consumed;
    if (!waits || !TryGetLevelReward(level, reward)) return false;

    OfflineCurrencyHelper::Credit(state, reward.isHardCurrency, reward.amount);
    std::erase(state.achievementsToCollect, level);
    if (!isReached) state.claimedAchievements.push_back(level);
    status = Status::success;
    return true;
}
