#include "app/settings/GameSettings.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "economy/bags/BagRewardBadgeFilter.h"
#include "economy/bags/OpenBagSetupData.h"
#include "economy/balls/BallsManager.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/goods/StorePurchase.h"
#include "economy/goods/WelcomeBonusManager.h"
#include "protocol/item_won.h"
#include "protocol/welcome_bonus.h"
#include "tests/economy/ConfiguredTest.h"

namespace {

using Goods = ConfiguredTest;

vazizo::user_info_update Product(int id, int amount) {
    return {.type = PlayerData::UpdateType::product, .delta_amount = amount, .final_amount = amount, .product_id = id};
}

}  // namespace

TEST_F(Goods, CardsKnowTheirKind) {
    using enum BagsProductType;
    for (auto [id, type] : {std::pair{8000, softCurr},
                            {8001, hardCurr},
                            {6123, ball},
                            {9600, skill},
                            {1500, customization},
                            {3001, none}})
        EXPECT_EQ(BagsProduct::From({.items_id = id}).type, type) << id;
    EXPECT_EQ(BagsProduct().GetDuplicateIdType(), none);
}

TEST_F(Goods, SettingsKeepBadgesAndWomensItemsOutOfBags) {
    CustomizationItemGroup badges{.group = EquipmentUIGroups::badges};
    CustomizationItemData badge, forStrikers, forWomen;
    badge.group = &badges;
    forStrikers.availableForCharacters = CharacterFilterFlag::Striker;
    forWomen.availableForCharacters = CharacterFilterFlag::Female;
    for (bool filters : {false, true}) {
        GameSettings::Current().noBadgesFromBags = filters;
        GameSettings::Current().includeWomen = !filters;
        EXPECT_EQ(BagRewardBadgeFilter::ShouldExcludeCustomizationItemFromBagPool(&badge), filters);
        EXPECT_EQ(BagRewardBadgeFilter::ShouldExcludeCustomizationItemFromBagPool(&forWomen), filters);
        EXPECT_FALSE(BagRewardBadgeFilter::ShouldExcludeCustomizationItemFromBagPool(&forStrikers));
    }
}

TEST_F(Goods, BagsAreOpenedInTheForcedOrderAndThenByRank) {
    using enum BagCategory;
    player->UpdateBagsOwned(3001, 1);
    player->UpdateBagsOwned(3002, 2);

    OpenBagSetupData one(OpeningFlowCriteria::AllBags, true, {premium});
    EXPECT_EQ(one.GetVisibleOpeningFlowCriteria(), OpeningFlowCriteria::AllPremium);
    one.OnBagOpened();
    one.OnBagOpened();
    EXPECT_FALSE(one.GetNextBagToOpen());
    EXPECT_EQ(one.GetNumberOfBagsToOpen(), 0);

    OpenBagSetupData all(OpeningFlowCriteria::AllBags, false, {premium});
    all.openingBagPriorityCriteria = OpeningPriorityCriteria::TopDown;
    EXPECT_EQ(all.GetVisibleOpeningFlowCriteria(), OpeningFlowCriteria::AllBags);
    EXPECT_EQ(all.GetNumberOfBagsToOpen(), 3);
    EXPECT_EQ(all.GetNextBagToOpen(), premium);
    all.OnBagOpened();
    EXPECT_EQ(all.GetNextBagToOpen(), vip);

    EXPECT_FALSE(OpenBagSetupData(OpeningFlowCriteria::AllCommon).GetNextBagToOpen());
}

TEST_F(Goods, APackBringsAllThatIsInIt) {
    player->userData.hardCurrency = 30;
    player->OnCareerServerRewardReceived(false, 200);
    Add<RezideDoVeda>()->OnFakePackPurchaseCompleted(
        "promo_pack_0", {{.type = PlayerData::UpdateType::coins, .delta_amount = 500, .final_amount = 1700},
                         {.type = PlayerData::UpdateType::cash, .delta_amount = -30, .final_amount = 0},
                         Product(3001, 2),
                         Product(6004, 3)});
    EXPECT_EQ(player->userData.softCurrency, 1500u);  // the career's prize is still to be collected
    EXPECT_EQ(player->userData.hardCurrency, 0u);
    EXPECT_EQ(player->GetBagsInfo(3001)->quantity, 2);
    EXPECT_EQ(BallsManager::Get()->CurrentBall->ID, 5004);
    EXPECT_EQ(BallsManager::Get()->CurrentBall->Quantity, 3);
}

TEST_F(Goods, SpinsAndLuckyShotsHaveAmountsOfTheirOwnWhereNoneIsConfigured) {
    auto* store = Add<RezideDoVeda>();
    store->FinalizeSuccessfulRealPurchase({.productId = "roulette_spin_77"});
    store->FinalizeSuccessfulRealPurchase({.productId = "golden_shot_77"});
    store->FinalizeSuccessfulRealPurchase({.productId = "coins_pack_1"});
    EXPECT_EQ(player->GetDailySpinLeft(), 1);
    EXPECT_EQ(player->GetPremiumLuckyShotOwned(), 3);
    EXPECT_EQ(player->userData.softCurrency, 0u);
}

TEST_F(Goods, TheWelcomeBonusIsAnnouncedWhenDueAndThenCoolsDown) {
    configuration->welcomeBonusData.Set(7,
                                        std::make_shared<WelcomeBonusData>(WelcomeBonusData{7, 25, "cash", 100, 1, 3}));
    auto* bonus = Add<WelcomeBonusManager>();
    std::string announced;
    bonus->OnWelcomeBonusReceived.Add(
        [&](int amount, const std::string& type) { announced += engine::Str(amount, type); });
    for (int seconds : {1, 0}) {
        vazizo::welcome_bonus told{.type = 7, .seconds_to_next_bonus = seconds};
        bonus->Initialize(&told);
    }
    EXPECT_EQ(announced, "25cash");
    EXPECT_TRUE(bonus->StillValuableForLevel(3) && !bonus->StillValuableForLevel(4));

    world.Run(40, 10);
    bonus->ShowWelcomeBonus();
    EXPECT_FALSE(bonus->EligibleForWelcomeBonus);
    EXPECT_NEAR(bonus->GetRemainingTime(), 60, 0.1);
}
