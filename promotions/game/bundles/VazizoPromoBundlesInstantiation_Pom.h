#pragma once
// Keeps the object "data" of each active progressive offer, for its screens.
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/scene/SceneObject.h"
#include "promotions/game/bundles/JuskPromoBundle.h"
#include "promotions/game/bundles/PromoBundlesInstantiation.h"

class VazizoPromoBundlesInstantiation_Pom : public Brum_PromotionSystem::PromoBundlesInstantiation {
public:
    using Id = const std::string&;

    explicit VazizoPromoBundlesInstantiation_Pom(std::string promoSystemId)
        : promoSystemId_(std::move(promoSystemId)) {}

    void Reset() override { prefabsByPromoId_.clear(); }
    void OnPromoActivated(Id promoSystemId, Id promoId, Id /*bundleId*/, engine::SceneObject* data) override {
        if (promoSystemId == promoSystemId_ && data) prefabsByPromoId_.Set(promoId, data);
    }
    void OnPromoDeactivated(Id promoSystemId, Id promoId) override {
        if (promoSystemId == promoSystemId_) prefabsByPromoId_.erase(promoId);
    }

    engine::SceneObject* GetPrefab(Id promoId) const {
        const auto* data = prefabsByPromoId_.Find(promoId);
        return data ? data->Get() : nullptr;
    }
    static engine::SceneObject* GetDataPrefab(Id bundleId, const JuskPromoBundle* bundleData) {
        return bundleData && !bundleId.empty() ? bundleData->DataObject() : nullptr;
    }

private:
    std::string promoSystemId_;
    engine::OrderedMap<std::string, engine::Ref<engine::SceneObject>> prefabsByPromoId_;
};
