#include "career/CareerChapterData.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "protocol/career_friends_progress.h"
#include "tests/economy/ConfiguredTest.h"

namespace {

// Three chapters of three stages; the second chapter needs 7 stars.
class CareerModel : public ConfiguredTest {
protected:
    void SetUp() override {
        ConfiguredTest::SetUp();
        CareerManager::Chapters chapters;
        CareerManager::Stages stages;
        for (int id = 1; id <= 9; ++id) {
            int chapterId = (id + 2) / 3;
            auto& chapter = chapters[chapterId];
            if (!chapter) chapter = std::make_shared<CareerChapterData>(CareerChapterData{.ID = chapterId});
            chapter->stages.push_back(
                stages[id] = std::make_shared<CareerStageData>(CareerStageData{
                    .ID = id, .chapterID = chapterId, .stageIndexOfChapter = (id - 1) % 3, .numIdx = id}));
        }
        chapters[2]->requiredStars = 7;
        career->Initialize(chapters, stages, {}, {});
    }

    static vazizo::career_status_data Status(const std::vector<int>& stars, uint32_t lives = 3, int nextLife = -1) {
        vazizo::career_status_data status{lives, 3, nextLife, -1};
        for (int won : stars) status.stages.push_back({static_cast<int>(status.stages.size()) + 1, won});
        return status;
    }

    void Start(const vazizo::career_status_data& status) { career->SetupCareerStatus(&status); }
};

}  // namespace

TEST_F(CareerModel, TheCurrentStageIsTheFirstUnplayedOneThatTheStarsAllow) {
    std::pair<std::vector<int>, int> cases[] = {
        {{3, -1, 3}, 2}, {{2, 2, 2}, 3}, {{3, 2, 2}, 4}, {std::vector<int>(12, 3), 9}, {{}, 1}};
    for (const auto& [stars, stageId] : cases) {
        Start(Status(stars));
        EXPECT_EQ(career->GetCurrentStageId(), stageId);
        EXPECT_EQ(career->GetCurrentChapterID(), (stageId + 2) / 3);
    }

    career->GetChapterData(1)->requiredStars = 5;
    EXPECT_EQ(career->DetectCurrentStageId(-1, -1), 1);
}

TEST_F(CareerModel, AWinCreditsTheStagesOwnChapterWithWhatIsNew) {
    Start(Status({3, 2, 2}));
    career->WonAtStage(4, 2, true);
    EXPECT_EQ(career->GetCurrentStageId(), 5);
    career->WonAtStage(2, 3, true);
    career->WonAtStage(1, 1, true);
    EXPECT_EQ(career->GetChapterData(1)->stars, 8);
    EXPECT_EQ(career->GetChapterData(2)->stars, 2);
    EXPECT_EQ(career->GetCurrentStageId(), 5);
}

TEST_F(CareerModel, ALockedChapterOpensWithTheStarsOfAReplay) {
    Start(Status({2, 2}));
    career->GetChapterData(2)->thisSessionRequiredStars = 7;
    career->WonAtStage(3, 2, true);
    EXPECT_EQ(career->GetCurrentStageId(), 3);
    EXPECT_FALSE(career->IsStagePlayable(4));
    career->WonAtStage(1, 3, true);
    EXPECT_EQ(career->GetCurrentChapterID(), 2);
    EXPECT_TRUE(career->IsStagePlayable(4) && !career->IsStagePlayable(5));
}

TEST_F(CareerModel, LivesCountAtOnceAndStarsAfterTheMatch) {
    Start(Status({3}));
    career->WaitingUpdateStatus = true;
    career->CareerStatusUpdateReceived(Status({3, 2}, 1, 100));
    EXPECT_FALSE(career->WaitingUpdateStatus);
    EXPECT_EQ(career->GetPlayerStars(), 3);
    EXPECT_FLOAT_EQ(career->TimeToFullLifes(), 100 + configuration->GetInt("careerRefillLifeTime", 7200));

    world.Run(40, 10);
    career->UpdateCareerDataAfterMatch(true);
    EXPECT_EQ(career->GetPlayerStars(), 5);
    EXPECT_NEAR(career->NextFreeLifeRemainingTime(), 60, 0.1);
    world.Run(70, 10);
    EXPECT_EQ(career->NextFreeLifeRemainingTime(), -1);

    career->CareerStatusUpdateReceived(Status({}, 2'000'000'000));
    EXPECT_LE(career->Health, 1000);  // the bar counts through all of them
    career->UpdateCareerDataAfterMatch(true);
    EXPECT_EQ(career->GetPlayerStars(), 5);
}

TEST_F(CareerModel, TheNearestFriendsAreShownWithinTheLimits) {
    Start(Status({3, 3}));
    engine::JsonObject general = configuration->generalDictionary.Object();
    general.Set("CareerFriendsAboveGroupMax", engine::JsonObject{{"_value", 2}});
    configuration->generalDictionary = general;

    vazizo::career_friends_progress answer;
    for (int stage : {9, 5, 7, 0, 3, 3, 3, 3, 3, 3, 5}) answer.progress.push_back({"friend", stage});
    career->OnCareerFriendsProgressReceived(&answer);
    for (auto [stage, friends] : {std::pair{1, 1u}, {3, 4}, {5, 2}, {7, 1}, {9, 0}})
        EXPECT_EQ(career->GetFriendsAtStage(stage).size(), friends) << stage;
}

TEST_F(CareerModel, ATiersPlayersAreMadeUpAndKeptForAWhile) {
    TierData tier{.id = 3, .populationThresholds = {100, 500, 1000}, .populationMultipliers = {2, 1.5f, 1.2f}};
    for (auto [real, base] : {std::pair{50, 200}, {300, 450}, {5000, 6000}}) {
        player->tiersInfo = {{3, real}};
        tier.ResetDisplayPopulationCache();
        EXPECT_NEAR(tier.GetTierDisplayPopulation(), base, base / 6);
    }

    int shown = tier.GetTierDisplayPopulation();
    player->tiersInfo = {};
    world.Run(29, 0.05);
    EXPECT_EQ(tier.GetTierDisplayPopulation(), shown);
    world.Run(2, 0.05);
    EXPECT_LT(tier.GetTierDisplayPopulation(), 300);
}
