// The wheel: a free spin a day, and gold spins for players who own some.
#include <algorithm>

#include "app/PlayerData.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "economy/timedbags/TimedBagData.h"
#include "economy/wheel/SpinPrize.h"
#include "localbackend/economy/OfflineBagRewardHelper.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/economy/OfflineEconomyService.h"
#include "localbackend/economy/OfflineInventoryHelper.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineLog.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "protocol/spin_result.h"

using namespace vazizo;
using SpinAndWinData::SpinPrize;

void OfflineEconomyService::HandleSpinRequest() {
    using Type = user_info_update::type_enum;
    SyncDailySpinsFromPlayerData();
    spin_result result{.result = spin_result::result_enum::not_eligible};
    user_info_update prize;
    bool coinsChanged = false, cashChanged = false;
    if (OfflineCurrencyHelper::TryBeginSpin(state_, result.is_gold)) {
        result.result = spin_result::result_enum::success;
        result.prize = prize = GrantSpinPrize(result.is_gold, result, coinsChanged, cashChanged);
        OfflineCurrencyHelper::CompleteSpin(state_, result.is_gold);
        OfflineBackendPersistence::Save(state_, "spin");
        OfflineLog::Info("spin gold=", OfflineLog::Flag(result.is_gold), " prize=", engine::NameOf(prize.type),
                         " amount=", prize.delta_amount, " product=", prize.product_id,
                         " timedBag=", result.timed_bag_id);
    }
    result.spins_left = OfflineCurrencyHelper::GetDailySpinsOwned(state_);
    result.secs_until_next_free_bonus_spin = OfflineCurrencyHelper::GetSecsUntilNextFreeBonusSpin(state_);
    OfflineProtobufBuilders::Reply(req::type_enum::spin_response, &req::spin_response_data, std::move(result));

    auto push = [&](Type type, int balance) {
        OfflineCurrencyHelper::DispatchUserInfoUpdate(type, prize.type == type ? prize.delta_amount : 0, balance);
    };
    if (coinsChanged) push(Type::coins, state_.ReportedCoins());
    if (cashChanged) push(Type::cash, state_.ReportedCash());
}

void OfflineEconomyService::SyncDailySpinsFromPlayerData() {
    constexpr int kSpins = OfflineCurrencyHelper::DailySpinProductId;
    const PlayerData* player = PlayerData::Instance();
    if (player && player->dailySpinOwned > state_.GetProductQuantity(kSpins))
        state_.SetProductQuantity(kSpins, player->dailySpinOwned);
}

// ---- Drawing a prize

static double SpinChanceOf(const SpinPrize& prize, const std::vector<SpinPrize>& prizes) {
    const auto& weights = OfflineEconomyService::SpinCategoryWeights;
    double weight = prize.cat >= 0 && prize.cat < std::ssize(weights) ? weights[prize.cat] : 1;
    return weight / static_cast<double>(std::ranges::count(prizes, prize.cat, &SpinPrize::cat));
}

bool OfflineEconomyService::TryRollSpinPrize(bool goldSpin, SpinPrize& prize) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration) return false;
    const std::vector<SpinPrize>& prizes = goldSpin ? configuration->spinPrizes : configuration->spinPrizesFree;
    double total = 0;
    for (const SpinPrize& each : prizes) total += SpinChanceOf(each, prizes);
    if (total <= 0) return false;

    double left = engine::Random::Shared().Value() * total;
    for (const SpinPrize& each : prizes) {
        double chance = SpinChanceOf(each, prizes);
        if (chance > 0) prize = each;
        if ((left -= chance) < 0) break;
    }
    return true;
}

// ---- Prizes

user_info_update OfflineEconomyService::GrantSpinPrize(bool goldSpin, spin_result& spinResult, bool& coinsChanged,
                                                       bool& cashChanged) {
    uint64_t coins = state_.softCurrency, cash = state_.hardCurrency;
    std::optional<user_info_update> update;
    if (SpinPrize prize; TryRollSpinPrize(goldSpin, prize) && prize.amount > 0) {
        update = TryGrantSpinPrize(prize, spinResult);
        if (!update)
            OfflineLog::Warning("spin prize type not supported offline: ", prize.type, " — falling back to coins");
    }
    if (!update) update = OfflineCurrencyHelper::Credit(state_, false, OfflineCurrencyHelper::SpinPrizeAmount);
    coinsChanged = state_.softCurrency != coins;
    cashChanged = state_.hardCurrency != cash;
    return *update;
}

std::optional<user_info_update> OfflineEconomyService::TryGrantSpinPrize(const SpinPrize& prize,
                                                                         spin_result& spinResult) {
    static constexpr std::pair<std::string_view, int> SpinBagProductIds[] = {
        {"bag_common", 3000}, {"bag_premium", 3001}, {"bag_vip", 3002}};
    constexpr std::string_view kTimedBag = "timed_bag_";

    if (prize.type == "coins" || prize.type == "cash")
        return OfflineCurrencyHelper::Credit(state_, prize.type == "cash", prize.amount);
    std::string type = engine::Lower(prize.type);
    for (const auto& [name, productId] : SpinBagProductIds)
        if (type == name) return Grant(productId, prize.amount);

    int bagId = 0;
    if (!type.starts_with(kTimedBag) || !TryResolveSpinTimedBagId(type.substr(kTimedBag.size()), bagId))
        return std::nullopt;
    OfflineBagRewardItems items = OfflineBagRewardHelper::BuildTimedBagRewards(bagId);
    if (items.empty()) return std::nullopt;
    OfflineInventoryHelper::ApplyItemsWon(state_, items);
    spinResult.timed_bag_id = bagId;
    spinResult.items_won = OfflineInventoryHelper::ToItemsWon(items);
    return user_info_update{
        .type = user_info_update::type_enum::timed_bag, .delta_amount = prize.amount, .final_amount = prize.amount};
}

static int BestOpenLeague(const ConfigurationManager& configuration, int level) {
    int best = 1;
    for (const auto& [id, tier] : configuration.tiersData)
        if (tier->levelLock <= level) best = std::max(best, tier->TierId > 0 ? tier->TierId : tier->id);
    return best;
}

bool OfflineEconomyService::TryResolveSpinTimedBagId(std::string_view category, int& bagId) const {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    BagCategory wanted;
    if (!configuration || !engine::ParseEnum(engine::Str("timed", category), wanted, true)) return false;

    int league = BestOpenLeague(*configuration, state_.level);
    std::shared_ptr<TimedBagData> best, lowest;
    for (int id = 3100; id < 3200; ++id) {
        auto bag = configuration->timedBagsDictionary.Get(id);
        if (!bag || bag->Category != wanted) continue;
        if (bag->TierId <= league && (!best || bag->TierId > best->TierId)) best = bag;
        if (!lowest || bag->TierId < lowest->TierId) lowest = bag;
    }
    if (lowest) bagId = (best ? best : lowest)->id;
    return lowest != nullptr;
}
