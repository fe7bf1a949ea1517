#pragma once
// Promotions of single tiers.
#include "engine/scene/Component.h"

class VazizoTierPromotions : public engine::Component {
public:
    static VazizoTierPromotions* Instance();

    bool ShouldShowExtraBadgeForPendingRequest() const;
};
