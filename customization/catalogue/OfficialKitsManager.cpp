#include "customization/catalogue/OfficialKitsManager.h"

#include "config/ConfigurationManager.h"

DESCRIBE(OfficialKitsManager) {}

void OfficialKitsManager::Setup(const std::vector<OfficialKitDescription>& allOfficialKitsList,
                                const std::vector<OfficialKitOrder>& officialKitsOrderList) {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    int version = configuration ? configuration->CurrentClientVersionId() : 0;
    for (const OfficialKitDescription& description : allOfficialKitsList) {
        if (version < description.minClientVersion) continue;
        if (description.maxClientVersion >= 0 && version >= description.maxClientVersion) continue;
        auto kit = std::make_shared<OfficialKitDescription>(description);
        if (!allOfficialKits_.contains(kit->id)) allOfficialKits_.Set(kit->id, kit);
        if (!allOfficialKitsByName_.contains(kit->name)) allOfficialKitsByName_.Set(kit->name, kit);
    }
    for (const OfficialKitOrder& order : officialKitsOrderList)
        if (!officialKitsOrderingByCountryCode_.contains(order.countryCode))
            officialKitsOrderingByCountryCode_.Set(order.countryCode, order);
}

std::shared_ptr<OfficialKitDescription> OfficialKitsManager::GetOfficialKitDescriptionByPurchaseId(
    std::string_view purchaseId) const {
    for (const auto& [id, kit] : allOfficialKits_)
        if (!purchaseId.empty() && kit->purchaseId == purchaseId) return kit;
    return nullptr;
}
