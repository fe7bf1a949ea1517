// Products, upgrades, placeholders and packs.
#include "config/ConfigurationManager.h"
#include "economy/goods/CostData.h"
#include "economy/goods/FakeProductData.h"
#include "economy/goods/ProductData.h"

using namespace engine;

void ConfigurationManager::ParseOtherProductsList() {
    otherProductsDictionary.clear();
    otherProductsDictionaryByProductId.clear();
    ForEachEntry("purchasesOtherList", [&](const Json& entry) {
        auto product = std::make_shared<OtherProductData>();
        product->id = RequiredInt("id", entry);
        product->type = TextOrNothing("type", entry);
        product->productId = RequiredInt("productId", entry);
        product->priceList = ParseIntArray(RequiredText("priceList", entry));
        product->currencyList = ParseStringArray(RequiredText("currencyList", entry));
        otherProductsDictionary.Add(product->id, product);
        if (!otherProductsDictionaryByProductId.contains(product->productId))
            otherProductsDictionaryByProductId.Add(product->productId, product);
    });
}

void ConfigurationManager::ParseProductsList() {
    productsDictionary.clear();
    ForEachEntry("purchasesList", [&](const Json& entry) {
        auto product = std::make_shared<ProductData>();
        product->amount = RequiredInt("amount", entry);
        product->currency = TextOrNothing("currency", entry);
        product->id = RequiredText("id", entry);
        product->price = RequiredInt("price", entry);
        product->productId = RequiredInt("productId", entry);
        product->productType = TextOrNothing("productType", entry);
        product->purchaseType = TextOrNothing("purchaseType", entry);
        product->promotionType = TextOrNothing("promotionType", entry);
        product->shopSection = TextOrNothing("shopSection", entry);
        product->previousAmount = IntOrZero("previousAmount", entry);
        product->previousPrice = IntOrZero("previousPrice", entry);
        product->freePercentage = IntOrZero("freePercentage", entry);
        productsDictionary.Add(product->id, product);
    });
}

void ConfigurationManager::ParseProductsPlaceholder() {
    productsPlaceholderDictionary.clear();
    ForEachEntry("productsPlaceholders", [&](const Json& entry) {
        auto placeholder = std::make_shared<FakeProductData>();
        auto read = [&]<class E>(Key param, E& field) {
            if (!ExtractStringFromDictionary(param, entry, "").empty()) field = RequiredEnum<E>(param, entry);
        };
        placeholder->id = ExtractIntFromDictionary("id", entry, 0);
        read("type", placeholder->type);
        read("filter", placeholder->filter);
        productsPlaceholderDictionary.Add(placeholder->id, placeholder);
    });
}

void ConfigurationManager::ParseExtraProductslList() {
    extraProductsList.clear();
    extraProductsDictionary.clear();
    ForEachEntry("purchasesExtraProducts", [&](const Json& entry) {
        std::string id = RequiredText("id", entry);
        AddOnce(extraProductsDictionary, id, entry);
        extraProductsList.push_back(id);
    });
}

// ---- Products

static std::shared_ptr<ProductData> WithBracketPrice(const ConfigurationManager& configuration,
                                                     std::shared_ptr<ProductData> product) {
    IncrementalPriceData bracket;
    if (!product || !configuration.GetIncrementalPriceData(
                        product->productId, configuration.GetIncrementalPriceBracketValue(product->productId), bracket))
        return product;
    std::shared_ptr<ProductData> priced;
    product->Clone(priced);
    priced->price = static_cast<int>(bracket.price);
    priced->previousPrice = static_cast<int>(bracket.previousPrice);
    priced->freePercentage = static_cast<int>(bracket.freePercentage);
    return priced;
}

std::shared_ptr<ProductData> ConfigurationManager::GetProductInfo(const std::string& id) const {
    return WithBracketPrice(*this, productsDictionary.Get(id));
}

// The last product with this id. Variants for A/B tests, "...abtest", are used only if there is no other.
std::shared_ptr<ProductData> ConfigurationManager::GetProductInfo(int productId) const {
    std::shared_ptr<ProductData> chosen;
    for (const auto& [id, product] : productsDictionary)
        if (product->productId == productId && (!chosen || !id.ends_with("abtest"))) chosen = product;
    return WithBracketPrice(*this, chosen);
}

CostData ConfigurationManager::GetProductCost(Key productId) const {
    if (auto product = productsDictionary.Get(productId)) return {product->price, product->currency};
    ReportMissing(Str("product '", productId, "'"));
    return {};
}

std::string ConfigurationManager::GetPromoType(Key promopurchaseId) const {
    auto product = productsDictionary.Get(promopurchaseId);
    return product ? product->promotionType : "";
}

std::shared_ptr<OtherProductData> ConfigurationManager::GetOtherProductInfo(int id) const {
    auto product = otherProductsDictionary.Get(id);
    if (!product) ReportMissing(Str("upgrade ", id));
    return product;
}

std::shared_ptr<OtherProductData> ConfigurationManager::GetOtherProductInfoByProductId(int id) const {
    return otherProductsDictionaryByProductId.Get(id);
}

std::shared_ptr<FakeProductData> ConfigurationManager::GetProductPlaceholderInfo(int productId) const {
    return productsPlaceholderDictionary.Get(productId);
}

int ConfigurationManager::GetUpgradeCashReward() const {
    return NeededInt("upgradeCashReward", 0);
}

// ---- Packs

bool ConfigurationManager::IsPackPurchase(Key purchaseId) const {
    return extraProductsDictionary.contains(purchaseId);
}

Json ConfigurationManager::GetExtraProductsData(Key id) const {
    if (const Json* pack = extraProductsDictionary.Find(id)) return *pack;
    ReportMissing(Str("pack '", id, "'"));
    return {};
}

// Numbers are returned in plain digits, whatever their form in the configuration.
std::string ConfigurationManager::GetExtraProductsData(Key id, Key dataId) const {
    Json pack = GetExtraProductsData(id);
    const Json& value = ExtractValue(dataId, pack);
    int number;
    return ConvertToInt(value, number) ? ToText(number) : value.Text();
}

int ConfigurationManager::GetPromoBundleNumber(Key id) const {
    int count = 0;
    if (const Json* pack = extraProductsDictionary.Find(id)) Parse(ExtractAsString("numberOfProducts", *pack), count);
    return count;
}
