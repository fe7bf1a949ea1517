// Products and their prices, the sections of the shop, and deals.
#include "analytics/VazizoABTests.h"
#include "app/PlayerData.h"
#include "economy/deals/DailyDealConfigDataData.h"
#include "economy/goods/CostData.h"
#include "economy/goods/FakeProductData.h"
#include "economy/goods/ProductData.h"
#include "economy/goods/WelcomeBonusData.h"
#include "economy/shop/sections/ShopSectionData.h"
#include "protocol/abtest_registration.h"
#include "tests/config/SectionsTest.h"

using namespace engine;

namespace {

class Shop : public SectionsTest {
protected:
    // Products that cost 10 coins. Each is given as {"id": ..., "productId": ...} and the fields that differ.
    void ReadProducts(const std::string& products) {
        Json list;
        ASSERT_TRUE(ParseJson(products, list));
        JsonList complete;
        for (const Json& product : list.List()) {
            JsonObject entry{{"amount", 1}, {"price", 10}, {"currency", "coins"}};
            for (const auto& [key, value] : product.Object()) entry.Set(key, value);
            complete.push_back(entry);
        }
        Read(Json(JsonObject{{"purchasesList", complete}}).WriteCompact());
        ParseProductsList();
    }
};

}  // namespace

TEST_F(Shop, ProductsAreFoundByPurchaseAndByWhatTheySell) {
    ReadProducts(
        R"([{"id": "bag_new_abtest", "productId": 3001}, {"id": "bag", "productId": 3001, "previousPrice": "12"},
                     {"id": "bag_old_abtest", "productId": 3001},
                     {"id": "a_abtest", "productId": 3002}, {"id": "b_abtest", "productId": 3002}])");
    EXPECT_EQ(GetProductInfo(3001)->id, "bag");
    EXPECT_EQ(GetProductInfo(3002)->id, "a_abtest");
    EXPECT_EQ(GetProductInfo(3003), nullptr);
    EXPECT_EQ(GetProductInfo("bag")->previousPrice, 12);
    EXPECT_EQ(GetProductInfo("bag")->freePercentage, 0);
    EXPECT_EQ(GetProductInfo("bag")->promotionType, "none");
    EXPECT_EQ(GetPromoType("unknown"), "");
    EXPECT_EQ(GetProductCost("unknown").cost, 0);
    EXPECT_TRUE(log.Has("There is no product 'unknown'", LogLevel::Warning));

    for (const char* unusable : {R"({"purchasesList": [{"id": "x", "amount": 1, "price": 1}]})", "{}",
                                 R"({"purchasesList": [{"id": "x", "amount": 1, "price": 1, "productId": 1,
                                                        "previousPrice": "abc"}]})"}) {
        Read(unusable);
        EXPECT_THROW(ParseProductsList(), ConfigError) << unusable;
    }
}

TEST_F(Shop, UpgradesAndPlaceholders) {
    Read(R"({"purchasesOtherList": [{"id": 1, "productId": 9000, "priceList": "10,20", "currencyList": "coins,cash"},
                                    {"id": 2, "productId": 9000, "priceList": "none", "currencyList": "none"}],
             "productsPlaceholders": [{"id": 70000, "type": "skill"}, {"id": 70001, "filter": "vip"}]})");
    ParseOtherProductsList();
    EXPECT_EQ(GetOtherProductInfoByProductId(9000)->id, 1);
    EXPECT_EQ(GetOtherProductInfo(1)->priceList, (std::vector{10, 20}));
    EXPECT_EQ(GetOtherProductInfo(2)->currencyList.size(), 0u);

    ParseProductsPlaceholder();
    EXPECT_EQ(*GetProductPlaceholderInfo(70000), (FakeProductData{0, FakeProductData::FakeProductType::skill}));
    EXPECT_EQ(GetProductPlaceholderInfo(70001)->filter, FakeProductData::FakeProductFilter::vip);
    Read(R"({"productsPlaceholders": [{"id": 70000, "type": "Skill"}]})");
    EXPECT_THROW(ParseProductsPlaceholder(), ConfigError);
}

