#include "localbackend/economy/OfflineBagRewardHelper.h"

#include <algorithm>

#include "economy/bags/BagData.h"
#include "economy/bags/BagRewardBadgeFilter.h"
#include "economy/timedbags/TimedBagData.h"
#include "localbackend/economy/OfflineBagConfigCatalog.h"
#include "localbackend/economy/OfflineBagShopGuaranteeCatalog.h"
#include "localbackend/OfflineBackendState.h"
#include "protocol/bag_request.h"

using namespace engine;

static constexpr OfflineBagRewardItem kCoinsForNoCard{OfflineBagRewardHelper::SoftCurrencyProductId, 50};

template <class T>
static const T& DrawOneOf(const std::vector<T>& pool, Random& rng) {
    return pool[rng.Range(0, static_cast<int>(pool.size()))];
}

// ---- Single cards

OfflineBagRewardItem OfflineBagRewardHelper::RewardCard(std::string_view cardTier, Random& rng) {
    for (std::string_view tier : std::initializer_list<std::string_view>{cardTier, "common", "premium", "vip"}) {
        std::vector<int> pool =
            BagRewardBadgeFilter::FilterProductPool(OfflineBagConfigCatalog::GetBagCardProductIds(tier));
        if (!pool.empty()) return {DrawOneOf(pool, rng), 1};
    }
    return kCoinsForNoCard;
}

OfflineBagRewardItem OfflineBagRewardHelper::RewardBall(std::string_view ballCategory, int quantity, Random& rng) {
    const std::vector<int>& pool = OfflineBagConfigCatalog::GetBagEligibleBallQuantityIds(ballCategory);
    return pool.empty() ? RewardCard(ballCategory, rng) : OfflineBagRewardItem{DrawOneOf(pool, rng), quantity};
}

OfflineBagRewardItem OfflineBagRewardHelper::RewardGuaranteedBall(const std::vector<GuaranteedBallOption>& options,
                                                                  Random& rng) {
    if (options.empty()) return kCoinsForNoCard;
    const GuaranteedBallOption& option = DrawOneOf(options, rng);
    return RewardBall(option.BallCategory, option.Quantity, rng);
}

OfflineBagRewardItem OfflineBagRewardHelper::RewardGuaranteedSkill(int quantity, Random& rng) {
    const std::vector<int>& pool = OfflineBagConfigCatalog::GetBagSkillQuantityIds();
    return pool.empty() ? kCoinsForNoCard : OfflineBagRewardItem{DrawOneOf(pool, rng), quantity};
}

OfflineBagRewardItem OfflineBagRewardHelper::RewardCardFromTimedPool(const TimedBagData& timedBag,
                                                                     std::string_view primaryTier, Random& rng) {
    std::vector<int> pool;
    auto add = [&](std::string_view tier) {
        for (int id : OfflineBagConfigCatalog::GetBagCardProductIds(tier))
            if (std::ranges::count(pool, id) == 0) pool.push_back(id);
    };
    add(primaryTier);
    if (timedBag.canGetPremium) add("premium");
    if (timedBag.canGetVip) add("vip");
    return pool.empty() ? RewardCard(primaryTier, rng) : OfflineBagRewardItem{DrawOneOf(pool, rng), 1};
}

void OfflineBagRewardHelper::ReplaceExcludedRewards(OfflineBagRewardItems& items, std::string_view fillTier,
                                                    Random& rng) {
    if (!BagRewardBadgeFilter::HasActiveExclusionFilters()) return;
    for (OfflineBagRewardItem& item : items)
        if (BagRewardBadgeFilter::ShouldExcludeBagProduct(item.productId, item.duplicateId))
            item = RewardCard(fillTier, rng);
}

// ---- Bags from the shop

