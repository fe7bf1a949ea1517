#pragma once
#include <memory>
#include <optional>
#include <string>

enum class BagCategory;
namespace engine {
class Sprite;
}
struct SpinAndWinBagReward;

namespace SpinAndWinData {

// A prize of the wheel.
struct SpinPrize {
    std::string type;  // "coins", "cash", "bag_common" ...; empty: none
    int amount = 0;
    int cat = 0;  // its category, 0 the lowest
    bool importantPrize = false;
    bool isBag = false;
    std::shared_ptr<SpinAndWinBagReward> spinAndWinBagReward;

    bool IsMoney() const { return type == "coins" || type == "cash" || type == "bucks"; }
    std::optional<BagCategory> Bag() const;
    std::shared_ptr<const engine::Sprite> Icon() const;  // cash for unknown types

    bool operator==(const SpinPrize&) const = default;
};

// How many prizes of a category the wheel shows: option1 with option1Chance, else option2. -1: they fill the rest.
struct SpinPrizeProbability {
    int option1 = 0;
    int option2 = 0;
    int option1Chance = 0;  // per cent
    int quantity = 0;       // what the wheel drew for its current layout
};

}  // namespace SpinAndWinData
