#pragma once
// Promotions that change what the shop sells.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

struct OfficialKitDescription;

class VazizoStoreChanges : public engine::Component {
public:
    static VazizoStoreChanges* Instance();

    std::vector<std::string> GetPromoIdsWithStoreChangesForOfficialKits() const;
    void RefreshReplacements();
    bool PriceOfferIsActiveForKit(const OfficialKitDescription& kit) const;
    std::string GetReplacementCause(const std::string& purchaseId) const;  // the promotion behind its offer
    void AddListener(engine::Component* listener);  // it is sent "SetupDiscountGfx" when the offers change
    void RemoveListener(engine::Component* listener);
};