OfflineBagRewardItems OfflineBagRewardHelper::BuildShopBagRewards(std::string_view category, Random& rng) {
    OfflineBagRewardItems items;
    auto bag = OfflineBagConfigCatalog::TryGetShopBagByCategory(category);
    if (!bag) return items;
    const ShopBagGuaranteeDefinition& sure = OfflineBagShopGuaranteeCatalog::Get(category);
    if (!sure.BallOptions.empty()) items.push_back(RewardGuaranteedBall(sure.BallOptions, rng));
    if (sure.SkillQuantity > 0) items.push_back(RewardGuaranteedSkill(sure.SkillQuantity, rng));

    auto addCards = [&](std::string_view tier, int count) {
        for (; count > 0 && std::ssize(items) < bag->ItemNumber; --count) items.push_back(RewardCard(tier, rng));
    };
    std::string_view fillTier = bag->vipCards >= 1 ? "vip" : "premium";
    addCards("vip", bag->vipCards);
    addCards("premium", bag->premiumCards);
    addCards(fillTier, bag->ItemNumber);
    items.resize(std::max(bag->ItemNumber, 0));
    ReplaceExcludedRewards(items, fillTier, rng);
    return items;
}

bool OfflineBagRewardHelper::TryConsumeShopBag(OfflineBackendState& state, std::string_view category) {
    static constexpr std::pair<std::string_view, int> ShopBagProductIds[] = {
        {"common", 3000}, {"common", 3003}, {"premium", 3001}, {"premium", 3004}, {"vip", 3002}, {"vip", 3005}};
    for (const auto& [name, productId] : ShopBagProductIds) {
        if (!SameIgnoringCase(name, category) || state.GetProductQuantity(productId) <= 0) continue;
        state.AddProductQuantity(productId, -1);
        return true;
    }
    return false;
}

std::string_view OfflineBagRewardHelper::MapBagRequestCategory(const vazizo::bag_request& request) {
    return OfflineBagConfigCatalog::NormalizeCardTier(NameOf(request.type));
}

// ---- Timed bags

static constexpr std::string_view kPrizeDigits = "0123456789";

static int PrizeNumber(std::string_view text) {
    int number = 0;
    Parse(text, number);
    return number;
}

static int LeadingPrizeNumber(std::string_view text) {
    return PrizeNumber(text.substr(0, text.find_first_not_of(kPrizeDigits)));
}

int OfflineBagRewardHelper::RollCoins(std::string_view coinsPrizeDesc, Random& rng) {
    size_t dash = coinsPrizeDesc.find('-');
    if (dash == coinsPrizeDesc.npos) return PrizeNumber(coinsPrizeDesc);
    std::string_view before = Trim(coinsPrizeDesc.substr(0, dash)), after = Trim(coinsPrizeDesc.substr(dash + 1));
    before.remove_prefix(before.find_last_not_of(kPrizeDigits) + 1);
    if (before.empty() || after.find_first_of(kPrizeDigits) != 0) return 0;
    int first = PrizeNumber(before), second = LeadingPrizeNumber(after);
    if (first == second) return first;
    return rng.Range(std::min(first, second), SaturatedInt(int64_t{std::max(first, second)} + 1));
}

std::string_view OfflineBagRewardHelper::ResolveTimedCardTier(const TimedBagData& timedBag) {
    if (timedBag.Category == BagCategory::timedVip) return "vip";
    return timedBag.Category == BagCategory::timedPremium ? "premium" : "common";
}

// Money comes first, and cards fill the rest.
OfflineBagRewardItems OfflineBagRewardHelper::BuildTimedBagRewards(int bagId, Random& rng) {
    OfflineBagRewardItems items;
    auto bag = OfflineBagConfigCatalog::TryGetTimedBag(bagId);
    if (!bag) return items;
    if (int coins = RollCoins(bag->coinsPrizeDesc, rng); coins > 0) items.push_back({SoftCurrencyProductId, coins});
    if (int cash = PrizeNumber(bag->cashPrizeDesc); cash > 0) items.push_back({HardCurrencyProductId, cash});
    std::string_view tier = ResolveTimedCardTier(*bag);
    while (std::ssize(items) < bag->ItemNumber) items.push_back(RewardCardFromTimedPool(*bag, tier, rng));
    items.resize(std::max(bag->ItemNumber, 0));
    ReplaceExcludedRewards(items, tier, rng);
    return items;
}
