#include "promotions/game/panels/UIPromoGoods.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "economy/rewards/UIPrizeItem.h"
#include "engine/scene/Type.h"
#include "ui/Show.h"

DESCRIBE(UIPromoGoods) {
    FIELDS(cells, heap);
}

// A ball isn't shown, only its cards. The other products here only record something.
static bool IsUnseenInPack(const vazizo::user_info_update& update) {
    const int id = update.product_id;
    return update.delta_amount < 1 || PlayerData::ProductIsBall(id) || PlayerData::ProductIsPomItem(id) ||
           PlayerData::ProductIsPromotion(id);
}

void UIPromoGoods::Fill(const std::vector<vazizo::user_info_update>& updates) {
    std::vector<vazizo::user_info_update> goods = updates;
    std::erase_if(goods, IsUnseenInPack);
    std::ranges::stable_partition(goods, [](const auto& good) { return good.type != PlayerData::UpdateType::product; });
    for (const auto* places : {&cells, &heap}) {
        for (size_t i = 0; i < places->size(); ++i) {
            UIPrizeItem* place = (*places)[i];
            Show(place, i < goods.size());
            i < goods.size() ? place->FillProduct(goods[i]) : place->Free();
        }
    }
}
