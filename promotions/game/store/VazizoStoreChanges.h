#pragma once
// What the active promotions sell in place of the shop's own products.
#include <string>
#include <vector>

#include "promotions/game/store/StoreChangesManager.h"

struct OfficialKitDescription;

class VazizoStoreChanges : public Brum_StoreChanges::StoreChangesManager {
public:
    static VazizoStoreChanges* Instance();  // or none

    std::vector<std::string> GetPromoIdsWithStoreChangesForOfficialKits() const;
    bool PriceOfferIsActiveForKit(const OfficialKitDescription& kit) const;  // not for who has a piece of it

protected:
    std::optional<ReplacementsData> GetReplacementsData() override;
};
