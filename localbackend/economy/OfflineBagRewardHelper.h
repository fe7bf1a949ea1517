#pragma once
// Chooses the contents of a bag at random. Where there is nothing to choose from, the player gets a few coins.
#include <string_view>

#include "engine/base/Random.h"
#include "localbackend/economy/OfflineBagRewardItem.h"
#include "protocol/forward.h"

struct GuaranteedBallOption;
struct OfflineBackendState;
struct TimedBagData;

struct OfflineBagRewardHelper {
    using Random = engine::Random;

    static constexpr int SoftCurrencyProductId = 8000, HardCurrencyProductId = 8001;
    static constexpr int kFirstShopBagId = 3000, kLastShopBagId = 3005;

    // Empty for a bag that isn't configured.
    static OfflineBagRewardItems BuildShopBagRewards(std::string_view category, Random& rng = Random::Shared());
    static OfflineBagRewardItems BuildTimedBagRewards(int bagId, Random& rng = Random::Shared());

    static bool TryConsumeShopBag(OfflineBackendState& state, std::string_view category);  // promotional bags last
    static std::string_view MapBagRequestCategory(const vazizo::bag_request& request);

    static OfflineBagRewardItem RewardCard(std::string_view cardTier, Random& rng);
    static OfflineBagRewardItem RewardBall(std::string_view ballCategory, int quantity, Random& rng);
    static OfflineBagRewardItem RewardGuaranteedBall(const std::vector<GuaranteedBallOption>& options, Random& rng);
    static OfflineBagRewardItem RewardGuaranteedSkill(int quantity, Random& rng);
    static OfflineBagRewardItem RewardCardFromTimedPool(const TimedBagData& timedBag, std::string_view primaryTier,
                                                        Random& rng);

    static int RollCoins(std::string_view coinsPrizeDesc, Random& rng);  // "150", or "100-200"
    static std::string_view ResolveTimedCardTier(const TimedBagData& timedBag);
    // Cards that the game's settings keep out of bags are drawn again.
    static void ReplaceExcludedRewards(OfflineBagRewardItems& items, std::string_view fillTier, Random& rng);
};
