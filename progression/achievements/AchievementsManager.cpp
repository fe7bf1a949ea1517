#include "progression/achievements/AchievementsManager.h"

#include <algorithm>

#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "progression/achievements/Achievement.h"

DESCRIBE(AchievementsManager) {}

AchievementsManager* AchievementsManager::Instance() {
    return *engine::instanceOf<AchievementsManager>;
}

void AchievementsManager::OnCreate() {
    *engine::instanceOf<AchievementsManager> = this;
}

void AchievementsManager::Initialize(int clientVersion, const std::string& userId, const Achievements& achievements) {
    userIdForPlayerPref = userId;
    achievements_.clear();
    for (const auto& achievement : achievements) {
        bool isTooNew = achievement->minClientVersion > std::max(clientVersion, 0);
        bool isTooOld = achievement->maxClientVersion > 0 && achievement->maxClientVersion < clientVersion;
        if (!isTooNew && !isTooOld && !achievement->ActionType.empty()) achievements_.push_back(achievement);
    }
}

AchievementsManager::Achievements AchievementsManager::GetAchievementsListCopy(bool includeHidden) const {
    Achievements list;
    for (const auto& achievement : achievements_)
        if (includeHidden || !achievement->hidden) list.push_back(achievement);
    std::stable_sort(list.begin(), list.end(),
                     [](const auto& a, const auto& b) { return a->UISortingOrder < b->UISortingOrder; });
    return list;
}
