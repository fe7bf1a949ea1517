// Cards, levels, and what they give to striker and keeper.
#include "economy/balls/BallObj.h"
#include "economy/goods/ProductData.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "tests/match/MatchTest.h"

namespace {

std::shared_ptr<Skill> MakeSkill(SkillTypes kind) {
    auto skill = std::make_shared<Skill>();
    SkillData& data = *(skill->skillData = std::make_shared<SkillData>());
    skill->Type = data.Type = kind;
    skill->ID = data.ID = 9000 + static_cast<int>(kind);
    data.QuantityId = data.ID + 500;
    data.MaxValuePerLevelString = "x,10,30,60,100";
    data.UpgradeCosts = {100, 20};
    data.productData = std::make_shared<OtherProductData>();
    data.productData->currencyList = {"coins", "cash"};
    return skill;
}

TEST(Skill, CardsAddUpFromLevelToLevel) {
    Skill skill = *MakeSkill(SkillTypes::POWER);
    EXPECT_EQ(skill.UpgradeCost(), 100);
    EXPECT_FALSE(skill.CanLevelUp());
    skill.Quantity = 35;
    skill.Level = 2;
    EXPECT_EQ(skill.getLevelFromQuantity(), 3);
    EXPECT_EQ(skill.getQuantityForTheNextLevel(), 20);
    EXPECT_EQ(skill.getQuantity(false), 25);
    skill.Quantity = 500;
    skill.Level = 5;
    EXPECT_FALSE(skill.CanLevelUp());
    EXPECT_EQ(skill.UpgradeCost(), 20);
    EXPECT_EQ(skill.CostType(), CurrencyType::HardCurrency);
}

using SkillsTest = MatchTest;

TEST_F(SkillsTest, LevelsComeOnTopOfTheBallAndOutlastANewConfiguration) {
    using enum SkillTypes;
    SkillsManager& skills = *SkillsManager::GetOrCreate();
    const SkillsManager::Skills configured = {MakeSkill(POWER), MakeSkill(ACCURACY), MakeSkill(CURVE),
                                              MakeSkill(GLOVES)};
    skills.Initialize(configured);
    skills.UpdateSkillQuantity(9000, 60, 3);
    skills.UpdateSkillQuantity(9003, 10, 2);
    const auto held = skills.GetSkill(9000);  // as a card on the screen does
    skills.Initialize(configured);
    EXPECT_EQ(skills.GetSkill(9000), held);
    EXPECT_EQ(skills.GetPossibleStatUpgradeCount(), 1);

    BallObj ball;
    ball.SkillPower = ball.SkillCurve = 4;
    skills.UpdatePlayerSkill(ball);
    EXPECT_EQ(Data().playerShots->ballPower, 6);
    EXPECT_EQ(Data().playerShots->ballCurve, 4);
    EXPECT_EQ(Data().goalkeeper->glovesSkill, 2);
}

}  // namespace
