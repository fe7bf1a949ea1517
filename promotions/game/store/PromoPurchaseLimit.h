#pragma once
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "promotions/game/store/LimitDefinition.h"

// How often each button of a promotion may buy. Buttons count from 0, in the order of the promotion's popup actions.
class PromoPurchaseLimit {
public:
    using Table = engine::OrderedMap<std::string, engine::OrderedMap<int, LimitDefinition>>;  // by promotion and button

    void Setup(const Table& limits) { limitDefinitionsByPromoId_ = limits; }
    bool IsPromoPurchaseLimit(std::string_view promoId, int actionIndex) const { return Find(promoId, actionIndex); }
    int GetNumMaxPurchases(std::string_view promoId, int actionIndex) const {  // -1: no limit
        const LimitDefinition* limit = Find(promoId, actionIndex);
        return limit ? limit->NumMaxPurchases : -1;
    }

private:
    const LimitDefinition* Find(std::string_view promoId, int actionIndex) const {
        const auto* limits = limitDefinitionsByPromoId_.Find(promoId);
        return limits ? limits->Find(actionIndex) : nullptr;
    }
    Table limitDefinitionsByPromoId_;
};
