// Bags, balls and the wheel.
#include "analytics/VazizoABTests.h"
#include "economy/bags/BagData.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsBonuses.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/wheel/SpinPrize.h"
#include "protocol/abtest_registration.h"
#include "tests/config/SectionsTest.h"

using namespace engine;

namespace {

class Prizes : public SectionsTest {};

}  // namespace

TEST_F(Prizes, Bags) {
    Read(R"({"bagsList": [{"id": 3001, "itemsType": "premium"}, {"id": 3101, "itemsType": "premium", "vipCards": 1}],
             "timedBagsList": [{"id": 1, "category": "common", "itemsNumber": 3, "canGetVip": "YES",
                                "time": {"name": "wait", "default": "60", "B": 30}},
                               {"id": 2, "category": "legendary", "canGetVip": "yes", "coinsPrizeDesc": 50}],
             "generalList": [{"allBagsPriorityOrderCriteria": "TopDown", "openAnotherBagButtonIsEnabled": "yes"}]})");
    ParseBagsList();
    EXPECT_EQ(GetBagInfo(BagCategory::premium)->id, 3101);
    EXPECT_EQ(GetBagInfo(3101)->vipCards, 1);
    EXPECT_EQ(GetBagInfo(BagCategory::vip), nullptr);
    EXPECT_EQ(GetTimedBagInfo(1)->TimeMax, 60);
    EXPECT_EQ(GetTimedBagInfo(1)->coinsPrizeDesc + GetTimedBagInfo(1)->cashPrizeDesc, "none0");
    EXPECT_TRUE(GetTimedBagInfo(1)->canGetVip);
    EXPECT_FALSE(GetTimedBagInfo(2)->canGetVip);
    EXPECT_EQ(GetTimedBagInfo(2)->coinsPrizeDesc, "50");
    EXPECT_EQ(GetTimedBagItemsNumber(BagCategory::timedCommon), 3);
    EXPECT_EQ(GetTimedBagItemsNumber(BagCategory::timedVip), 0);

    VazizoABTests::Instance().TreatABTestData({{"wait", "B"}});
    ParseBagsList();
    EXPECT_EQ(GetTimedBagInfo(1)->TimeMax, 30);

    // Valid values are kept.
    ParseGeneralList();
    EXPECT_FALSE(AnotherBagButtonIsEnabled());
    EXPECT_EQ(GetAllBagsPriorityOrder(), OpeningPriorityCriteria::TopDown);
    for (const char* enabled : {"TRUE", "false"}) {
        Read(Str(R"({"generalList": [{"openAnotherBagButtonIsEnabled": ")", enabled, "\"}]}"));
        ParseGeneralList();
        EXPECT_TRUE(AnotherBagButtonIsEnabled());
        EXPECT_EQ(GetAllBagsPriorityOrder(), OpeningPriorityCriteria::TopDown);
    }

    Read(R"({"bagsList": [{"id": 3001, "itemsType": "Premium"}]})");
    EXPECT_THROW(ParseBagsList(), ConfigError);
}

TEST_F(Prizes, Balls) {
    auto ball = [](int id, const char* more) {
        return Str(R"({"quantityId": 6003, "purchaseId": 1, "tag": "Fire", "category": "vip", "level": 2, "id": )", id,
                   more, "}");
    };
    std::string upgrades =
        R"({"purchasesOtherList": [{"id": 1, "productId": 1, "priceList": "10,20", "currencyList": "none"}], )";
    Read(upgrades + R"("ballsList": [)" + ball(5003, R"(, "power": "1,2,3", "foundInBags": "Yes")") + "," +
         ball(5003, R"(, "package": "fire")") + "]}");
    ParseOtherProductsList();
    ParseBallPropertiesList();
    ASSERT_EQ(ballsJsonsDictionary.size(), 1u);
    const BallJsonData& fire = *ballsJsonsDictionary.Get(5003);
    EXPECT_EQ(fire.Tag, "fire");
    EXPECT_EQ(fire.PowerLevelString, (std::vector{1, 2, 3}));
    EXPECT_EQ(fire.CurveLevelString, std::vector<int>{});
    EXPECT_EQ(fire.UpgradeCosts, (std::vector{10, 20}));
    EXPECT_TRUE(fire.foundInBags);
    EXPECT_EQ(fire.package, "");

    for (const char* unusable : {R"(, "power": "1,x")", R"(, "purchaseId": 2)", R"(, "category": "Vip")"}) {
        Read(upgrades + R"("ballsList": [)" + ball(5004, unusable) + "]}");
        EXPECT_THROW(ParseBallPropertiesList(), ConfigError) << unusable;
    }
}

TEST_F(Prizes, BonusesOfBallCategories) {
    auto* bonuses = World::Create("Bonuses")->AddComponent<BallsBonuses>();
    ParseBallsBonusDictionary();  // without balls there is nothing to read
    ballsJsonsDictionary.Set(5003, std::make_shared<BallJsonData>());
    EXPECT_THROW(ParseBallsBonusDictionary(), ConfigError);
    Read(R"({"activableBallsBonusList": [
        {"category": "vip", "prize": "xp", "active": {"name": "bonus", "default": "false"}},
        {"category": "vip", "prize": "coins", "max_value": 10, "levels": "10,20", "values": "0.5,0.2,0.1"}]})");
    ParseBallsBonusDictionary();
    auto vip = bonuses->GetBallCategoryBonusDescription(BallCategory::vip);
    ASSERT_TRUE(vip);
    EXPECT_EQ(vip->prize, BallBonusType::coins);
    EXPECT_EQ(vip->values, (std::vector{0.5f, 0.2f, 0.1f}));
    EXPECT_FALSE(bonuses->GetBallCategoryBonusDescription(BallCategory::common));
}

TEST_F(Prizes, TheWheel) {
    Read(
        R"({"dailySpin": [{"type": "coins", "amount": 100, "category": 0}, {"type": "cash", "amount": 5, "category": 3},
                           {"type": "cash", "amount": 50, "category": 1, "isGoldSpinPrize": "Yes"}],
             "wheelItemsDistribution": [
                 {"category": -1, "option1": 1, "option2": 4, "isGoldSpinPrize": "yes"},
                 {"category": 0, "option1": 2, "option2": -1, "option1chance": 30}]})");
    ParseSpinPrizes();
    ParseSpinPrizesProbability();
    EXPECT_EQ(GetSpinPrizesFree().size(), 2u);
    EXPECT_EQ(GetSpinPrizes().at(0).amount, 50);
    EXPECT_EQ(SpinPrizeFreeMaxCat(), 3);
    EXPECT_EQ(SpinPrizeMaxCat(), 1);
    EXPECT_EQ(WheelItemOnFirstSectionRandomMin(), 1);
    EXPECT_EQ(WheelItemOnFirstSectionRandomMax(), 4);
    EXPECT_EQ(WheelItemOnFirstSectionFreeRandomMax(), 3);
    EXPECT_EQ(GetSpinPrizeProbabilitiesFree().Get(0)->option1Chance, 30);
    EXPECT_TRUE(GetSpinPrizeProbabilities().empty());

    Read(R"({"dailySpin": []})");
    ParseSpinPrizes();
    EXPECT_EQ(SpinPrizeMaxCat(), -1);
    EXPECT_THROW(ParseSpinPrizesProbability(), ConfigError);
}
