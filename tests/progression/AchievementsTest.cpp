#include "app/LocalizationManager.h"
#include "app/Translate.h"
#include "economy/currency/UICoin.h"
#include "economy/currency/UICoinsFeedback.h"
#include "engine/ui/Text.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/achievements/ComputationDefinition.h"
#include "progression/achievements/UIAchievementItem.h"
#include "protocol/user_data.h"
#include "services/notices/NotificationsManager.h"
#include "tests/support/GameTest.h"

using engine::Settings;

namespace {

class AchievementTest : public testing::Test {
protected:
    void SetUp() override {
        goal->ID = 12;
        goal->ActionType = "spin";
        goal->LevelIds = {21, 22, 23};
        goal->LevelObjectives = {50, 200, 400};
        goal->AchiRewards = {{1, false}, {2, true}, {3, true}};
        manager->OnAchievementLevelUpRequest.Add([&](const auto& args) { asked.push_back(args.achiLevelId); });
        manager->Initialize(1, "abc", {goal});
    }

    engine::TemporaryData data;
    engine::TestWorld world;
    AchievementsManager* manager = engine::World::Create("Achievements")->AddComponent<AchievementsManager>();
    std::shared_ptr<Achievement> goal = std::make_shared<Achievement>();
    std::vector<int> asked;
};

TEST_F(AchievementTest, ScriptsMoveTheStep) {
    const std::pair<const char*, int> cases[] = {
        {"CHECK(lVAR(goals)=3) UPDATE(1)", 11},
        {"CHECK(lVAR(won)=0) UPDATE(1)", 10},
        {"UPDATE(1) CHECK(lVAR(missing)) UPDATE(1)", 11},
        {"CHECK(-1) UPDATE(1)", 10},
        {"CHECK(-2) UPDATE(lVAR(goals)*2)", 16},
        {"UPDATE(lVAR(goals)/2)", 10},
        {"SET((VALUE()+1)%7)", 4},
        {"CHECK(UPDATE(1)+UPDATE(1))", 12},
        {"UPDATE(CHECK(lVAR(goals)>2,5,7))", 15},
        {"CHECK(lVAR(tiny)>0 and lVAR(tiny)<0.001) UPDATE(1)", 11},
        {"sPREF(best,lVAR(goals)+1) UPDATE(gPREF(best))", 14},
        {"CHECK('lVAR(kind)'='coins') UPDATE(1)", 11},
        {"CHECK(lVAR(trap)) UPDATE(1)", 10},
        {"rVAR(x) UPDATE(1)", 10},
        {"check(1) UPDATE(1)", 10},
        {"CHECK(1>>2) UPDATE(1)", 10},
    };
    for (const auto& [script, step] : cases) {
        goal->Set(10);
        goal->ActionData = script;
        manager->AchievementEvent(
            "spin", {{"goals", 3}, {"won", true}, {"tiny", 1e-7f}, {"kind", "coins"}, {"trap", "UPDATE(9)"}});
        EXPECT_EQ(Settings::Shared().GetInt("abc_12LStp"), step) << script;
    }
    EXPECT_FALSE(Settings::Shared().Has("best"));
}

TEST_F(AchievementTest, LevelsAreAskedOnceAndGoInOrder) {
    std::vector<int> paid;
    goal->OnRewardCollected.Add([&](const auto& reward) { paid.push_back(reward.amount); });
    goal->Update(200);
    goal->Update(1);
    EXPECT_EQ(asked, (std::vector{21, 22}));
    manager->AchievementLevelUpResponse(21, false);
    goal->Update(1);
    EXPECT_EQ(asked, (std::vector{21, 22, 21}));

    manager->AchievementLevelUpResponse(22, true);
    goal->Set(2);
    EXPECT_EQ(goal->LocalStep(), 200);
    for (int levelId : {23, 21, 21}) manager->AchievementLevelRewardCollect(levelId, true);
    EXPECT_EQ(paid, std::vector{1});
    EXPECT_EQ(goal->GetObjectiveForThisLevelUI(false), 200);
    EXPECT_EQ(manager->GetCollectableAchievementsCount(false), 1);
    goal->hidden = true;
    EXPECT_EQ(manager->GetCollectableAchievementsCount(false), 0);
}

TEST_F(AchievementTest, ADamagedLevelCountsAsNone) {
    Settings::Shared().SetInt("abc_12LCmpl", -2'000'000'000);
    ASSERT_EQ(goal->LocalCompleted(), -1);
    manager->AchievementLevelUpResponse(21, true);
    EXPECT_EQ(goal->LocalCompleted(), 0);
}

TEST_F(AchievementTest, TheServersLevelsGoToTheUserOfTheSession) {
    *AchievementsManager::completedAchiesLevels = {21, 22};
    *AchievementsManager::achiLevelsToCollect = {22};
    manager->Initialize(1, "other", {goal});
    EXPECT_EQ(std::tuple(goal->LocalStep(), goal->LocalCompleted(), goal->LocalCollected()), std::tuple(200, 1, 0));
    EXPECT_FALSE(Settings::Shared().Has("abc_12LCmpl"));
}

TEST_F(AchievementTest, TheGamesServiceHearsUntilItAcknowledges) {
    std::vector<float> told;
    goal->progressBar = true;
    goal->AndroidID = {"first"};
    manager->OnAchievementProgress.Add([&](const auto& report) {
        told.push_back(report.progress);
        report.callback(true);
    });
    for (int amount : {25, 50, 1}) goal->Update(amount);
    EXPECT_EQ(told, (std::vector{50.0f, 100.0f}));
}

TEST(ComputationDefinition, JoinsConditionsFromLeftToRight) {
    const std::pair<const char*, int> cases[] = {{"[iGoals >= 3 && bWon] iGoals", 3},
                                                 {"[bWon || iGoals = 3 && iGoals < 3]", 0},
                                                 {"[bWon || (iGoals = 3 && iGoals < 3)] 7", 7},
                                                 {"[bWon != False && fSpeed > 2.5] fSpeed", 2},
                                                 {"[iGoals > fSpeed]", 0},
                                                 {"[(bWon] 1", 0},
                                                 {"bWon", 1}};
    for (const auto& [text, value] : cases) {
        ComputationDefinition definition;
        definition.Configure(text);
        EXPECT_EQ(definition.Compute({{"iGoals", 3}, {"bWon", true}, {"fSpeed", 2.75}}), value) << text;
    }
}

using AchievementsInTheGame = GameTest;

TEST_F(AchievementsInTheGame, ThoseThatWaitForTheBannerAreToldTogether) {
    world.Run(1);
    for (auto [id, steps] : {std::pair(3, 5), {5, 10}, {1, 50}})
        AchievementsManager::Instance()->AchievementUpdate(id, steps);
    const auto isShowing = [] {
        return NotificationsManager::Instance()->IsShowingNotificationOfType(NotificationType::Achievement);
    };
    ASSERT_TRUE(RunUntil(isShowing));
    const auto& words = *Screen("Notices/AchievementNotice/Plate/Words").Get<engine::Text>();
    EXPECT_EQ(words.GetText(), Translate("achi_goals_descr", 5));
    world.Run(4);
    EXPECT_EQ(words.GetText(), Translate("achi_wins") + "، " + Translate("achi_clean"));
    LocalizationManager::Instance()->ChangeLanguage("en");
    EXPECT_EQ(words.GetText(), Translate("achi_wins") + ", " + Translate("achi_clean"));
    world.Run(2);
    EXPECT_FALSE(isShowing());
}

TEST_F(AchievementsInTheGame, AllCoinsFlyToThePurseOfRewardsThatAreCollectedTogether) {
    for (auto [id, steps] : {std::pair(3, 5), {5, 10}}) AchievementsManager::Instance()->AchievementUpdate(id, steps);
    Root().ShowAchievementsMenu(false, {});
    world.Run(1);
    for (auto* row : Screen("AchievementsPanel").GetAllBelow<UIAchievementItem>()) row->Signal_OnCollectRelease();
    world.Run(0.7);
    EXPECT_EQ(UICoinsFeedback::Instance()->Owner().GetAllBelow<UICoin>().size(), 12);
}

}  // namespace
