// The welcome bonus and daily deals.
#include "config/ConfigurationManager.h"
#include "economy/deals/DailyDealConfigDataData.h"
#include "economy/goods/WelcomeBonusData.h"

void ConfigurationManager::ParseWelcomeBonus() {
    if (!HasSection("bonuses")) return;
    welcomeBonusData.clear();
    ForEachEntry("bonuses", [&](const Json& entry) {
        auto bonus = std::make_shared<WelcomeBonusData>();
        bonus->id = ExtractIntFromDictionary("id", entry, 0);
        bonus->prizeAmount = ExtractIntFromDictionary("prizeAmount", entry, 0);
        bonus->prizeType = ExtractStringFromDictionary("prizeType", entry, " ");
        bonus->cooldown = static_cast<float>(ExtractIntFromDictionary("cooldown", entry, 0));
        bonus->minLevel = ExtractIntFromDictionary("minLvl", entry, 0);
        bonus->maxLevel = ExtractIntFromDictionary("maxLevel", entry, 1);
        welcomeBonusData.Add(bonus->id, bonus);
    });
}

void ConfigurationManager::ParseDailyDealsData() {
    if (!HasSection("newShopDeal")) return;
    dailyDealsConfigData.clear();
    ForEachEntry("newShopDeal", [&](const Json& entry) {
        if (!IsNewEnough(entry, "min_version")) return;
        auto deal = std::make_shared<DailyDealConfigDataData>();
        deal->ID = ExtractStringFromDictionary("id", entry, "");
        deal->OldCost = extractIntArrayFromDictionary("old_cost", entry);
        deal->TitleId = ExtractStringFromDictionary("title_id", entry, " ");
        deal->TextId = ExtractStringFromDictionary("text_id", entry, " ");
        dailyDealsConfigData.Add(deal->ID, deal);
    });
}

// The bonuses are parsed when first needed, and then kept until the game ends.
std::optional<WelcomeBonusData> ConfigurationManager::GetWelcomeBonusDataById(int id) {
    if (welcomeBonusData.empty()) Try(&ConfigurationManager::ParseWelcomeBonus);
    auto bonus = welcomeBonusData.Get(id);
    return bonus ? std::optional(*bonus) : std::nullopt;
}

std::shared_ptr<DailyDealConfigDataData> ConfigurationManager::GetDailyDealDataById(Key id) {
    if (dailyDealsConfigData.empty()) Try(&ConfigurationManager::ParseDailyDealsData);
    return dailyDealsConfigData.Get(id);
}
