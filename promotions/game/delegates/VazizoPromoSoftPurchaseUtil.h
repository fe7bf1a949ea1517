#pragma once
// Purchases of offers with coins or cash, of which no store reports.
#include <string>
#include <vector>

#include "promotions/game/types.h"

class VazizoPromoSoftPurchaseUtil {
public:
    // Empty when no action has that index.
    static std::string FindProductId(const std::vector<Brum_PromotionSystem::PromoAction>& promoActions, int index);
    // After the button's action: what the player can't pay has failed now. Else the server's reply will tell.
    static void OnPurchaseFinished(const std::string& promoId, int index);
};
