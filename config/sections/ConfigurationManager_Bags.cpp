// Bags and timed bags.
#include "config/ConfigurationManager.h"
#include "economy/bags/BagData.h"
#include "economy/timedbags/TimedBagData.h"

using namespace engine;

void ConfigurationManager::ParseBagsList() {
    bagsDictionary.clear();
    ForEachEntry("bagsList", [&](const Json& entry) {
        auto bag = std::make_shared<BagData>();
        bag->id = RequiredInt("id", entry);
        bag->tag = TextOrNothing("tag", entry);
        bag->category = RequiredEnum<BagCategory>("itemsType", entry);
        bag->ItemNumber = ExtractIntFromDictionary("itemsNumber", entry, 0);
        bag->vipCards = ExtractIntFromDictionary("vipCards", entry, 0);
        bag->premiumCards = ExtractIntFromDictionary("premiumCards", entry, 0);
        bagsDictionary.Add(bag->id, bag);
    });

    timedBagsDictionary.clear();
    if (!HasSection("timedBagsList")) return;
    ForEachEntry("timedBagsList", [&](const Json& entry) {
        auto bag = std::make_shared<TimedBagData>();
        bag->id = RequiredInt("id", entry);
        bag->ItemNumber = ExtractIntFromDictionary("itemsNumber", entry, 0);
        bag->setCategory(RequiredEnum<BagCategory>("category", entry));
        bag->TimeMax = ParseABTest("time", entry, 0);
        bag->OpenPriceType = TextOrNothing("priceType", entry);
        bag->OpenPricePerTime = ExtractIntFromDictionary("pricePerTime", entry, 0);
        bag->TimePerPrice = ExtractIntFromDictionary("timePerPrice", entry, 0);
        bag->TierId = ExtractIntFromDictionary("tierId", entry, 0);
        bag->coinsPrizeDesc = TextOf(ExtractValue("coinsPrizeDesc", entry));
        bag->cardsPrizeDesc = TextOrNothing("cardsPrizeDesc", entry);
        bag->cashPrizeDesc = ToText(ExtractIntFromDictionary("cashPrizeDesc", entry, 0));
        bag->canGetPremium = TextOrNothing("canGetPremium", entry) == "YES";
        bag->canGetVip = TextOrNothing("canGetVip", entry) == "YES";
        timedBagsDictionary.Add(bag->id, bag);
    });
}

std::shared_ptr<BagData> ConfigurationManager::GetBagInfo(int productId) const {
    return bagsDictionary.Get(productId);
}

std::shared_ptr<BagData> ConfigurationManager::GetBagInfo(BagCategory bagCategory) const {
    std::shared_ptr<BagData> last;
    for (const auto& [id, bag] : bagsDictionary)
        if (bag->category == bagCategory) last = bag;
    return last;
}

std::shared_ptr<TimedBagData> ConfigurationManager::GetTimedBagInfo(int bagId) const {
    return timedBagsDictionary.Get(bagId);
}

int ConfigurationManager::GetTimedBagItemsNumber(BagCategory bagCategory) const {
    const TimedBagData* last = nullptr;
    for (const auto& [id, bag] : timedBagsDictionary)
        if (bag->Category == bagCategory) last = bag.get();
    if (!last) ReportMissing(Str("timed bag of the category ", NameOf(bagCategory)));
    return last ? last->ItemNumber : 0;
}

// These two keep their first valid value until the game ends, even if a newer configuration arrives.
bool ConfigurationManager::AnotherBagButtonIsEnabled() {
    if (!anotherBagButtonIsEnabled) {
        std::string text = Lower(Trim(TextOrNothing("openAnotherBagButtonIsEnabled", generalDictionary)));
        if (text == "true" || text == "false") anotherBagButtonIsEnabled = text == "true";
    }
    return anotherBagButtonIsEnabled.value_or(false);
}

OpeningPriorityCriteria ConfigurationManager::GetAllBagsPriorityOrder() {
    if (!allBagsPriorityOrder)
        allBagsPriorityOrder = ExtractEnumFromDictionary("allBagsPriorityOrderCriteria", generalDictionary,
                                                         OpeningPriorityCriteria::BottomUp);
    return *allBagsPriorityOrder;
}

bool ConfigurationManager::TimedBagsInCareer() const {
    return ParseABTest("timedBagsInCareer", generalDictionary, false);
}

int ConfigurationManager::TimedBagsFrequencyPerVictory() const {
    return ParseABTest("timedBagsFrequencyPerVictory", generalDictionary, 2);
}

std::string ConfigurationManager::GetLevelUpBagPrize(int playerLevel) const {
    const Json* level = progressDictionary.Find(playerLevel);
    if (!level) ReportMissing(Str("level ", playerLevel));
    return level ? TextOrNothing("bagAward", *level) : "none";
}
