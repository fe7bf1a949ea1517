#pragma once
// Shows what a pack contains: each good in a cell of its own, and the first ones again in a heap.
#include <vector>

#include "engine/scene/Component.h"
#include "protocol/forward.h"

class UIPrizeItem;

class UIPromoGoods : public engine::Component {
public:
    // Set by the scene
    std::vector<engine::Ref<UIPrizeItem>> cells, heap;

    void Fill(const std::vector<vazizo::user_info_update>& updates);
};
