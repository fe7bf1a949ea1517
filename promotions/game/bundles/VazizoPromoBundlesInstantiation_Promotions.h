#pragma once
// Builds what an active offer shows from the children of its package's object "data":
//     JuskBadgeBig      its badge in the shop's carousel
//     JuskPromoPanel    its window, with a child "content"
//     PromoGfx          the art in both; PromoGfxCustom: other art for the window
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "promotions/game/bundles/JuskPromoBundle.h"
#include "promotions/game/bundles/PromoBundlesInstantiation.h"

class JuskPromoPanelInterface;
class UIPromoGfx;

class VazizoPromoBundlesInstantiation_Promotions : public Brum_PromotionSystem::PromoBundlesInstantiation {
public:
    using Id = const std::string&;

    explicit VazizoPromoBundlesInstantiation_Promotions(std::string promoSystemId)
        : promoSystemId_(std::move(promoSystemId)) {}

    void Reset() override;
    void OnPromoActivated(Id promoSystemId, Id promoId, Id bundleId, engine::SceneObject* data) override;
    void OnPromoDeactivated(Id promoSystemId, Id promoId) override;

    std::vector<std::string> GetInstantiatedPromoIdsForBundle(Id bundleId) const;
    static engine::SceneObject* GetDataPrefab(Id bundleId, const JuskPromoBundle* bundleData) {
        return bundleData && !bundleId.empty() ? bundleData->DataObject() : nullptr;
    }

private:
    void BuildPanel(Id promoId, engine::SceneObject& data) const;
    void WireGraphic(JuskPromoPanelInterface& panel, UIPromoGfx& graphic) const;
    void WireOwnButtons(JuskPromoPanelInterface& panel, Id promoId) const;

    std::string promoSystemId_;
    engine::OrderedMap<std::string, std::string> instantiatedBundleIdByPromoId_;
};
