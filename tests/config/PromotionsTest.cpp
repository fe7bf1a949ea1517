#include "app/PlayerData.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/VazizoPromotions.h"
#include "tests/config/SectionsTest.h"

using namespace engine;

namespace {

class Promotions : public SectionsTest {};

}  // namespace

TEST_F(Promotions, SpecialPacks) {
    Read(R"({"specialPacks": [{"id": "P", "levelMin": 5, "isActive": "True"}, {"id": "Q", "isActive": true}],
             "promoData": [{"id": "R"}]})");
    ParsePromoData();
    EXPECT_EQ(GetPromoLevelMin("P"), 5);
    EXPECT_TRUE(IsPromoActive("P"));
    EXPECT_EQ(GetPromoRewardTriggers("P"), "none");
    EXPECT_FALSE(IsPromoActive("Q"));
    EXPECT_EQ(GetPromoLevelMin("R"), 2);
    EXPECT_EQ(GetPromoRewardTriggers("R"), "0,3,6");
}

TEST_F(Promotions, TheirManagersGetWhatTheyAdd) {
    auto* promotions = World::Create("Promotions")->AddComponent<VazizoPromotions>();
    auto* offers = World::Create("Offers")->AddComponent<VazizoPom>();
    Read(R"({"promoExtraData": [{"promoId": "P", "hasBubble": "false"}, {"hasBubble": "false"}],
             "promoPurchaseLimit": [{"promoId": "P", "actionIndex": 0, "maxPurchasesLimit": 1},
                                    {"promoId": "P", "actionIndex": 0, "maxPurchasesLimit": 3},
                                    {"promoId": "P", "maxPurchasesLimit": 7}],
             "pomRewards": [{"promoId": "O", "rewardProductId": 40000, "promoBagCardsCount": 5}],
             "pomProductsList": [{"promoId": "O", "productId": 1, "productNeededQuantity": 2, "valueMultiplier": 3},
                                 {"promoId": "X", "productId": 1, "productNeededQuantity": 2, "valueMultiplier": 3},
                                 {"promoId": "O", "productId": 4, "productNeededQuantity": 5, "valueMultiplier": 6}],
             "rewards": [{"promoId": "O"}, {"promoId": "X"}, {}]})");
    ParsePromoExtraData();
    ParsePromoPurchaseLimit();
    ParsePom();
    EXPECT_FALSE(promotions->promoExtraData.PromoHasBubble("P"));
    EXPECT_TRUE(promotions->promoExtraData.PromoBlocksTierPromo("P"));
    EXPECT_EQ(promotions->promoPurchaseLimit.GetNumMaxPurchases("P", 0), 3);
    EXPECT_FALSE(promotions->promoPurchaseLimit.IsPromoPurchaseLimit("P", -1));
    ASSERT_EQ(offers->definedPromos.size(), 1u);
    const auto& items = offers->definedPromos.At(0).second.items;
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[1].buttonIndex, 1);
    EXPECT_EQ(items[1].numRequiredItems, 5);
    EXPECT_EQ(ParsePomRewardTable("rewards", "O").size(), 1u);
    EXPECT_EQ(ParsePomRewardTable("missing", "O").size(), 0u);

    Read(R"({"pomProductsList": [{}]})");
    ParsePom();
    EXPECT_EQ(offers->definedPromos.size(), 1u);
}

TEST_F(Promotions, PacksGrantTheirProductsAndThemselves) {
    Read(R"({"purchasesList": [
        {"id": "pack", "amount": 1, "price": 1, "productId": 60010, "productType": "type_pass"},
        {"id": "money", "amount": 300, "price": 1, "productId": 8001, "productType": "type_cash"},
        {"id": "cards", "amount": 7, "price": 1, "productId": 6003, "productType": "type_ball"}],
             "purchasesExtraProducts": [
        {"id": "pack", "numberOfProducts": "4", "bundleProductID1": "coins", "bundleProductAmount1": 500,
         "bundleProductAmount3": "2", "bundleProductID3": 6003, "bundleProductID4": "gems", "bundleProductAmount4": 1},
        {"id": "money"}]})");
    ParseProductsList();
    ParseExtraProductslList();
    auto grants = [&](const char* purchaseId) {
        std::string text;
        for (const auto& grant : GetPromoPackItem(purchaseId))
            text += Str(NameOf(grant.type), " ", grant.product_id, " x ", grant.delta_amount, ", ");
        return text;
    };
    EXPECT_EQ(grants("pack"), "coins 0 x 500, product 6003 x 2, product 60010 x 1, ");
    EXPECT_TRUE(log.Has("product 4 with its amount in the pack 'pack'", LogLevel::Warning));
    EXPECT_EQ(grants("money"), "cash 0 x 300, ");
    EXPECT_EQ(grants("cards"), "product 6003 x 7, ");
    EXPECT_EQ(grants("unknown"), "");

    auto ball = std::make_shared<BallJsonData>();
    ball->id = 5003;
    ball->QuantityId = 6003;
    ballsJsonsDictionary.Set(5003, ball);
    InitializeBallmanager();
    EXPECT_EQ(grants("cards"), "product 6003 x 7, product 5003 x 1, ");
    BallsManager::Get()->GetBallByQuantityId(6003)->Level = 1;
    InitializeBallmanager();  // a new catalogue leaves the player what he has
    EXPECT_EQ(grants("cards"), "product 6003 x 7, ");

    EXPECT_TRUE(IsPackPurchase("pack"));
    EXPECT_FALSE(IsPackPurchase("Pack"));
    EXPECT_EQ(GetExtraProductsData("pack", "bundleProductID3"), "6003");
    EXPECT_EQ(GetExtraProductsData("pack", "bundleProductID2"), "none");
    EXPECT_EQ(GetPromoBundleNumber("unknown"), 0);
    auto* player = World::Create("Player")->AddComponent<PlayerData>();
    player->productsOwned[6003];
    EXPECT_EQ(GetNumberPromoEquipOwned("pack"), 1);
}
