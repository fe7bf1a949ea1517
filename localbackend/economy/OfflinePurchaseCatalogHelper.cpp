#include "localbackend/economy/OfflinePurchaseCatalogHelper.h"

#include "config/ConfigurationManager.h"
#include "economy/goods/ProductData.h"
#include "localbackend/economy/OfflineBagRewardHelper.h"

static std::vector<OfflineInventoryEntry> ExtrasOfPack(const ConfigurationManager& configuration,
                                                       const std::string& id) {
    std::vector<OfflineInventoryEntry> extras;
    for (int number = 1; number <= configuration.GetPromoBundleNumber(id); ++number) {
        std::string product = configuration.GetExtraProductsData(id, engine::Str("bundleProductID", number));
        std::string amount = configuration.GetExtraProductsData(id, engine::Str("bundleProductAmount", number));
        OfflineInventoryEntry extra;
        if (product == "coins") extra.productId = OfflineBagRewardHelper::SoftCurrencyProductId;
        if (product == "cash") extra.productId = OfflineBagRewardHelper::HardCurrencyProductId;
        bool isProduct = extra.productId != 0 || engine::Parse(product, extra.productId);
        if (isProduct && engine::Parse(amount, extra.quantity) && extra.quantity > 0) extras.push_back(extra);
    }
    return extras;
}

std::optional<OfflinePurchase> OfflinePurchaseCatalogHelper::TryGetPurchaseById(const std::string& purchaseId) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    auto product = configuration ? configuration->GetProductInfo(purchaseId) : nullptr;
    if (!product || product->productId <= 0) return std::nullopt;
    return OfflinePurchase{.product = {product->productId, std::max(product->amount, 1)},
                           .price = product->price,
                           .currency = product->currency.empty() ? "soft_currency" : product->currency,
                           .extras = ExtrasOfPack(*configuration, purchaseId)};
}
