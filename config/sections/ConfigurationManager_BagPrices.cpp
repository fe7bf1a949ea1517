// Bag prices that rise with purchases.
#include "analytics/VazizoABTests.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"

// True if the prices depend on the player's group. Only one A/B test is supported.
static bool ArePricesByGroup(const engine::Json& prices) {
    if (!prices.IsObject()) return false;
    if (!prices["name"].IsText()) throw ConfigError("prices by group need the name of their test", "name");
    return prices["name"].Text().ends_with("incremental_price-bag_common");
}

void ConfigurationManager::ParseIncrementalPrices() {
    incrementalPriceDatas.clear();
    if (!HasSection("incrementalPrices")) return;
    ForEachEntry("incrementalPrices", [&](const Json& entry) {
        int productId = RequiredInt("productId", entry);
        const Json& prices = ExtractValue("price", entry);
        if (!ArePricesByGroup(prices)) return;
        const Json& previousPrices = ExtractValue("previousPrice", entry);
        bool hasPreviousPrices = ArePricesByGroup(previousPrices);

        IncrementalPriceData data;
        data.bracket = RequiredInt("bracket", entry);
        if (TextOrNothing("currency", entry) == "cash") data.currency = CurrencyType::HardCurrency;
        for (const auto& [group, price] : prices.Object()) {
            if (group == "name") continue;
            bool hasPreviousPrice = hasPreviousPrices && HasKey(group, previousPrices);
            data.price = WholeNumber(price, group);
            data.previousPrice = hasPreviousPrice ? WholeNumber(previousPrices[group], group) : 0;
            data.freePercentage = hasPreviousPrice ? IntOrZero("freePercentage", entry) : 0;
            incrementalPriceDatas[productId][group].push_back(data);
        }
    });
}

// Each bag has a second product id, which is higher by 3; purchases of both are added up.
uint32_t ConfigurationManager::GetIncrementalPriceBracketValue(int productId) const {
    PlayerData* player = PlayerData::Instance();
    if (!player) return 0;
    if (productId < 3000 || productId > 3005) return player->GetPurchaseHistory(productId);
    int bag = 3000 + productId % 3;
    return player->GetPurchaseHistory(bag) + player->GetPurchaseHistory(bag + 3);
}

// Below the first bracket, its price applies too.
bool ConfigurationManager::GetIncrementalPriceData(int productId, uint32_t bracketValue,
                                                   IncrementalPriceData& incrementalPriceData) const {
    const VazizoABTests& tests = VazizoABTests::Instance();
    const auto* groups = incrementalPriceDatas.Find(productId);
    if (!groups || !tests.UseBagIncrementalPrices(productId)) return false;
    const auto* brackets = groups->Find(tests.GetGroupBagIncrementalPrices(productId));
    if (!brackets) return false;
    size_t i = 0;
    while (i + 1 < brackets->size() && bracketValue >= (*brackets)[i + 1].bracket) ++i;
    incrementalPriceData = (*brackets)[i];
    return true;
}
