#pragma once
// Small types of the economy. They are here so that headers needn't include a whole class for them. Some classes have
// aliases, such as BagData::BagCategory.
#include "engine/base/EnumNames.h"

enum class BagCategory {
    common,
    premium,
    vip,
    legendary,
    commonPromo,
    premiumPromo,
    vipPromo,
    timedCommon,
    timedPremium,
    timedVip,
    tutorial
};
enum class BallCategory { common, premium, vip, legendary };
enum class BallBonusType { none, coins, xp, loss, winnings };
enum class CurrencyType { SoftCurrency, HardCurrency, Matrix };  // coins, cash, anything else
enum class OpeningPriorityCriteria { BottomUp, TopDown };        // the order in which several bags are opened in a row

template <>
struct engine::EnumNames<BagCategory> {
    static constexpr EnumName<BagCategory> names[] = {{"common", BagCategory::common},
                                                      {"premium", BagCategory::premium},
                                                      {"vip", BagCategory::vip},
                                                      {"legendary", BagCategory::legendary},
                                                      {"commonPromo", BagCategory::commonPromo},
                                                      {"premiumPromo", BagCategory::premiumPromo},
                                                      {"vipPromo", BagCategory::vipPromo},
                                                      {"timedCommon", BagCategory::timedCommon},
                                                      {"timedPremium", BagCategory::timedPremium},
                                                      {"timedVip", BagCategory::timedVip},
                                                      {"tutorial", BagCategory::tutorial}};
};
template <>
struct engine::EnumNames<BallCategory> {
    static constexpr EnumName<BallCategory> names[] = {{"common", BallCategory::common},
                                                       {"premium", BallCategory::premium},
                                                       {"vip", BallCategory::vip},
                                                       {"legendary", BallCategory::legendary}};
};
template <>
struct engine::EnumNames<BallBonusType> {
    static constexpr EnumName<BallBonusType> names[] = {{"none", BallBonusType::none},
                                                        {"coins", BallBonusType::coins},
                                                        {"xp", BallBonusType::xp},
                                                        {"loss", BallBonusType::loss},
                                                        {"winnings", BallBonusType::winnings}};
};
template <>
struct engine::EnumNames<OpeningPriorityCriteria> {
    static constexpr EnumName<OpeningPriorityCriteria> names[] = {{"BottomUp", OpeningPriorityCriteria::BottomUp},
                                                                  {"TopDown", OpeningPriorityCriteria::TopDown}};
};
