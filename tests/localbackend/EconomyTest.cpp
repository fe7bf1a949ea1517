// Everything that pays or costs: bonuses, the shop, bags, upgrades and the wheel.
#include <climits>
#include <map>

#include "customization/catalogue/CharacterCustomizationJsonData.h"
#include "economy/balls/BallJsonData.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/wheel/SpinPrize.h"
#include "engine/scene/Time.h"
#include "localbackend/economy/OfflineBagRewardHelper.h"
#include "localbackend/economy/OfflineBagShopGuaranteeCatalog.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/economy/OfflineEconomyService.h"
#include "localbackend/economy/OfflineInventoryHelper.h"
#include "protocol/bag_request.h"
#include "protocol/bag_response.h"
#include "protocol/career_status_data.h"
#include "protocol/collect_free_coins_result.h"
#include "protocol/free_coins_bonus.h"
#include "protocol/lucky_shot.h"
#include "protocol/open_timed_bag_for_product_response.h"
#include "protocol/open_timed_bag_for_slot_request.h"
#include "protocol/open_timed_bag_for_slot_response.h"
#include "protocol/purchase_other.h"
#include "protocol/purchase_other_result.h"
#include "protocol/purchase_product.h"
#include "protocol/shop_deal_status.h"
#include "protocol/spin_result.h"
#include "protocol/start_timed_bag_for_slot_response.h"
#include "protocol/video_ads.h"
#include "protocol/video_cooldown.h"
#include "tests/localbackend/BackendTest.h"

using namespace vazizo;

namespace {

class BackendEconomy : public BackendTest {
protected:
    using Bought = purchase_product_result::result_enum;
    using Update = user_info_update::type_enum;

