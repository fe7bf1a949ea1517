#pragma once
// What a card of a bag or a cup shows; empty for a product that this client doesn't know. A duplicate shows the item
// first, and then the money for it.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/PlayerData.h"
#include "economy/bags/BagsProduct.h"

class EquipToken;
struct BallObj;
struct CustomizationItemData;
struct Skill;

struct CardContent {
    BagsProduct card;
    const CustomizationItemData* item = nullptr;
    std::shared_ptr<Skill> skill;
    std::shared_ptr<BallObj> ball;
    std::optional<PlayerData::CurrencyPrize> money;

    explicit CardContent(const BagsProduct& product);
    bool IsEmpty() const { return !item && !skill && !ball && !money; }
    bool Fill(EquipToken& token) const;  // false: its picture isn't loaded yet

    // Sets the `PrevQuantity` of the cards' balls and skills to the number before any of these cards was added. Their
    // counters start there.
    static void CountFromBefore(const std::vector<BagsProduct>& cards);
    static std::vector<std::string> PackagesToLoad(const std::vector<BagsProduct>& cards);  // with the cards' pictures
};
