#include "progression/achievements/Achievement.h"

#include <algorithm>
#include <climits>

#include "app/Translate.h"
#include "engine/storage/Settings.h"
#include "progression/achievements/AchievementScript.h"
#include "progression/achievements/AchievementsManager.h"

// --- What is stored

std::string Achievement::KeyOf(const char* suffix) const {
    if (const auto* manager = AchievementsManager::Instance(); manager && manager->IsInitialized())
        userId_ = manager->GetUserIdForPlayerPref();
    return engine::Str(userId_, "_", ID, suffix);
}

int Achievement::Stored(const char* suffix, int otherwise) const {
    return engine::Settings::Shared().GetInt(KeyOf(suffix), otherwise);
}

// Limited, because loops run up to this level, and the setting may be damaged.
int Achievement::StoredLevel(const char* suffix) const {
    constexpr int kMost = 1000;
    return std::clamp(Stored(suffix, -1), -1, kMost);
}

void Achievement::Store(const char* suffix, int value) const {
    engine::Settings::Shared().SetInt(KeyOf(suffix), value);
    engine::Settings::Shared().Save();
}

// --- The step

void Achievement::Compute(const engine::JsonObject& data) {
    AchievementScript(*this, data).ManageEventActionGroups();
}

void Achievement::Update(int amount) {
    Store("LStp", static_cast<int>(std::clamp<int64_t>(int64_t{LocalStep()} + amount, INT_MIN, INT_MAX)));
    SynchGooglePlayAchi();
    ManageLevelUP();
}

void Achievement::Set(int value) {
    Store("LStp", ValidateLocalStep(value));
    SynchGooglePlayAchi();
    ManageLevelUP();
}

int Achievement::ValidateLocalStep(int value) const {
    return LocalCompleted() < 0 || LevelObjectives.empty() ? value : std::max(value, ObjectiveNear(LocalCompleted()));
}

// --- Levels

int Achievement::IndexOf(int levelId) const {
    const auto found = std::ranges::find(LevelIds, levelId);
    return found == LevelIds.end() ? -1 : static_cast<int>(found - LevelIds.begin());
}

std::vector<int> Achievement::CheckCompletionUpdate() const {
    std::vector<int> reached;
    for (int level = std::max(LocalCompleted() + 1, 0);
         level < std::ssize(LevelObjectives) && LocalStep() >= LevelObjectives[level]; ++level)
        reached.push_back(level);
    return reached;
}

void Achievement::ManageLevelUP() {
    for (int level : CheckCompletionUpdate())
        if (level < GetMaxLevel() && askedLevelIds_.insert(LevelIds[level]).second)
            AchievementsManager::Instance()->SendAchievementLevelUpRequest(shared_from_this(), LevelIds[level]);
}

void Achievement::LevelUpResponse(int levelId, bool success) {
    askedLevelIds_.erase(levelId);
    const int confirmed = IndexOf(levelId);
    if (!success || confirmed < 0) return;
    for (int level = LocalCompleted() + 1; level <= confirmed; ++level) {
        Store("LCmpl", level);
        AchievementsManager::Instance()->NotifyAchievementLevelUnlocked(shared_from_this(), level);
        OnAchievementCompleted.Invoke(RewardNear(level));
    }
    SynchGooglePlayAchi();
}

void Achievement::ManageCollect() {
    const int next = LocalCollected() + 1;
    if (next >= 0 && next <= LocalCompleted() && next < GetMaxLevel())
        AchievementsManager::Instance()->SendAchievementLevelRewardCollectRequest(shared_from_this(), LevelIds[next]);
}

void Achievement::RewardCollectedResponse(int levelId, bool success) {
    const int paid = IndexOf(levelId);
    if (paid > LocalCompleted()) return;
    for (int level = LocalCollected() + 1; level <= paid; ++level) {
        Store("LClt", level);
        if (success && level < std::ssize(AchiRewards)) OnRewardCollected.Invoke(RewardNear(level));
        AchievementsManager::Instance()->NotifyAchievementRewardCollected(shared_from_this(), level);
    }
}

void Achievement::SynchCompletionState(int serverLevelId, bool stillToBeCollected, bool otherUser) {
    for (int level = 0; level < GetMaxLevel(); ++level) {
        if (LevelIds[level] != serverLevelId) continue;
        if (otherUser) {
            OtherUserCompleted = std::max(OtherUserCompleted, level);
            if (!stillToBeCollected) OtherUserCollected = std::max(OtherUserCollected, level);
            continue;
        }
        if (LocalCompleted() < level) {
            Store("LCmpl", level);
            Store("LStp", ValidateLocalStep(LocalStep()));
        }
        if (!stillToBeCollected && LocalCollected() < level) Store("LClt", level);
    }
}

// --- The games service

bool Achievement::AwaitsAck(int level) const {
    return level < std::ssize(AndroidID) && !AndroidID[level].empty() && !receivedCompletedAck_.contains(level);
}

void Achievement::SynchGooglePlayAchi() {
    for (int level = 0; level < std::ssize(AndroidID); ++level) {
        if (progressBar && ObjectiveNear(level) > 1)
            SendProgress(level);
        else if (LocalCompleted() >= level)
            Unlock(level);
    }
}

void Achievement::SendProgress(int level) {
    if (!AwaitsAck(level) || LocalStep() <= 0) return;
    const float percent =
        std::min(static_cast<float>(LocalStep()) / static_cast<float>(ObjectiveNear(level)) * 100, 100.0f);
    const auto self = shared_from_this();
    AchievementsManager::Instance()->NotifyAchievementProgress(self, AndroidID[level], percent, [=](bool success) {
        if (success && percent >= 100) self->OnCompletedAckReceived(level);
    });
}

void Achievement::Unlock(int level) {
    if (!AwaitsAck(level)) return;
    const auto self = shared_from_this();
    AchievementsManager::Instance()->NotifyAchievementUnlock(self, AndroidID[level], [=](bool success) {
        if (success) self->OnCompletedAckReceived(level);
    });
}

// --- What is shown

template <class T>
static T NearestOf(const std::vector<T>& byLevel, int level) {
    return byLevel.empty() ? T{} : byLevel[std::clamp(level, 0, static_cast<int>(byLevel.size()) - 1)];
}

int Achievement::ObjectiveNear(int level) const {
    return NearestOf(LevelObjectives, level);
}

Achievement::AchiReward Achievement::RewardNear(int level) const {
    return NearestOf(AchiRewards, level);
}

int Achievement::GetObjectiveForThisLevel() const {
    return LocalCompleted() + 1 < std::ssize(LevelObjectives) ? ObjectiveNear(LocalCompleted() + 1) : 0;
}

bool Achievement::GetIsCollectable(bool otherUser) const {
    return GetLevelUI(otherUser) < (otherUser ? OtherUserCompleted : LocalCompleted());
}

int Achievement::GetLocalStepUI() const {
    if (LevelObjectives.empty()) return 0;
    if (LocalCollected() < 0) return LocalStep();
    return std::min(std::max(LocalStep(), ObjectiveNear(LocalCollected())), GetMaxObjectiveForThisLevel());
}

std::string Achievement::Description(int objective) const {
    return GetIsWithProgress() && objective <= 1 ? Translate(TagDesc + "_single") : Translate(TagDesc, objective);
}
