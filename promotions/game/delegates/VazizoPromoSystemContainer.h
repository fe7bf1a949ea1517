#pragma once
// A promotion system with the game's own delegates.
#include "promotions/game/PromoSystemContainer.h"

class VazizoPromoSystemContainer : public Brum_PromotionSystem::PromoSystemContainer {
public:
    using PromoSystemContainer::PromoSystemContainer;

protected:
    std::shared_ptr<Brum_PromotionSystem::PromoSystem> CreateNewPromoSystemInstance() override;
    std::shared_ptr<Brum_PromotionSystem::PromoActionDelegate> CreateNewActionDelegateInstance() override;
    std::shared_ptr<Brum_PromotionSystem::PromoPersistenceDelegate> CreateNewPersistenceDelegateInstance() override;
    std::shared_ptr<Brum_PromotionSystem::PromoDataAccess> CreateNewDataAccessInstance() override;
    std::shared_ptr<Brum_PromotionSystem::PromoBundlesInstantiation> CreateNewBundlesInstantiation() override;
};
