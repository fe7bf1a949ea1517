#include "promotions/game/VazizoPromoEventIds.h"

#include "engine/base/Text.h"
#include "promotions/game/VazizoPromotions.h"

void RaisePromotionEvent(std::string_view name, std::string_view value) {
    if (VazizoPromotions* promotions = VazizoPromotions::Instance())
        promotions->TriggerPromotionEvent(engine::Replace(std::string(name), "$", value));
}
