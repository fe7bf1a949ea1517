// The career's chapters and stages, and the tiers that its matches are played in.
#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "config/KVMapHolderManager.h"
#include "match/MiniGameData.h"
#include "net/ServerConnection.h"
#include "protocol/kv_map.h"
#include "tests/config/SectionsTest.h"

using namespace engine;

namespace {

class Career : public SectionsTest {
protected:
    CareerManager* career = World::Create("Career")->AddComponent<CareerManager>();
};

class Tiers : public SectionsTest {};

}  // namespace

TEST_F(Career, KeepsItsStarsAndSkipsWhatIsTooNew) {
    std::string sections = R"({
        "careerChaptersList": [{"id": 1}, {"id": 2, "requiredMedals": 3}, {"id": 3, "clientMinVersion": 1}],
        "careerChapterUI": [{"id": 1, "StadiumOrientation": "Right", "MainViewPosition": "1_2_3_0.5"}, {"id": 3}],
        "careerStagesList": [
            {"id": 1, "chapterId": 1, "stageType": "multi", "prizeType": "none", "customFee": 50,
             "gamePlayJson": "{\"tierId\": \"4\"}", "scoreBronze": 0, "scoreGold": "1.5"},
            {"id": 9, "chapterId": 3}],
        "careerStagesListOthers": [
            {"id": 2, "chapterId": 1, "stageType": "single", "prizeType": "final", "botDiff": "hard"}],
        "careerStagesListOthers1": [{"id": 8, "chapterId": 1}],
        "careerStagesListOthers2": [{"id": 3, "chapterId": 2}],
        "careerStagesListOthers4": [{"id": 7, "chapterId": 1}],
        "careerStagesListAlternatives": [
            {"id": 3, "toClientVersion": -1, "stageType": "multi", "prizeType": "none"},
            {"id": 3, "stageType": "multi", "prizeType": "none", "stageName": "this one", "customFee": 7},
            {"id": 3, "stageType": "single", "prizeType": "none"}],
        "careerRewardsList": [{"id": "cash", "type": "coins"}]})";
    Read(sections);
    ParseCareer();
    career->OnConfigDataParsed();
    std::string stages;
    for (const auto& [id, stage] : career->StagesData())
        stages += Str(id, " ", stage->chapterID, ".", stage->stageIndexOfChapter, " ", stage->numIdx, ", ");
    EXPECT_EQ(stages, "1 1.0 1, 2 1.1 2, 3 2.0 3, ");
    EXPECT_EQ(career->GetCareerMaxChapterID(), 2);
    EXPECT_EQ(career->GetCareerMaxStars(), 6);
    EXPECT_EQ(career->GetChapterUIData(1)->mainViewPosition, (Vector3{1, 2, 3}));
    EXPECT_EQ(career->GetChapterUIData(1)->mainViewDragPosition, 0.5f);

    CareerStageData& match = *career->GetStageData(1);
    EXPECT_EQ(match.multiPlayerTierId, 4);
    EXPECT_EQ(match.entryFee(), 50);
    EXPECT_EQ(match.winPrize(), 100);
    EXPECT_EQ(match.AiSkillLevel, AISkillLevel::medium);
    ASSERT_EQ(match.StarsDataList.size(), 2u);
    EXPECT_EQ(match.StarsDataList[1].value, 20);
    EXPECT_EQ(career->GetStageData(2)->AiSkillLevel, AISkillLevel::hard);
    EXPECT_EQ(career->GetStageData(3)->stageName, "this one");
    EXPECT_EQ(career->GetStageData(3)->winPrize(), 14);

    EXPECT_EQ(career->GetCurrentStageId(), 1);
    match.stars = career->GetStageData(2)->stars = 1;
    career->GetChapterData(1)->stars = 2;
    ParseCareer();
    EXPECT_EQ(career->GetStageData(1)->stars, 1);
    EXPECT_EQ(career->GetPlayerStars(), 2);
    EXPECT_EQ(career->GetCurrentStageId(), 2);  // the next chapter asks for three stars
    career->GetChapterData(1)->stars = 3;
    career->UpdateCareerStatus(-1, -1);
    EXPECT_EQ(career->GetCurrentStageId(), 3);
    EXPECT_EQ(career->GetCurrentChapterID(), 2);

    latestConfiguration = JsonObject{{"careerChaptersList", JsonList()}};
    EXPECT_THROW(ParseCareer(), ConfigError);
    EXPECT_EQ(career->StageCount(), 3);
}

