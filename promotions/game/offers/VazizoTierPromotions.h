#pragma once
// Promotions of single tiers.
#include <string>

#include "engine/scene/Component.h"

class VazizoTierPromotions : public engine::Component {
public:
    static VazizoTierPromotions* Instance();

    bool ShouldShowExtraBadgeForPendingRequest() const;
    void OnMatchWon(int tierId);
    void OnInappPurchase(const std::string& productId);
};