TEST_F(Shop, BagsCostMoreTheMoreThePlayerHasBought) {
    ReadProducts(R"([{"id": "bag", "productId": 3001}])");
    Read(R"({"incrementalPrices": [
        {"productId": 3001, "bracket": 3, "price": {"name": "incremental_price-bag_common", "default": 100, "B": 1}},
        {"productId": 3001, "bracket": 6, "freePercentage": 20,
         "price": {"name": "incremental_price-bag_common", "default": 150, "B": 2},
         "previousPrice": {"name": "incremental_price-bag_common", "default": 180}},
        {"productId": 3001, "bracket": 7, "price": {"name": "another_test", "default": 999}},
        {"productId": 3001, "bracket": 8, "price": 999}]})");
    ParseIncrementalPrices();
    auto& bought = World::Create("Player")->AddComponent<PlayerData>()->userData.purchaseHistory;
    EXPECT_EQ(GetProductInfo("bag")->price, 10);  // the player is in no group

    struct {
        const char* group;
        int bought, boughtOfTwin, price, previousPrice, discount;
    } cases[] = {{"default", 0, 0, 100, 0, 0},
                 {"default", 5, 0, 100, 0, 0},
                 {"default", 4, 2, 150, 180, 20},
                 {"B", 9, 0, 2, 0, 0},
                 {"unknown", 0, 0, 10, 0, 0}};
    for (const auto& c : cases) {
        VazizoABTests::Instance().TreatABTestData({{"incremental_price-bag_premium", c.group}});
        bought = {{3001, c.bought}, {3004, c.boughtOfTwin}};
        auto bag = GetProductInfo(3001);
        EXPECT_EQ(bag->price, c.price) << c.group << c.bought;
        EXPECT_EQ(bag->previousPrice, c.previousPrice) << c.group << c.bought;
        EXPECT_EQ(bag->freePercentage, c.discount) << c.group << c.bought;
        EXPECT_EQ(GetProductCost("bag").cost, 10);
    }
}

TEST_F(Shop, SectionsListTheirProducts) {
    ReadProducts(R"([{"id": "a", "productId": 1, "shopSection": "bags"}, {"id": "b", "productId": 2},
                     {"id": "c", "productId": 3, "shopSection": "bags"}, {"id": "d", "productId": 4, "shopSection": "new"}])");
    EXPECT_EQ(GetShopSection(0), nullptr);
    Read(R"({"shopSections": [{"sectionID": "bags", "minClientVersion": 1}, {"sectionID": "bags", "extraData": "x, y"},
                              {"sectionID": "coins", "forceSize": 5, "maxClientVersion": 0}]})");
    ParseShopSections();
    ASSERT_EQ(GetAllShopSections().size(), 2u);
    auto bags = GetShopSection(0);
    ASSERT_EQ(bags->purchases.size(), 2u);
    EXPECT_EQ(bags->purchases[1]->id, "c");
    EXPECT_EQ(bags->forceSize, 400);
    EXPECT_EQ(bags->extraData, (std::vector<std::string>{"x", "y"}));
    EXPECT_EQ(bags->sectionDescriptionIdAbTest, "none");
    EXPECT_EQ(GetShopSection(2), nullptr);

    Read(R"({"shopSections": [{"sectionID": "bags"}, {"sectionID": "bags"}]})");
    ParseABTestedTabs();
    EXPECT_TRUE(log.Has("shopSections, entry 1: 'bags' comes twice", LogLevel::Error));
    EXPECT_EQ(GetShopSection(0), bags);
}

TEST_F(Shop, DealsAndTheWelcomeBonus) {
    EXPECT_EQ(GetWelcomeBonusDataById(1), std::nullopt);
    Read(R"({"bonuses": [{"id": 1, "prizeAmount": 50, "cooldown": 3600.7}],
             "newShopDeal": [{"id": "1", "old_cost": 500, "title_id": "deal"}, {"id": "2", "min_version": 1}]})");
    auto bonus = GetWelcomeBonusDataById(1);
    ASSERT_TRUE(bonus);
    EXPECT_EQ(bonus->cooldown, 3601);
    EXPECT_EQ(bonus->maxLevel, 1);

    EXPECT_EQ(GetDailyDealDataById("1")->OldCost, std::vector{500});
    EXPECT_EQ(GetDailyDealDataById("1")->TextId, " ");
    EXPECT_EQ(GetDailyDealDataById("2"), nullptr);
}
