#pragma once
// The game's own side of the promotions.
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "promotions/game/store/PromoExtraData.h"
#include "promotions/game/store/PromoPurchaseLimit.h"

class UIPromoBadgeController;

class VazizoPromotions : public engine::Component {
public:
    static VazizoPromotions* Instance();

    PromoExtraData promoExtraData;
    PromoPurchaseLimit promoPurchaseLimit;

    void RequestPromoSystemRestart();
    void TriggerPromotionEvent(const std::string& eventName);
    void UnloadAllPromoPanel();
    void RegisterPromoBadgeController(UIPromoBadgeController* controller);  // then it is kept up to date
    std::vector<std::string> GetActiveCommonPromos() const;

    void OnCreate() override;
};
