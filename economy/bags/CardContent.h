#pragma once
// What a card of a bag or a cup stands for, as far as this client knows it. A duplicate shows as the item, and then as
// its money.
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
    bool Fill(EquipToken& token) const;  // false: its picture is still to come

    // The same ball or skill may have come in two cards: both show what there was before the first.
    static void CountFromBefore(const std::vector<BagsProduct>& cards);
    static std::vector<std::string> PackagesToLoad(const std::vector<BagsProduct>& cards);  // for their pictures
};
