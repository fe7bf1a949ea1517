// The parameters of matches, and the looks of stadiums.
#include <set>

#include "match/skills/Skill.h"
#include "match/TargetData.h"
#include "stage/personalization/StadiumConfiguration.h"
#include "stage/weather/WeatherManager.h"
#include "tests/config/SectionsTest.h"

using namespace engine;

namespace {

class MatchTuning : public SectionsTest {};

}  // namespace

TEST_F(MatchTuning, BotsAndPoints) {
    Read(R"({"AISkillsStrikerSR": [{"skillLevel": "easy", "baseAngleAccuracy": "90,80", "nextShotDelayMin": "0.5"}],
             "AISkillsStrikerFK": [{"skillLevel": "easy", "willGoalChance": 30}],
             "AISkillsGoalkeeper": [{"skillLevel": "easy"}],
             "targetsData": [{"targetType": "Bullseye", "innerPoints": "3", "outerPoints": 1},
                             {"targetType": "MovableBullseye", "innerPoints": 9, "outerPoints": 9, "minClientVersion": 99}]})");
    ParseAISkills();
    EXPECT_EQ(GetAISkillsStrikerSR("easy").baseAngleAccuracy, (std::vector<float>{90, 80}));
    EXPECT_EQ(GetAISkillsStrikerSR("easy").baseBullseyeFixedAccuracy, (std::vector<float>{80, 75, 70}));
    EXPECT_EQ(GetAISkillsStrikerSR("easy").nextShotDelayMin, 0.5f);
    EXPECT_EQ(GetAISkillsStrikerSR("easy").nextShotDelayMax, 0.6f);
    EXPECT_EQ(GetAISkillsStrikerFK("easy").willGoalChance, 30);
    EXPECT_EQ(GetAISkillsGoalkeeper("easy"), 59);
    EXPECT_EQ(GetAISkillsGoalkeeper("hard"), 0);

    ParseTargets();
    EXPECT_EQ(GetTargetPoints(TargetType::Bullseye, TargetPart::Inner), 3);
    EXPECT_EQ(GetTargetPoints(TargetType::Bullseye, TargetPart::Outer), 1);
    SetTargetPoints(TargetType::Bullseye, TargetPart::Outer, 2);
    EXPECT_EQ(GetTargetPoints(TargetType::Bullseye, TargetPart::Outer), 2);
    EXPECT_FALSE(targetsDictionary.Get(TargetType::MovableBullseye));
    EXPECT_EQ(log.Lines(LogLevel::Warning).size(), 1u);  // for the missing goalkeeper

    Read(R"({"targetsData": [{"targetType": "Bullseye", "innerPoints": 3}]})");
    EXPECT_THROW(ParseTargets(), ConfigError);
}

TEST_F(MatchTuning, SkillsNeedTheirUpgrades) {
    Read(R"({"purchasesOtherList": [{"id": 1, "productId": 9000, "priceList": "10,20", "currencyList": "none"}],
             "skillsList": [{"id": 9000, "quantityId": 9500, "type": "CURVE", "skillColor": "255,0,0"}]})");
    ParseOtherProductsList();
    ParseSkills();
    ASSERT_EQ(getSkillList().size(), 1u);
    const Skill& skill = *getSkillList()[0];
    EXPECT_EQ(skill.Type, SkillTypes::CURVE);
    EXPECT_EQ(skill.Level, 1);
    EXPECT_EQ(skill.skillData->UpgradeCosts, (std::vector{10, 20}));
    EXPECT_EQ(skill.skillData->SkillColor, (Color{1, 0, 0, 1}));
    Read(R"({"skillsList": [{"id": 9001, "type": "CURVE"}]})");
    EXPECT_THROW(ParseSkills(), ConfigError);
}

TEST_F(MatchTuning, Stadiums) {
    Read(R"({"stadiumConfig": [{"id": 3, "tintGroups": "A , B", "A": "#FF0000,00FF00", "optionalElements": 0}],
             "weatherCareer": [{"chapterId": 2, "weatherType": "rain", "weatherChance": 10},
                               {"chapterId": 3, "weatherType": "snow", "weatherChance": 5}, {"chapterId": 2}],
             "weatherFallbacks": [{"original": "mist", "fallback": "fog"}, {"original": "Mist", "fallback": "rain"}],
             "stadiumSceneCareer": [{"chapterId": 1, "sceneName": "first", "sceneChance": 0},
                                    {"chapterId": 3, "sceneName": "a", "sceneChance": 1},
                                    {"chapterId": 3, "sceneName": "b", "sceneChance": 1}]})");
    auto* manager = World::Create("Weather")->AddComponent<WeatherManager>();
    auto stadium = ParseStadiumConfigs()->at(0);
    EXPECT_EQ(manager->CareeWPS.size(), 2u);
    ASSERT_EQ(stadium->tintGroups.size(), 1u);
    EXPECT_EQ(stadium->tintGroups[0].groupTag, "A");
    EXPECT_EQ(stadium->tintGroups[0].tint2, (Color{0, 1, 0, 1}));
    EXPECT_EQ(stadium->tintGroups[0].tint3, Color::Clear());
    EXPECT_FALSE(stadium->enableOptionalElements);
    EXPECT_EQ(stadium->flagUiUv, (Rect{0.15f, 0.4f, 0.75f, 0.6f}));

    auto weather = ParseStadiumWeatherConfiguration();
    ASSERT_EQ(weather.size(), 2u);
    EXPECT_EQ(weather[2].size(), 2u);
    EXPECT_EQ(weather[2][1].weatherType, "none");
    ParseWeatherFallbacks();
    EXPECT_EQ(*WeatherManager::weatherNameFallbacks, (OrderedMap<std::string, std::string>{{"Mist", "Fog"}}));
    EXPECT_EQ(WeatherManager::WeatherFromString("mist"), WeatherManager::WeatherType::Fog);
    EXPECT_EQ(WeatherManager::WeatherFromString("hail"), WeatherManager::WeatherType::Sunny);

    EXPECT_EQ(GetWeightedRandomSceneForStadium(1, "other"), "first");
    EXPECT_EQ(GetWeightedRandomSceneForStadium(2, "other"), "other");
    std::set<std::string> drawn;
    for (int i = 0; i < 50; ++i) drawn.insert(GetWeightedRandomSceneForStadium(3, "other"));
    EXPECT_EQ(drawn, (std::set<std::string>{"a", "b"}));
}
