#pragma once
// Promotions that change what the shop sells.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class VazizoStoreChanges : public engine::Component {
public:
    static VazizoStoreChanges* Instance();

    std::vector<std::string> GetPromoIdsWithStoreChangesForOfficialKits() const;
    void RefreshReplacements();
};
