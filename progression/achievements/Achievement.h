#pragma once
// A goal with levels. Its script changes one counter, the step. When the step reaches a level's objective, the server
// confirms the level, and the player can collect its reward. Lists are indexed by level, from 0; level -1 is none.
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "engine/scene/Event.h"

struct Achievement : std::enable_shared_from_this<Achievement> {
    struct AchiReward {
        int amount = 0;
        bool isHardCurrency = false;  // cash, else coins
    };

    using OnRewardCollectedEventArgs = AchiReward;

    int ID = 0;
    bool hidden = false;
    bool progressBar = false;
    std::string TagTitle, TagDesc;       // text keys
    std::string ActionType;              // name of its AchievementFunction; empty: none
    std::string ActionData;              // the script that it runs
    std::vector<std::string> AndroidID;  // ids in the games service; empty: not reported to it
    std::vector<int> LevelIds;
    std::vector<int> LevelObjectives;
    std::vector<AchiReward> AchiRewards;
    int UISortingOrder = 0;
    int minClientVersion = 0;
    int maxClientVersion = 0;  // below 1: no bound

    int OtherUserCompleted = -1, OtherUserCollected = -1;  // of the other player whose list is shown
    engine::Event<const OnRewardCollectedEventArgs&> OnAchievementCompleted, OnRewardCollected;  // for each level

    // ==== The player's progress, which is kept in the settings
    int LocalStep() const { return Stored("LStp", 0); }
    int LocalCompleted() const { return StoredLevel("LCmpl"); }
    int LocalCollected() const { return StoredLevel("LClt"); }

    void Compute(const engine::JsonObject& data);  // runs its script on an event
    void Update(int amount);
    void Set(int value);
    int ValidateLocalStep(int value) const;  // never below the objective of the completed level

    // ==== Confirmation by the server
    std::vector<int> CheckCompletionUpdate() const;  // levels that are reached, but not confirmed
    void ManageLevelUP();                            // asks the server to confirm them, once until it answers
    void LevelUpResponse(int levelId, bool success);
    void ForgetRequests() { askedLevelIds_.clear(); }
    void ManageCollect();  // asks for the next reward
    void RewardCollectedResponse(int levelId, bool success);
    void SynchCompletionState(int serverLevelId, bool stillToBeCollected, bool otherUser);

    // ==== With the games service
    void SynchGooglePlayAchi();
    void SendProgress(int level);
    void Unlock(int level);
    void OnCompletedAckReceived(int level) { receivedCompletedAck_.insert(level); }

    // ==== What is shown. Names with "UI" are about the next reward to collect, not about the next level to reach.
    int GetMaxLevel() const { return static_cast<int>(LevelIds.size()); }
    bool GetIsWithProgress() const { return GetMaxLevel() > 1; }
    int GetLevel() const { return LocalCompleted(); }
    bool IsCompleted() const { return LocalCompleted() >= GetMaxLevel() - 1; }
    int GetObjectiveForThisLevel() const;  // the next one to reach; 0: none is left
    int GetMaxObjectiveForThisLevel() const { return ObjectiveNear(static_cast<int>(LevelObjectives.size())); }
    int ObjectiveNear(int level) const;  // objective of the existing level nearest to this one; 0 without levels

    int GetLocalCollectedUI(bool otherUser) const { return otherUser ? OtherUserCollected : LocalCollected(); }
    int GetLevelUI(bool otherUser) const { return GetLocalCollectedUI(otherUser); }
    bool GetIsCompletedUI(bool otherUser) const { return GetLevelUI(otherUser) >= GetMaxLevel() - 1; }
    bool GetIsCollectable(bool otherUser) const;
    int GetObjectiveForThisLevelUI(bool otherUser) const { return ObjectiveNear(GetLevelUI(otherUser) + 1); }
    int GetLocalStepUI() const;
    int GetThisLevelRewardAmountUI(bool otherUser) const { return RewardNear(GetLevelUI(otherUser) + 1).amount; }
    bool GetThisLevelRewardIsHardCurrencyUI(bool otherUser) const {
        return RewardNear(GetLevelUI(otherUser) + 1).isHardCurrency;
    }
    std::string Description(int objective) const;  // translated

private:
    std::string KeyOf(const char* suffix) const;
    int Stored(const char* suffix, int otherwise) const;
    int StoredLevel(const char* suffix) const;  // -1: none
    void Store(const char* suffix, int value) const;
    int IndexOf(int levelId) const;  // or -1
    AchiReward RewardNear(int level) const;
    bool AwaitsAck(int level) const;

    mutable std::string userId_;  // the last user that AchievementsManager had
    std::set<int> askedLevelIds_, receivedCompletedAck_;
};
