#include "events/SpecialEventLoopPrizeParser.h"

#include "config/ConfigurationManager.h"
#include "engine/base/Text.h"
#include "events/SpecialEventLoopPrizeConfigurationInformations.h"

std::string SpecialEventLoopPrizeConfigurationInformations::ToString() const {
    return engine::Str(rewardId, ": ", prizeId, ", levels ", fromLevel, "-", toLevel, ", attempts ", fromAttempt, "-",
                       toAttempt);
}

static SpecialEventRewards RewardsOfRow(const SpecialEventLoopPrizeConfigurationInformations& row) {
    using Type = SpecialEventReward::Type;
    constexpr int kCoinsProduct = 8000, kCashProduct = 8001;
    SpecialEventRewards rewards;
    const auto add = [&](Type type, int quantity, int id) {
        if (quantity > 0) rewards.push_back({type, quantity, id, row.infoPopupTextId});
    };
    const auto addCards = [&](Type type, int count) {
        for (int i = 0; i < count; ++i) add(type, 1, 0);
    };
    add(Type::Coins, row.coins, kCoinsProduct);
    add(Type::Cash, row.cash, kCashProduct);
    addCards(Type::Common, row.commonCards);
    addCards(Type::Premium, row.premiumCards);
    addCards(Type::Vip, row.vipCards);
    addCards(Type::RandomCard, row.randomCards);
    add(Type::ExtraItem, row.extraItemQuantity, row.extraItemId);
    return rewards;
}

SpecialEventPrize SpecialEventLoopPrizeParser::GetPrizeFromConfiguration(const std::string& rewardId,
                                                                         int attemptCounter, int playerLevel) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration) return {};
    const int level = playerLevel < 1 ? kDefaultLevel : playerLevel;
    for (const auto& row : configuration->GetAllPossibleSpecialEventLoopPrizes(rewardId))
        if (!row.prizeId.empty() && row.fromLevel <= level && level <= row.toLevel &&
            row.fromAttempt <= attemptCounter && attemptCounter <= row.toAttempt)
            return RewardsOfRow(row);
    return {};
}
