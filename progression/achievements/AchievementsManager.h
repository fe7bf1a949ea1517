#pragma once
// The achievements of the current user. The game reports what happens, with the name of the handler that counts it:
//     achievements->AchievementEvent("free_coins", {{"amount", 500}});
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"

class AchievementFunction;
struct Achievement;

struct AchievementEventArgs {
    std::shared_ptr<Achievement> achievement;
    int achiLevelId = 0;
};

class AchievementsManager : public engine::Component {
public:
    using Item = std::shared_ptr<Achievement>;
    using Achievements = std::vector<Item>;
    using EventData = engine::JsonObject;  // enumerations are passed as numbers
    using Done = std::function<void(bool success)>;

    using AchievementEventArgs = ::AchievementEventArgs;

    // For the games service.
    struct AchievementAndroidEventArgs {
        Item achievement;
        std::string androidId;
        float progress = 0;  // per cent
        Done callback;
    };

    static constexpr int LATEST_ACHI_AMOUNT = 4;

    static AchievementsManager* Instance();

    // Level ids, as the server knows them.
    static inline engine::PerRun<std::vector<int>> completedAchiesLevels, achiLevelsToCollect;

    engine::Event<const AchievementEventArgs&> OnAchievementLevelUpRequest, OnAchievementLeveledUp;
    engine::Event<const AchievementEventArgs&> OnAchievementRewardCollectRequest, OnAchievementRewardCollected;
    engine::Event<const AchievementAndroidEventArgs&> OnAchievementProgress, OnAchievementUnlock;
    engine::Event<> OnUpdateInterface;  // a moment after a reward was collected
    engine::Event<const std::string&> OnSaveLatestAchievement;

    // Keeps only the achievements that are for this client version and have a handler.
    void Initialize(int clientVersion, const std::string& userId, const Achievements& achievements);
    void ResetAllAchievements();
    bool IsInitialized() const { return initialized_; }
    const std::string& GetUserIdForPlayerPref() const { return userIdForPlayerPref; }

    // ==== Counting
    void AchievementEvent(std::string_view handler, const EventData& data);
    void AchievementUpdate(int id, int amount);

    // ==== Levels and rewards, which the server confirms
    void SendAchievementLevelUpRequest(const Item& achievement, int levelId);
    void AchievementLevelUpResponse(int levelId, bool success);
    void SendAchievementLevelRewardCollectRequest(const Item& achievement, int levelId);
    void AchievementLevelRewardCollect(int levelId, bool success);
    void NotifyAchievementLevelUnlocked(const Item& achievement, int level);
    void NotifyAchievementRewardCollected(const Item& achievement, int level);
    void NotifyAchievementProgress(const Item& achievement, const std::string& androidId, float percent, Done callback);
    void NotifyAchievementUnlock(const Item& achievement, const std::string& androidId, Done callback);

    // ==== The last few that the player got, oldest first. As a text they are ids joined by ",".
    void EnqueueLastestAchievement(const Item& achievement);
    void SaveLatestAchievements();
    void LoadLatestAchievements();
    void LoadFromServerLatestAchievements(const std::string& text);
    Achievements GetLatestAchievements() const;
    Achievements GetLatestAchievementsFromString(const std::string& text) const;

    // ==== Lists and counts
    Item GetAchievementByLevelId(int levelId) const;                 // or nullptr
    Achievements GetAchievementsListCopy(bool includeHidden) const;  // in the order of the page
    Achievements GetAchievementsGroup(std::string_view handler) const;
    int GetTotalAchievementsCount(bool includeHidden) const;  // these two count levels
    int GetCompletedAchievementsCount(bool otherUser, bool includeHidden) const;
    int GetCollectableAchievementsCount(bool otherUser) const;  // without hidden achievements
    void SetUpAchievementsForOtherUser(const std::vector<int>& levelIds);

    void OnCreate() override;

private:
    bool IsReady() const;  // if not, logs a warning
    Item WithId(int id) const;
    void AchiServerSynchReq();
    engine::Routine CatchUp();
    engine::Routine UpdateInterfaceSoon();

    bool initialized_ = false;
    int clientVersion_ = 0;
    std::string userIdForPlayerPref;  // prefix of the keys of stored settings
    Achievements inputAchievements_;
    Achievements achievements_, latest_;
    std::map<std::string, Achievements, std::less<>> groups_;  // by handler
    std::map<std::string, std::shared_ptr<AchievementFunction>, std::less<>> handlers_;
    std::map<int, Item> byLevelId_;
    engine::RoutineHandle catchingUp_, updatingInterface_;
};
