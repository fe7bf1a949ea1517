#include "promotions/game/delegates/VazizoPromoSoftPurchaseUtil.h"

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/goods/CostData.h"
#include "economy/goods/ProductData.h"
#include "promotions/game/VazizoPromotions.h"

std::string VazizoPromoSoftPurchaseUtil::FindProductId(
    const std::vector<Brum_PromotionSystem::PromoAction>& promoActions, int index) {
    for (const auto& action : promoActions)
        if (action.Index() == index) return action.Parameter();
    return {};
}

void VazizoPromoSoftPurchaseUtil::OnPurchaseFinished(const std::string& promoId, int index) {
    VazizoPromotions& promotions = *VazizoPromotions::Instance();
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    const std::string productId = FindProductId(promotions.GetPromoActions(promoId), index);
    const auto product = productId.empty() ? nullptr : configuration.GetProductInfo(productId);
    if (!product || product->purchaseType != "soft_purchase") return;
    const CostData price = configuration.GetProductCost(productId);
    if (!PlayerData::Instance()->CanAfford(price.currencyType(), price.cost))
        promotions.OnPurchaseFinished(productId, false);
}
