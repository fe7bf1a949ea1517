#pragma once
// The career: its chapters and stages, how far the player has come, his lives, and where his friends are. Ids of
// chapters and stages run from 1 without gaps. This is a copy: the server owns stars and lives, and sends them in a
// status. The player sees stars as medals. Sources by theme: CareerManager_Lives, _Prizes, _Friends.
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "career/types.h"
#include "config/ConfigTable.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "protocol/career_reward.h"
#include "protocol/career_status_data.h"
#include "protocol/friend_progress.h"

class HeldMoney;
struct CareerChapterData;
struct CareerChapterUiData;
struct CareerStageData;
struct CostData;
namespace engine {
class Sprite;
}

class CareerManager : public engine::Component {
public:
    using CareerStageTypes = ::CareerStageTypes;
    using CareerPrizeTypes = ::CareerPrizeTypes;
    using CareerStarsRewardType = ::CareerStarsRewardType;
    using CareerStarsType = ::CareerStarsType;
    using CareerStarsData = ::CareerStarsData;
    using CareerPrizeData = ::CareerPrizeData;

    using Stage = std::shared_ptr<CareerStageData>;
    using Chapter = std::shared_ptr<CareerChapterData>;
    using Chapters = ConfigTable<int, CareerChapterData>;
    using Stages = ConfigTable<int, CareerStageData>;
    using ChapterUis = ConfigTable<int, CareerChapterUiData>;
    using Prizes = engine::OrderedMap<std::string, CareerPrizeData>;
    using Friends = std::vector<vazizo::friend_progress>;
    using FriendsByStage = engine::OrderedMap<int, Friends>;

    static CareerManager* Instance();

    static inline engine::PerRun<int> CAREER_UNLOCK_LEVEL{3};  // the player's level that opens the career
    static inline engine::PerRun<bool> CAREER_TIER_POPUP_AUTO_OPEN{true};
    static constexpr const char* RefillProductId = "career_refill";
    static bool IsUnlocked();  // the player has reached CAREER_UNLOCK_LEVEL

    bool use3DCareer = true;  // set by the scene: after quitting a career match, the player comes back to the map

    // Set when a stage starts, for the map that shows the result.
    int StageStarsBeforeGame = 0;
    bool NextStageWasLocked = false;
    int NextStageWas = 0;  // its id; -1: there is none
    bool CareerStageWasPlayedWithInfiniteMatchesActive = false;

    // Takes the configuration's tables.
    void Initialize(Chapters chapters, Stages stages, ChapterUis chapterUi, Prizes prizes);
    void OnConfigDataParsed();

    // ==== Chapters and stages. For an unknown id, the getters log a warning and return nullptr.
    bool HasStageData(int id) const { return stagesData_.contains(id); }
    bool HasChapterData(int id) const { return chaptersData_.contains(id); }
    Stage GetStageData(int id) const;  // beyond the last one: the last one
    Chapter GetChapterData(int id) const;
    std::shared_ptr<CareerChapterUiData> GetChapterUIData(int id) const;
    std::vector<std::shared_ptr<CareerChapterUiData>> GetAllChaptersUIData() const;
    std::vector<int> GetChapterIdsList() const;  // of the chapters on the map
    const ChapterUis& GetChaptersList() const { return chaptersUIData_; }
    const Chapters& GetChaptersDataList() const { return chaptersData_; }
    const Stages& StagesData() const { return stagesData_; }
    int StageCount() const { return static_cast<int>(stagesData_.size()); }
    int GetCareerMaxStageID() const { return StageCount(); }
    int GetCareerMaxChapterID() const { return static_cast<int>(chaptersData_.size()); }

    Stage GetFirstStage() const { return firstStage_; }
    int GetStageIdx(int id) const;  // its position in the career, from 1
    Stage GetNextStage(const CareerStageData* stage) const;
    Stage GetPreviousStage(const CareerStageData* stage) const;
    int GetNextStageId(const CareerStageData* stage) const;  // -1: there is none
    int GetPreviousStageId(const CareerStageData* stage) const;
    int GetNextStageId(int id) const { return GetNextStageId(GetStageData(id).get()); }
    int GetPreviousStageId(int id) const { return GetPreviousStageId(GetStageData(id).get()); }

    // ==== Progress
    int GetCurrentStageId() const { return currentStageId_; }
    int GetCurrentChapterID() const { return currentChapterID_; }
    Chapter GetCurrentChapterData() const { return GetChapterData(currentChapterID_); }
    int GetPlayerStars() const;
    int GetCareerMaxStars() const;
    bool IsStageSelected(int id) const { return id == currentStageId_; }
    bool IsStageUnlocked(int id) const;  // he has reached it. CareerStageData::IsStageUnlocked checks level and stars
    bool IsStagePlayable(int id) const;  // and has the level and the stars for it
    bool IsChapterUnlocked(int id) const { return IsChapterUnlocked(GetChapterData(id).get()); }
    bool IsChapterUnlocked(const CareerChapterData* chapter) const;

    // The first stage that was never played, searched from that chapter and stage on; -1: from the beginning. If it
    // begins a chapter for which the player lacks stars, the stage before it.
    int DetectCurrentStageId(int startFromChapterId, int startFromStageId) const;
    void UpdateCareerStatus(int startFromChapterId, int startFromStageId);  // makes the detected stage the current one
    void WonAtStage(int stageId, int starsWon, bool checkingLock);
    void OnStarsWon() { UpdateCareerStatus(currentChapterID_, currentStageId_); }
    void AdvanceNextStage(bool checkingLock);
    void AdvanceNextChapter();
    void ResetStagesStatus();
    void ResetProgressStatus();
    void SetupProgressStatus(const vazizo::career_status_data& status, bool checkStagesData);

