// Prices as a player reads them, and the start of a purchase.
#include <cmath>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "economy/goods/CostData.h"
#include "economy/goods/ProductData.h"
#include "economy/goods/RezideDoVeda.h"
#include "ui/UIRoot.h"

static std::shared_ptr<ProductData> SoldForGameMoney(const std::string& purchaseId) {
    auto product = ConfigurationManager::Instance()->GetProductInfo(purchaseId);
    return product && product->purchaseType == "soft_purchase" ? product : nullptr;
}

void RezideDoVeda::SetStorePrice(Id id, double price, const std::string& unit) {
    storePrices_.Set(id, {price, unit});
    pricesChanged_.Invoke();
}

bool RezideDoVeda::CanSell(Id id) const {
    return storePrices_.contains(id) || SoldForGameMoney(id);
}

std::string RezideDoVeda::GetPriceText(Id id) const {
    return GetPreviousPriceText(id, 0);
}

std::string RezideDoVeda::GetPreviousPriceText(Id id, int discountPercentage) const {
    if (discountPercentage < 0 || discountPercentage >= 100) return {};
    const double factor = 100.0 / (100 - discountPercentage);
    if (const auto product = SoldForGameMoney(id)) {
        const bool isListed = discountPercentage > 0 && product->previousPrice > 0;
        return Vosk::Core::StringUtils::FormatGroupSeparator(
            isListed ? product->previousPrice : static_cast<int>(std::lrint(product->price * factor)));
    }
    const StorePrice* price = storePrices_.Find(id);
    return price ? engine::Str(std::rint(price->amount * factor * 100) / 100, " ", price->unit) : "";
}

bool RezideDoVeda::Purchase(Id id) {
    if (SoldForGameMoney(id)) {
        const CostData price = ConfigurationManager::Instance()->GetProductCost(id);
        const bool canPay = PlayerData::Instance()->CanAfford(price.currencyType(), price.cost);
        GameManager::Instance()->BuyProductByPurchaseId(id, 0, 0);
        return canPay;
    }
    if (CanSell(id))
        OnStorePurchaseRequested.Invoke(id);
    else
        UIRoot::Instance()->ShowFeedbackNegativeMessage("feedback_invalid_purchase");
    return CanSell(id);
}
