#include "economy/bags/SpinAndWinBagReward.h"

#include "app/PlayerData.h"
#include "engine/base/Text.h"
#include "protocol/item_won.h"

SpinAndWinBagReward SpinAndWinBagReward::WithCards(BagCategory category, const std::vector<vazizo::item_won>& items) {
    SpinAndWinBagReward bag{category, true, {}};
    for (const vazizo::item_won& item : items) bag.products.push_back(BagsProduct::From(item));
    BagsProduct::HoldMoney(bag.products);
    for (const BagsProduct& card : bag.products)
        PlayerData::Instance()->UpdateProduct(engine::Str(card.id), PlayerData::UpdateType::product, card.quantity);
    return bag;
}
