#include "promotions/game/store/VazizoStoreChanges.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "customization/catalogue/OfficialKitDescription.h"
#include "customization/catalogue/OfficialKitsManager.h"
#include "engine/scene/Type.h"
#include "promotions/game/VazizoPromotions.h"

DESCRIBE(VazizoStoreChanges) {}

VazizoStoreChanges* VazizoStoreChanges::Instance() {
    return dynamic_cast<VazizoStoreChanges*>(StoreChangesManager::Instance());
}

auto VazizoStoreChanges::GetReplacementsData() -> std::optional<ReplacementsData> {
    ReplacementsData data;
    const VazizoPromotions* promotions = VazizoPromotions::Instance();
    if (!promotions) return data;
    for (const auto& [promoId, replacements] : promotions->GetActiveStoreReplacementsByPromoId()) {
        for (const auto& [replaced, replacing] : replacements) {
            data.Products().Set(replaced, replacing);
            data.Causes().Set(replaced, promoId);
        }
    }
    return data;
}

std::vector<std::string> VazizoStoreChanges::GetPromoIdsWithStoreChangesForOfficialKits() const {
    std::vector<std::string> promoIds;
    const OfficialKitsManager* kits = OfficialKitsManager::Get();
    if (!kits || !OfficialKitsManager::IsShopEnabled()) return promoIds;
    for (int id : kits->GetOfficialKitsIds()) {
        const std::string purchaseId = kits->GetOfficialKitDescription(id)->purchaseId;
        if (!ExistsReplacementForProduct(purchaseId)) continue;
        const std::string cause = GetReplacementCause(purchaseId);
        if (std::ranges::count(promoIds, cause) == 0 && VazizoPromotions::Instance()->HasBeenDefinedPromoWithId(cause))
            promoIds.push_back(cause);
    }
    return promoIds;
}

bool VazizoStoreChanges::PriceOfferIsActiveForKit(const OfficialKitDescription& kit) const {
    const PlayerData* player = PlayerData::Instance();
    return player && OfficialKitsManager::IsShopEnabled() && ExistsReplacementForProduct(kit.purchaseId) &&
           std::ranges::none_of(kit.itemIds, [&](int id) { return player->OwnProduct(id); });
}