    purchase_product_result Buy(const char* id, int quantity = 1) {
        return *Send(Type::purchase_product_request, &req::purchase_product_request_data,
                     purchase_product{id, quantity})
                    .purchase_product_response_data;
    }
    bool Upgrade(const char* id, std::vector<std::string> ball = {}) {
        return Send(Type::purchase_other_request, &req::purchase_other_request_data, purchase_other{id, 1, ball})
                   .purchase_other_response_data->result == purchase_other_result::result_enum::success;
    }
};

TEST_F(BackendEconomy, BonusesArePaidOnceInTheirTime) {
    auto freeCoins = [&] {
        return Send(Type::collect_free_coins_request).collect_free_coins_response_data->result->delta_amount;
    };
    auto dailyBonus = [&] { return Send(Type::trigger_daily_bonus).user_info_update_data->delta_amount; };
    EXPECT_GE(freeCoins(), 500);
    EXPECT_EQ(dailyBonus(), 100);
    Wait(14'390);
    EXPECT_EQ(freeCoins() + dailyBonus(), 0);
    Wait(86'400);
    EXPECT_GE(freeCoins() + dailyBonus(), 600);

    state->lastFreeCoinsUnixMs += 1'000'000;  // the clock was set back
    EXPECT_EQ(freeCoins(), 0);
}

TEST_F(BackendEconomy, APurchaseThatFailsChangesNothing) {
    OfflineBackendState before = *state;
    EXPECT_EQ(Buy("bag_common").result, Bought::insufficient_funds);
    EXPECT_EQ(Buy("moon").result, Bought::invalid_purchase);
    EXPECT_EQ(Buy("coins_pack_0", 214'748'365).result, Bought::invalid_purchase);  // its price overflows to 4
    EXPECT_EQ(*state, before);
}

TEST_F(BackendEconomy, LivesAreSavedWithTheirPrice) {
    state->careerLives = 1;
    EXPECT_EQ(Buy("career_refill").result, Bought::success);
    EXPECT_EQ(Saved().careerLives, 3);
}

TEST_F(BackendEconomy, APackBringsAllItsGoodsAndTellsOfEach) {
    state->hardCurrency = 500;
    std::vector<std::tuple<Update, int, int, int>> told;
    for (const user_info_update& update : Buy("promo_pack_1").product_updates)
        told.emplace_back(update.type, update.product_id, update.delta_amount, update.final_amount);
    EXPECT_EQ(told, (decltype(told){{Update::cash, 0, -120, 380},
                                    {Update::coins, 0, 4000, 5000},
                                    {Update::product, 3001, 1, 1},
                                    {Update::product, 6008, 3, 3},
                                    {Update::product, 9500, 3, 3}}));
    EXPECT_EQ(Saved().inventory,
              (std::vector<OfflineInventoryEntry>{{3001, 1}, {6008, 3}, {5008, 1}, {9500, 3}, {9000, 1}}));

    state->softCurrency = 5'000'000'000;
    EXPECT_EQ(Buy("cash_pack_0", 3).product_updates.at(0).final_amount, INT_MAX);
    EXPECT_EQ(state->hardCurrency, 410u);
}

TEST_F(BackendEconomy, ADealSellsTheBallThatItShowsOnce) {
    auto shown = [&] { return *Send(Type::shop_deal_status_request).shop_deal_status_data; };
    state->hardCurrency = 1000;
    shop_deal_status first = shown();
    Wait(1);
    EXPECT_EQ(shown().creation_timestamp, first.creation_timestamp);
    EXPECT_EQ(Buy("deal_daily").product_updates.at(1).product_id, first.cards[0].items[0] + 1000);
    EXPECT_EQ(Buy("deal_common").result, Bought::invalid_purchase);
    EXPECT_EQ(Buy("deal_premium").result, Bought::success);
    EXPECT_EQ(ReplyTypes(), (std::vector{41, 176}));

    Wait(120);
    EXPECT_EQ(Buy("deal_daily").result, Bought::invalid_purchase);
    EXPECT_NE(replies.back().shop_deal_status_data->cards[0].items, first.cards[0].items);
    EXPECT_EQ(Buy("deal_daily").result, Bought::success);
    EXPECT_EQ(Saved().hardCurrency, 500u);
}

TEST_F(BackendEconomy, ABagIsSpentForItsCards) {
    auto open = [&] {
        return *Send(Type::bag_request, &req::bag_request_data, bag_request{bag_request::bag_type::vip})
                    .bag_response_data;
    };
    state->inventory = {{3000, 2}, {3005, 1}};
    bag_response bag = open();
    ASSERT_EQ(bag.items_won.size(), 4u);
    EXPECT_EQ(bag.items_won[1].quantity, 10);
    EXPECT_GE(Saved().GetProductQuantity(bag.items_won[1].items_id), 10);
    ASSERT_EQ(bag.products.size(), 1u);
    EXPECT_EQ(bag.products[0].id, 3000);
    EXPECT_TRUE(open().items_won.empty());
}

TEST_F(BackendEconomy, EveryBallAndSkillComesOutOfTheBagsAndClothesOnlyOnce) {
    engine::World::Clone("customization/Catalogue");
    configuration->InitializeCharacterCustomizationManager();
    std::map<int, int> found;
    int duplicates = 0;
    for (int round = 0; round < 100; ++round) {
        for (const auto& [id, bag] : configuration->timedBagsDictionary) {
            OfflineBagRewardItems items = OfflineBagRewardHelper::BuildTimedBagRewards(id);
            ASSERT_EQ(std::ssize(items), bag->ItemNumber) << id;
            OfflineInventoryHelper::ApplyItemsWon(*state, items);
            for (const OfflineBagRewardItem& item : items) {
                found[item.productId] += item.quantity;
                duplicates += item.duplicateId != 0;
            }
        }
    }
    EXPECT_GT(duplicates, 0);
    for (const auto& [id, ball] : configuration->ballsJsonsDictionary) EXPECT_GT(found[ball->QuantityId], 0) << id;
    for (int cards = 9500; cards <= 9503; ++cards) EXPECT_EQ(state->GetProductQuantity(cards), found.at(cards));
    for (const auto& [id, item] : configuration->customItemDict) EXPECT_LE(found[id], item->foundInBags) << id;
}

TEST_F(BackendEconomy, ClothesThatThePlayerHasBecomeMoney) {
    OfflineBagRewardItems items{{2998, 1}, {2998, 1}, {600, 1}, {6999, 5}};
    OfflineInventoryHelper::ApplyItemsWon(*state, items);
    EXPECT_EQ(items, (OfflineBagRewardItems{{2998, 1}, {8000, 50}, {8000, 50}, {6999, 5}}));
    EXPECT_EQ(state->inventory,
              (std::vector<OfflineInventoryEntry>{{2998, 1}}));  // no ball stands in for an unknown one
    EXPECT_EQ(state->softCurrency, 1100u);
}

TEST(BackendTexts, TellWhatABagHolds) {
    const ShopBagGuaranteeDefinition& premium = OfflineBagShopGuaranteeCatalog::Get("Premium");
    ASSERT_EQ(premium.BallOptions.size(), 2u);
    EXPECT_EQ(std::tuple(premium.BallOptions[0].BallCategory, premium.BallOptions[0].Quantity), std::tuple("vip", 1));
    EXPECT_EQ(premium.BallOptions[1].Quantity, 5);
    EXPECT_EQ(premium.SkillQuantity, 5);

    engine::Random random;
    for (auto [text, least, most] :
         {std::tuple{"200 - 100", 100, 200}, {" 150", 150, 150}, {"abc", 0, 0}, {"", 0, 0}, {"-", 0, 0}}) {
        int coins = OfflineBagRewardHelper::RollCoins(text, random);
        EXPECT_TRUE(coins >= least && coins <= most) << text;
    }
    EXPECT_EQ(OfflineCurrencyHelper::CalculateLossRefund(50, -25), 12);
    EXPECT_EQ(OfflineCurrencyHelper::CalculateLossRefund(50, 25), 0);
}

TEST_F(BackendEconomy, ATimedBagCountsDownAcrossARestartAndItsPriceNeverRises) {
    const std::vector<OfflineTimedBagSlot> bags = {{1, 3103}, {2, 3105}, {3, 3109}};
    auto priceNow = [&] {
        OfflineBackendState before = *state;
        Send(Type::open_timed_bag_for_product_request);
        uint64_t price = before.hardCurrency - state->hardCurrency;
        *state = before;
        return price;
    };
    state->timedBags = bags;
    EXPECT_EQ(priceNow(), 6u);
    auto start = [&] {
        return Send(Type::start_timed_bag_for_slot_request).start_timed_bag_for_slot_response_field->result;
    };
    EXPECT_EQ(start(), start_timed_bag_for_slot_response::result_enum::success);
    EXPECT_NE(start(), start_timed_bag_for_slot_response::result_enum::success);

    Wait(2990);
    *state = Saved();
    EXPECT_EQ(LogIn().user_timed_bags[0].seconds_remaining, 610u);
    EXPECT_EQ(priceNow(), 2u);
    state->timedBags[0].unlockAtUnixMs += 86'400;  // the clock was set back
    EXPECT_EQ(priceNow(), 6u);
    Wait(90'000);
    EXPECT_EQ(LogIn().user_timed_bags[0].status, user_timed_bag::status_enum::ready);

    req opened = Send(Type::open_timed_bag_for_slot_request, &req::open_timed_bag_for_slot_request_field,
                      open_timed_bag_for_slot_request{2});
    const std::vector<item_won>& cards = opened.open_timed_bag_for_slot_response_field->items_won;
    ASSERT_EQ(cards.size(), 4u);
    EXPECT_EQ(std::tuple(cards[0].items_id, cards[1].items_id), std::tuple(8000, 8001));
    EXPECT_EQ(Saved().timedBags.at(1), (OfflineTimedBagSlot{2, 3109}));
}

TEST_F(BackendEconomy, AClockThatWasAMonthAheadLocksNothingAway) {
    const int64_t ahead = engine::Time::UnixMilliseconds() / 1000 + 30 * 86'400;
    state->lastFreeCoinsUnixMs = state->nextDailyBonusUnixSecs = state->lastTimedBagVideoAdUnixSecs = ahead;
    state->nextFreeBonusSpinAtUnixMs = state->lastFreeLuckyShotUnixMs = state->careerNextFreeLifeAtUnixMs =
        ahead * 1000;
    state->careerLives = 2;
    state->timedBags = {{1, 3103, "waiting", "common", 3, ahead}};
    EXPECT_EQ(LogIn().secs_until_next_free_bonus_spin, 86'400);

    Wait(86'400);
    session_state session = LogIn();
    EXPECT_EQ(session.secs_until_next_free_bonus_spin, 0);
    EXPECT_EQ(session.free_coins_bonus->secs_since_last, 86'400);
    EXPECT_EQ(session.lucky_shot_status->secs_until_next_free_lucky_shot, 0);
    EXPECT_EQ(session.video_ads_status->video_open_timed_bag_data->cooldown, 0);
    EXPECT_EQ(session.career_status->lives, 3u);
    EXPECT_EQ(session.user_timed_bags[0].status, user_timed_bag::status_enum::ready);
    EXPECT_EQ(Send(Type::trigger_daily_bonus).user_info_update_data->delta_amount, 100);
}

TEST_F(BackendEconomy, AnUpgradeNeedsCardsAndMoneyAndIsPaidOnce) {
    state->inventory = {{6001, 4}, {6002, 1}, {5003, 5}, {9501, 2}};
    LogIn();
    EXPECT_EQ(state->GetProductQuantity(6003), 14);  // the cards that its level needs
    for (const char* ball : {"5002", "5003", "5004", "5999", "ball"}) EXPECT_FALSE(Upgrade("1", {ball})) << ball;
    EXPECT_EQ(state->GetProductQuantity(5004), 0);

    EXPECT_TRUE(Upgrade("1", {"5001"}));
    EXPECT_FALSE(Upgrade("1", {"5001"}));  // sent before the answer came
    EXPECT_TRUE(Upgrade("9501"));
    EXPECT_EQ(replies[0].purchase_other_response_data->purchase_id, "9001");
    OfflineBackendState saved = Saved();
    EXPECT_EQ(
        std::tuple(saved.GetProductQuantity(5001), saved.GetProductQuantity(6001), saved.GetProductQuantity(9001)),
        std::tuple(2, 4, 2));
    EXPECT_EQ(saved.softCurrency, 750u);

    state->softCurrency = 299;
    LogIn();
    EXPECT_FALSE(Upgrade("1", {"5001"}));
}

TEST_F(BackendEconomy, OwnedSpinsGoBeforeTheFreeOne) {
    auto spin = [&] { return *Send(Type::spin_request).spin_response_data; };
    configuration->spinPrizes = {{.type = "BAG_VIP", .amount = 2, .cat = 1}};
    configuration->spinPrizesFree = {{.type = "timed_bag_premium", .amount = 1, .cat = 1}};
    state->SetProductQuantity(99'990, 1);
    state->level = 7;
    EXPECT_TRUE(spin().is_gold);
    EXPECT_EQ(Saved().GetProductQuantity(3002), 2);

    spin_result free = spin();
    EXPECT_EQ(free.timed_bag_id, 3107u);
    EXPECT_EQ(ReplyTypes(), (std::vector{53, 34, 34}));
    Wait(86'398.5);
    spin_result refused = spin();
    EXPECT_EQ(refused.result, spin_result::result_enum::not_eligible);
    EXPECT_EQ(refused.secs_until_next_free_bonus_spin, 2u);
}

TEST_F(BackendEconomy, PrizesShareTheChanceOfTheirCategory) {
    configuration->spinPrizesFree = {
        {.amount = 1, .cat = 1}, {.amount = 2, .cat = 1}, {.amount = 3, .cat = 2}, {.amount = 4}};
    std::map<int, int> counts;
    SpinAndWinData::SpinPrize prize;
    for (int spin = 0; spin < 9000 && OfflineEconomyService::TryRollSpinPrize(false, prize); ++spin)
        ++counts[prize.amount];
    EXPECT_NEAR(counts[1], 3500, 200);
    EXPECT_NEAR(counts[3], 2000, 200);
    EXPECT_EQ(counts[4], 0);
}

}  // namespace
