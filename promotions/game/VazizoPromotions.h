#pragma once
// The game's own side of the promotions.
#include "engine/scene/Component.h"
#include "promotions/game/PromoExtraData.h"
#include "promotions/game/PromoPurchaseLimit.h"

class VazizoPromotions : public engine::Component {
public:
    static VazizoPromotions* Instance();

    PromoExtraData promoExtraData;
    PromoPurchaseLimit promoPurchaseLimit;

    void OnCreate() override;
};
