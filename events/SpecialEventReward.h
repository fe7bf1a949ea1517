#pragma once
// One part of a stage's prize.
#include <optional>
#include <string>
#include <vector>

#include "engine/base/EnumNames.h"

struct SpecialEventReward {
    enum class Type { Common, Premium, Vip, Coins, RandomCard, ExtraItem, Cash };  // the first three: cards by rarity

    Type type = Type::Common;
    int quantity = 0;
    int id = 0;              // of the product; 0 for cards
    std::string infoTextId;  // text key

    bool operator==(const SpecialEventReward& other) const {
        return type == other.type && quantity == other.quantity && id == other.id;
    }
    size_t GetHashCode() const;
    std::string ToString() const;
};

using SpecialEventRewards = std::vector<SpecialEventReward>;
using SpecialEventPrize = std::optional<SpecialEventRewards>;  // an empty list is still a prize

template <>
struct engine::EnumNames<SpecialEventReward::Type> {
    using T = SpecialEventReward::Type;
    static constexpr EnumName<T> names[] = {
        {"Common", T::Common},         {"Premium", T::Premium},     {"Vip", T::Vip},  {"Coins", T::Coins},
        {"RandomCard", T::RandomCard}, {"ExtraItem", T::ExtraItem}, {"Cash", T::Cash}};
};