    // Stages whose change the map still has to show.
    void SetStageAsToBeAnimated(int id);
    void SetStageAsNotAnimated(int id);
    bool IsStageWaitingForAnimation(int id) const;
    void SetStageAsToBeAnimated(const CareerStageData& stage);
    void SetStageAsNotAnimated(const CareerStageData& stage);
    bool IsStageWaitingForAnimation(const CareerStageData& stage) const;

    // ==== Lives. Times are real seconds; -1: there is none, or it has passed.
    int Health = 3, MaxHealth = 3;
    bool WaitingUpdateStatus = false;  // a request was sent that the server answers with a status

    float NextFreeLifeRemainingTime() const;
    float TimeToFullLifes() const;
    // Despite its name, the time that remains in which matches cost no life.
    float CareerInfiniteMatchesElapsedTime() const;
    bool IsInfiniteMatchesActive() const;
    bool IsEndlessInfiniteMatchesActive() const;  // bought for good
    bool CanBuyEndlessInfiniteMatches() const { return enableEndlessInfiniteMatches_; }
    int GetEndlessInfiniteMatchesProductId() const { return endlessInfiniteMatchesProductId_; }
    bool IsEndlessInfiniteMatchesProductId(int id) const { return id > 0 && id == endlessInfiniteMatchesProductId_; }
    static CostData GetRefillCost();

    void SetupEndlessInfiniteMatches();
    void SetupCareerStatus(const vazizo::career_status_data* status);  // at login: applies all of it at once
    // Applies the lives at once. The stars wait until the player has left career and match. If the map shows the
    // match's result before that, it adds the match's stars itself, and the status's stars are dropped.
    void CareerStatusUpdateReceived(const vazizo::career_status_data& status);
    void UpdateCareerDataAfterMatch(bool updateProgressStatus);
    void SetupLives(const vazizo::career_status_data& status, double receivedTime = 0);  // also both times; 0: now
    void SetupNextFreeLifeTime(const vazizo::career_status_data& status, double receivedTime = 0);
    void SetupInfiniteMatchesTime(const vazizo::career_status_data& status, double receivedTime = 0);
    void TryPollFreeLifeRefillIfDue();  // these two ask for a status, once each time that their timer runs out
    void TryPollInfiniteMatchExpiryIfDue();

    // ==== Prizes
    // The prize's money is missing from the balance until the map has shown it, or has nothing to show.
    void CareerRewardReceived(const vazizo::career_reward& reward);
    std::shared_ptr<HeldMoney> TakePrizeMoney() { return std::exchange(prizeMoney_, nullptr); }  // to show it
    const vazizo::career_reward* GetCareerReward() const { return careerReward_ ? &*careerReward_ : nullptr; }
    const Prizes& PrizesData() const { return prizesData_; }
    CareerPrizeData GetCareerPrizeData(const std::string& id) const;  // coins where there is no such prize
    static std::shared_ptr<const engine::Sprite> GetPrizeSprite(const CareerPrizeData& prize);
    static std::shared_ptr<const engine::Sprite> GetPrizeSprite(const vazizo::user_info_update* update);
    static std::string GetPrizeInfoAmountText(const CareerPrizeData& prize, int amount);
    static std::string GetPrizeInfoAmountText(const vazizo::user_info_update* update);
    static void AssignRewardPrize(const vazizo::user_info_update& update);  // adds it to the profile

    // ==== Friends on the map
    bool FriendsLabelsEnabled = true;
    FriendsByStage friendsProgressData;  // the friends on the map

    void MakeCareerFriendsProgressRequest();  // when one is due
    void OnCareerFriendsProgressReceived(const vazizo::career_friends_progress* progress);
    Friends GetFriendsAtStage(int stageId) const;
    // The highest first. Once there are `maxAmount` friends, further stages are left out; 0: no limit.
    Friends GetFriendsAbove(int stageId, int maxAmount) const;
    Friends GetFriendsBelow(int stageId, int maxAmount) const;
    void OnUserChanged();
    void ResetFriendCareerProgress();
    void SaveFriendsLabelsEnabled() const;

    // ==== For developers
    void ResetCareerDataTest();
    void SetNextFreeLifeTimeForTest(float seconds);
    void PlaceFriendForTest();

    void OnCreate() override;
    void OnFrame() override;

private:
    struct Countdown {
        float seconds = -1;      // as received
        double receivedAt = -1;  // real seconds since the start

        float Remaining() const;
    };

    void SetStars(CareerStageData& stage, int stars);
    void Poll(bool& isRequested, bool isDue);
    Friends GetFriendsFrom(int stageId, int step, int stages, int maxAmount) const;

    Chapters chaptersData_;
    Stages stagesData_;
    ChapterUis chaptersUIData_;
    Prizes prizesData_;
    Stage firstStage_;
    int currentStageId_ = 1;
    int currentChapterID_ = 1;
    std::vector<int> stagesToBeAnimated_;

    Countdown nextFreeLife_, infiniteMatches_;
    bool enableEndlessInfiniteMatches_ = false;
    int endlessInfiniteMatchesProductId_ = 0;
    std::optional<vazizo::career_reward> careerReward_;
    std::shared_ptr<HeldMoney> prizeMoney_;
    std::optional<vazizo::career_status_data> deferredStatus_;
    double deferredStatusReceiveTime_ = 0;
    bool freeLifeRefillPollRequested_ = false, infiniteMatchExpiryPollRequested_ = false;
    double lastPollTime_ = -1;  // game time

    int friendProgressRequestTimer_ = 1800;  // seconds between requests
    double lastFriendsRequestTime_ = -1;     // game time
    bool friendsResponseReceived_ = false;
};
