// The sections of the shop.
#include <limits>

#include "config/ConfigurationManager.h"
#include "economy/goods/ProductData.h"
#include "economy/shop/sections/ShopSectionData.h"

void ConfigurationManager::ParseShopSections() {
    if (!HasSection("shopSections")) return;
    std::vector<std::shared_ptr<ShopSectionData>> sections;
    ConfigTable<std::string, ShopSectionData> sectionsById;
    ForEachEntry("shopSections", [&](const Json& entry) {
        int latest = ExtractIntFromDictionary("maxClientVersion", entry, std::numeric_limits<int>::max());
        if (!IsNewEnough(entry) || CurrentClientVersionId() > latest) return;
        auto section = std::make_shared<ShopSectionData>();
        section->id = ExtractIntFromDictionary("id", entry, 0);
        section->sectionName = TextOrNothing("sectionName", entry);
        section->sectionDescription = TextOrNothing("sectionDescription", entry);
        section->sectionDescriptionIdAbTest = ParseABTest("sectionDescriptionAbTest", entry, "none");
        section->sectionID = RequiredText("sectionID", entry);
        section->sectionPrefabName = TextOrNothing("sectionPrefabName", entry);
        section->itemPrefabName = TextOrNothing("itemPrefabName", entry);
        section->spaceBelow = ExtractFloatFromDictionary("spaceBelow", entry, section->spaceBelow);
        section->forceSize = ExtractFloatFromDictionary("forceSize", entry, section->forceSize);
        section->extraData = extractStringArrayFromDictionary("extraData", entry);
        sectionsById.Add(section->sectionID, section);
        sections.push_back(section);
    });
    for (const auto& [id, product] : productsDictionary)
        if (auto section = sectionsById.Get(product->shopSection)) section->purchases.push_back(product);
    shopSectionsList = sections;
}

std::shared_ptr<ShopSectionData> ConfigurationManager::GetShopSection(int index) const {
    return index >= 0 && index < static_cast<int>(shopSectionsList.size()) ? shopSectionsList[index] : nullptr;
}

bool ConfigurationManager::IsNewShopEnabled() {
    return KeptSwitch(newShopEnabled, "newShopEnabled", generalDictionary);
}

bool ConfigurationManager::DailyDealsSectionOpenedByFreeCoinsBtnIsEnabled() {
    return KeptSwitch(freeCoinsBtnOpenDeal, "freeCoinsOpenDealSection", generalDictionary);
}
