#include "promotions/game/delegates/VazizoPromoSystemContainer.h"

#include "app/PlayerData.h"
#include "promotions/game/adapters/LibraryPromoSystem.h"
#include "promotions/game/bundles/VazizoPromoBundlesInstantiation_Pom.h"
#include "promotions/game/bundles/VazizoPromoBundlesInstantiation_Promotions.h"
#include "promotions/game/delegates/VazizoPromoActionDelegate.h"
#include "promotions/game/delegates/VazizoPromoDataAccessDelegate.h"
#include "promotions/game/delegates/VazizoPromoPersistenceDelegate.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/VazizoPromotions.h"

using namespace Brum_PromotionSystem;

std::shared_ptr<PromoSystem> VazizoPromoSystemContainer::CreateNewPromoSystemInstance() {
    return std::make_shared<LibraryPromoSystem>(promoSystemId, PlayerData::Instance()->userData.id, configurationString,
                                                actionDelegate, persistenceDelegate, dataAccess);
}

std::shared_ptr<PromoActionDelegate> VazizoPromoSystemContainer::CreateNewActionDelegateInstance() {
    return std::make_shared<VazizoPromoActionDelegate>(promoSystemId);
}

std::shared_ptr<PromoPersistenceDelegate> VazizoPromoSystemContainer::CreateNewPersistenceDelegateInstance() {
    return std::make_shared<VazizoPromoPersistenceDelegate>(promoSystemId);
}

std::shared_ptr<PromoDataAccess> VazizoPromoSystemContainer::CreateNewDataAccessInstance() {
    return std::make_shared<VazizoPromoDataAccessDelegate>();
}

std::shared_ptr<PromoBundlesInstantiation> VazizoPromoSystemContainer::CreateNewBundlesInstantiation() {
    if (!VazizoPom::IsPomPromo(promoSystemId))
        return std::make_shared<VazizoPromoBundlesInstantiation_Promotions>(promoSystemId);
    auto instantiation = std::make_shared<VazizoPromoBundlesInstantiation_Pom>(promoSystemId);
    VazizoPromotions::Instance()->SetPomBundlesInstantiation(instantiation);
    return instantiation;
}
