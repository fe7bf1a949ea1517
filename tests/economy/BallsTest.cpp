#include <map>

#include "customization/catalogue/CustomizationBotConfiguration.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "match/types.h"
#include "protocol/purchase_other_result.h"
#include "tests/economy/ConfiguredTest.h"

namespace {

class Balls : public ConfiguredTest {
protected:
    static BallsManager& Manager() { return *BallsManager::Get(); }
};

}  // namespace

TEST(Ball, CountsItsCardsByLevel) {
    auto data =
        std::make_shared<BallJsonData>(BallJsonData{.PowerLevelString = {1, 2, 3}, .levelValueList = {1, 4, 10}});
    struct {
        int level, cards, allowedLevel, beyond, needed, power;
        bool canLevelUp;
    } cases[] = {{0, 0, 0, 0, 1, 1, false},
                 {1, 3, 1, 3, 3, 1, false},
                 {1, 4, 2, 4, 3, 1, true},
                 {2, 6, 2, 2, 6, 2, false},
                 {2, 40, 3, 36, 6, 2, true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(engine::Str("level ", c.level, " with ", c.cards));
        BallObj ball{.BallData = data, .Quantity = c.cards, .Level = c.level};
        ball.updateSkillValues();
        EXPECT_EQ(ball.getLevelFromQuantity(), c.allowedLevel);
        EXPECT_EQ(ball.getQuantity(), c.beyond);
        EXPECT_EQ(ball.getQuantityForTheNextLevel(), c.needed);
        EXPECT_EQ(ball.SkillPower, c.power);
        EXPECT_EQ(ball.CanLevelUp(), c.canLevelUp);
    }
}

TEST_F(Balls, OneThatThisClientLacksIsReadAsAnotherButNeverWritten) {
    configuration->ballsJsonsDictionary.Get(5028)->MinClientVersion = 9999;
    configuration->InitializeBallmanager();
    EXPECT_EQ(Manager().GetBall(5028)->ID, 5011);
    EXPECT_EQ(Manager().GetBallJsonData(5028)->id, 5028);
    EXPECT_EQ(Manager().GetBall(5999)->ID, 5000);

    Manager().UpdateBallQuantity(5028, 3, 20);
    Manager().UpdateBallQuantityByQuantityId(6999, 5);
    EXPECT_EQ(Manager().GetCollectedBallsCount(), 0);
}

TEST_F(Balls, TheEquippedOneFollowsANewCatalogue) {
    Manager().UpdateBallQuantity(5003, 2, 9);
    Manager().onEquipBall(5003);
    const auto held = Manager().GetBall(5003);  // as a card on the screen does
    configuration->InitializeBallmanager();
    EXPECT_EQ(Manager().GetBall(5003), held);
    EXPECT_EQ(Manager().CurrentBall->Quantity, 9);
    Manager().UpdateBallQuantity(5003, 3, 9);
    EXPECT_EQ(Manager().CurrentBall->Level, 3);
}

TEST_F(Balls, OnlyAnUpgradeThatSucceededIsPaid) {
    using Result = vazizo::purchase_other_result::result_enum;
    Manager().UpdateBallQuantity(5001, 1, 50);
    auto ball = Manager().GetBall(5001);
    uint64_t cost = ball->UpgradeCost();
    player->userData.softCurrency = 1000;

    Manager().OnUpgradeBallResults({.purchase_id = "5001", .result = Result::insufficient_funds});
    EXPECT_EQ(ball->Level, 1);
    Manager().OnUpgradeBallResults({.purchase_id = "5001", .result = Result::success});
    EXPECT_EQ(ball->Level, 2);
    EXPECT_EQ(ball->SkillPower, ball->BallData->PowerLevelString[1]);
    EXPECT_EQ(player->userData.softCurrency, 1000 - cost);
}

TEST_F(Balls, BonusesGrowStretchByStretchUpToTheirCap) {
    auto bonus = std::make_shared<BallCategoryBonus>(BallCategoryBonus{
        .maxValue = 10, .prize = BallBonusType::xp, .levels = {10, 20}, .values = {0.5f, 0.2f, 0.1f}});
    BallsBonuses::Bonuses bonuses;
    bonuses.Add(BallCategory::common, bonus);
    BallsBonuses::Get()->Setup(bonuses);
    for (auto [levels, value] : {std::pair{4, 2.0f}, {10, 5}, {15, 6}, {30, 8}, {200, 10}}) {
        Manager().UpdateBallQuantity(5001, levels, 0);
        EXPECT_FLOAT_EQ(BallsBonuses::Get()->GetBallBonusValueByType(BallBonusType::xp), value) << levels;
    }

    bonus->maxValue = -3;
    bonus->values = {-1, -1, -1};
    BallsBonuses::Get()->UpdateBonuses();
    EXPECT_EQ(BallsBonuses::Get()->GetBallCategoryBonusValue(BallCategory::common), -3);
    EXPECT_EQ(BallsBonuses::Get()->GetBallCategoryBonusTexts(BallCategory::common)->perk.find('-'), std::string::npos);
    EXPECT_FALSE(BallsBonuses::Get()->GetBallCategoryBonusTexts(BallCategory::vip));
}

TEST_F(Balls, BetterBotsHaveBetterOnes) {
    struct {
        float premiumPercentage, vipPercentage;
        AISkillLevel skill;
        double premium, vip;
    } cases[] = {{20, 10, AISkillLevel::very_easy, 0.2, 0.1},
                 {20, 10, AISkillLevel::medium, 0.3575, 0.2575},
                 {20, 0, AISkillLevel::hard, 0.76, 0},
                 {0, 0, AISkillLevel::ultra_hard, 0, 0},
                 {90, 60, AISkillLevel::easy, 0.6, 0.4}};
    static constexpr int kDraws = 3000;
    for (const auto& c : cases) {
        CustomizationBotConfiguration bot{.premiumBallPercentage = c.premiumPercentage,
                                          .vipBallPercentage = c.vipPercentage};
        std::map<BallCategory, double> shares;
        for (int i = 0; i < kDraws; ++i)
            shares[Manager().GetBallJsonData(Manager().ChooseBallForBot(1, bot, c.skill))->category] += 1.0 / kDraws;
        EXPECT_NEAR(shares[BallCategory::premium], c.premium, 0.03);
        EXPECT_NEAR(shares[BallCategory::vip], c.vip, 0.03);
        EXPECT_EQ(shares[BallCategory::legendary], 0);
    }
}
