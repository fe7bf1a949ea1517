#pragma once
// What the active promotions sell in place of the shop's own products.
#include <string>
#include <vector>

#include "promotions/game/store/StoreChangesManager.h"

struct OfficialKitDescription;

class VazizoStoreChanges : public Brum_StoreChanges::StoreChangesManager {
public:
    static VazizoStoreChanges* Instance();  // or nullptr

    std::vector<std::string> GetPromoIdsWithStoreChangesForOfficialKits() const;
    bool PriceOfferIsActiveForKit(const OfficialKitDescription& kit) const;  // false if the player owns a piece of it

protected:
    std::optional<ReplacementsData> GetReplacementsData() override;
};