TEST_F(Career, MiniGamesHaveTheirRules) {
    CareerStageData stage;
    stage.ParseStarsConfiguration({5, 9});
    stage.gameplayConfigJson =
        R"({"type": "ShootingRace", "timeLimit": "25", "targetsSpeeds": "1,x,0.5", "wave": {"targetCountMax": 4},
            "wall": {"moving": "true", "dispMin": 1, "dispMax": "2.5", "speedMin": 0, "speedMax": 1},
            "crossbar": {"minValue": "low", "speed": 2}, "botShoot": {"shotCount": 6}, "tryAgainCost": 8})";
    stage.parseGameplayConfiguration();
    const MiniGameData& game = *stage.minigameData;
    EXPECT_EQ(game.minigameType, MiniGameType::TargetShoting);
    EXPECT_EQ(game.completeScore, 5);
    EXPECT_EQ(game.timeLimit, 25);
    EXPECT_FALSE(game.useLifesLimit || game.useWind || game.useFireRing);
    EXPECT_EQ(game.animatedTargetsSpeeds, (std::vector<float>{1, 0.5f}));
    EXPECT_EQ(game.waveConfig.minTargets, 1);
    EXPECT_EQ(game.waveConfig.maxTargets, 4);
    EXPECT_TRUE(game.useWall && game.wallConfig.moving);
    EXPECT_EQ(game.wallConfig.displacementMax, 2.5f);
    EXPECT_EQ(game.crossbarChallengeConfig.crossbarActivePortionMinValue, 0.05f);
    EXPECT_EQ(game.crossbarChallengeConfig.activePortionSpeed, 2);
    EXPECT_EQ(game.redBlueConfig.shotCount, 6);
    EXPECT_EQ(stage.tryAgainValue, 15);
    EXPECT_EQ(stage.tryAgainCost, 8);
    EXPECT_TRUE(log.Lines(LogLevel::Warning).empty());

    for (const char* broken : {"", "{}", R"({"type": "chess"})", R"({"type": "crossbar", "wind": {}})"}) {
        stage.gameplayConfigJson = broken;
        size_t errors = log.Lines(LogLevel::Error).size();
        stage.parseGameplayConfiguration();
        EXPECT_EQ(log.Lines(LogLevel::Error).size(), errors + 1) << broken;
    }
}

TEST_F(Career, SnapshotsAndEndlessMatches) {
    Read(R"({"careerSnapsPackages": [{"spriteName": "a", "packageName": "first"}],
             "generalList": [{"enableEndlessInfiniteMatches": "true"}]})");
    ParseCareerSnapsPackages();
    EXPECT_EQ(GetCareerSnapPackageName("a"), "first");
    EXPECT_EQ(GetCareerSnapPackageName("b"), "");

    bool isEnabled = true;
    int product = 5;
    ParseGeneralList();
    ParseEndlessInfiniteMatchesForCareer(isEnabled, product);
    EXPECT_FALSE(isEnabled);
    EXPECT_EQ(product, 0);
}

TEST_F(Tiers, FollowThePlayersFees) {
    auto tier = [](const std::string& values) {
        return R"({"hidden": "No", "comingSoonFlag": "no", "price": 50, "prize": 120, "taxes": 10, "goalsNeeded": 0,
                   "tierGameplay": "TargetRace", "tierRule": "Timed", "backgroundColor": "255,0,0,255",
                   "turnTimeout": 8, "matchDuration": 60, "xpRewardWin": 24, "xpRewardLose": 10, "walls": "None",
                   "movingTargets": "LowRate", "luckyBall": "Always", "tricks": 1, )" +
               values + "}";
    };
    std::string fees = R"("feeAlternatives": {"name": "fees", "default": 60, "rich": 500})";
    Read(Str(R"({"playerMatchesList": [)", tier(R"("id": 5, "comingSoonFlag": "YES", "name": "Tier 5", )" + fees), ",",
             tier(R"("id": 3, "name": "Tier 3", "wallPattern": "2,1", "package": "external", )" + fees), ",",
             tier(R"("id": 4, "tierId": 7, "wallPattern": "1,2,3", "tricks": 2)"), ", ",
             tier(R"("id": 6, "hidden": "yes")"), ", ", tier(R"("id": 7, "minClientVersion": 1)"), "]}"));
    ParseCostAndWinningsList();
    std::string order;
    for (const auto& [id, data] : tiersData) order += Str(id, " ", data->TierId, " ", data->entryFee, ", ");
    EXPECT_EQ(order, "3 3 60, 4 7 50, 5 5 60, ");

    auto held = tiersData.Get(3);
    EXPECT_EQ(held->package, StagePackage::External);
    EXPECT_EQ(held->wallPattern.on, 2);
    EXPECT_EQ(held->logoRect, (Rect{0, 270, 300, 150}));
    EXPECT_EQ(held->GetTierPrizeWithTaxes(), 108);
    EXPECT_TRUE(held->tricks);
    EXPECT_FALSE(tiersData.Get(4)->tricks || tiersData.Get(4)->wallPattern.active());

    World::Create("Groups")->AddComponent<KVMapHolderManager>()->RegisterKeyValues({{"fees", "rich"}});
    UpdateTiersData();
    EXPECT_EQ(held->entryFee, 500);
    EXPECT_EQ(tiersData.Get(5)->entryFee, 60);

    EXPECT_EQ(GetMaxExitTierTime(), 0.5f);
    EXPECT_TRUE(ShowPlayerLevelInMatchMaking());
    EXPECT_EQ(GetTierName(9), "");
    for (const char* wrong :
         {R"("id": 3, "name": "Tier")", R"("name": "Tier 3")", R"("id": 1, "tierId": 1, "walls": "Some")"}) {
        Read(Str(R"({"playerMatchesList": [)", tier(wrong), "]}"));
        EXPECT_THROW(ParseCostAndWinningsList(), ConfigError) << wrong;
    }
}
