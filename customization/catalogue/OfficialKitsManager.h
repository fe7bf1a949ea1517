#pragma once
// The kits of clubs, and the order in which each country's shop shows them.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "config/ConfigTable.h"
#include "core/Manager.h"
#include "customization/catalogue/OfficialKitDescription.h"

class OfficialKitsManager : public Manager<OfficialKitsManager> {
public:
    // Adds the kits that are for this client, and the orders. What is known already stays as it is.
    void Setup(const std::vector<OfficialKitDescription>& allOfficialKitsList,
               const std::vector<OfficialKitOrder>& officialKitsOrderList);

    std::shared_ptr<OfficialKitDescription> GetOfficialKitDescription(int id) const { return allOfficialKits_.Get(id); }
    std::shared_ptr<OfficialKitDescription> GetOfficialKitDescriptionByPurchaseId(std::string_view purchaseId) const;

private:
    ConfigTable<int, OfficialKitDescription> allOfficialKits_;
    ConfigTable<std::string, OfficialKitDescription> allOfficialKitsByName_;
    engine::OrderedMap<std::string, OfficialKitOrder> officialKitsOrderingByCountryCode_;
};
