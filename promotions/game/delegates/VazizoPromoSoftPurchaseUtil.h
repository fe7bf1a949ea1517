#pragma once
// For purchases of offers with coins or cash: no store reports their result.
#include <string>
#include <vector>

#include "promotions/game/types.h"

class VazizoPromoSoftPurchaseUtil {
public:
    // Empty when no action has that index.
    static std::string FindProductId(const std::vector<Brum_PromotionSystem::PromoAction>& promoActions, int index);
    // Call it after the button's action. Reports a failure if the player can't pay; else the server's reply is awaited.
    static void OnPurchaseFinished(const std::string& promoId, int index);
};
