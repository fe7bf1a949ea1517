// The wheel.
#include "config/ConfigurationManager.h"
#include "economy/wheel/SpinPrize.h"

using namespace SpinAndWinData;

void ConfigurationManager::ParseSpinPrizes() {
    spinPrizes.clear();
    spinPrizesFree.clear();
    spinPrizeMaxCat = spinPrizeFreeMaxCat = -1;
    ForEachEntry("dailySpin", [&](const Json& entry) {
        SpinPrize prize;
        prize.type = TextOrNothing("type", entry);
        prize.amount = RequiredInt("amount", entry);
        prize.cat = RequiredInt("category", entry);
        bool isGold = ExtractYesOrNoFromDictionary("isGoldSpinPrize", entry, false);
        int& highest = isGold ? spinPrizeMaxCat : spinPrizeFreeMaxCat;
        highest = std::max(highest, prize.cat);
        (isGold ? spinPrizes : spinPrizesFree).push_back(prize);
    });
}

// Entries with a negative category have the limits for the first section instead.
void ConfigurationManager::ParseSpinPrizesProbability() {
    spinPrizeProbabilities.clear();
    spinPrizeProbabilitiesFree.clear();
    ForEachEntry("wheelItemsDistribution", [&](const Json& entry) {
        int category = RequiredInt("category", entry);
        bool isGold = ExtractYesOrNoFromDictionary("isGoldSpinPrize", entry, false);
        int option1 = RequiredInt("option1", entry), option2 = RequiredInt("option2", entry);
        if (category < 0) {
            (isGold ? wheelItemOnFirstSectionRandomMin : wheelItemOnFirstSectionFreeRandomMin) = option1;
            (isGold ? wheelItemOnFirstSectionRandomMax : wheelItemOnFirstSectionFreeRandomMax) = option2;
            return;
        }
        SpinPrizeProbability probability{option1, option2, RequiredInt("option1chance", entry)};
        (isGold ? spinPrizeProbabilities : spinPrizeProbabilitiesFree)
            .Add(category, std::make_shared<SpinPrizeProbability>(probability));
    });
}

bool ConfigurationManager::ShowGoldSpinPrice() const {
    return SwitchOr("showGoldSpinPrice", generalDictionary, false);
}

bool ConfigurationManager::SpinAndWinIsEnabled() const {
    return ParseABTest("spinAndWinIsEnabled", generalDictionary, true);
}
