// What characters can wear, and how bots are dressed.
#include "config/ConfigurationManager.h"
#include "customization/catalogue/CharacterCustomizationJsonData.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationBotConfiguration.h"
#include "customization/catalogue/CustomizationItemTypeJsonData.h"

using namespace engine;

void ConfigurationManager::ParseCustomizationList() {
    CustomizationTemplates templates;
    if (HasSection("customizationItemTemplates")) ParseCustomizationTemplates("customizationItemTemplates", templates);

    customItemDict.clear();
    ParseCustomizationItemsFromList(
        HasSection("customizationListGender") ? "customizationListGender" : "customizationList", customItemDict,
        templates);
    if (HasSection("customizationBadgesList"))
        ParseCustomizationItemsFromList("customizationBadgesList", customItemDict, templates);

    customItemTypeDict.clear();
    ForEachEntryIfAny("customizationItemType", [&](const Json& entry) {
        auto type = std::make_shared<CustomizationItemTypeJsonData>();
        type->id = RequiredInt("id", entry);
        type->typeTag = TextOrNothing("typeTag", entry);
        type->comboCriteria = RequiredEnum<CustomizationItemTypeComboCriteria>("comboCriteria", entry);
        type->neededItemsIds = extractIntArrayFromDictionary("neededItemsIds", entry);
        type->excludedItemsIds = extractIntArrayFromDictionary("excludedItemsIds", entry);
        type->excludedTypesIds = extractIntArrayFromDictionary("excludedTypesIds", entry);
        type->unequipFallback = ExtractIntFromDictionary("fallBack", entry, type->unequipFallback);
        type->botEquipChance = TextOf(ExtractValue("botEquipChance", entry));
        type->chanceTempChanges = TextOrNothing("chanceTempChanges", entry);
        type->botFullRandomChance = ExtractFloatFromDictionary("botFullRandomChance", entry, type->botFullRandomChance);
        customItemTypeDict.Add(type->id, type);
    });

    cusomItemGroupDict.clear();
    ForEachEntryIfAny("customizationItemGroup", [&](const Json& entry) {
        auto group = std::make_shared<CustomizationItemGroupJsonData>();
        group->id = RequiredInt("id", entry);
        group->groupTag = TextOrNothing("groupTag", entry);
        group->categoryTag = TextOrNothing("categoryTag", entry);
        int defaultItem;
        if (Parse(ExtractAsString("defaultItemId", entry), defaultItem)) group->defaultItemId = defaultItem;
        cusomItemGroupDict.Add(group->id, group);
    });

    botConfigurationData.clear();
    auto add = [&](const Json& entry, CustomizationBotConfiguration& rule) {
        ReadBotConfigurationData(entry, rule);
        botConfigurationData.Add(rule.id, std::make_shared<CustomizationBotConfiguration>(rule));
    };
    ForEachEntryIfAny("customizationBotConfig", [&](const Json& entry) {
        int latest = ExtractIntFromDictionary("maxClientVersion", entry, 0);
        if (!IsNewEnough(entry) || (latest > 0 && latest < CurrentClientVersionId())) return;
        CustomizationBotConfiguration rule;
        rule.fromLevel = ExtractIntFromDictionary("fromLevel", entry, 0);
        rule.toLevel = ExtractIntFromDictionary("toLevel", entry, 0);
        rule.usePlayerActiveSlots = ExtractBoolFromDictionary("usePlayerActiveSlots", entry, false);
        rule.ReadActiveSlotsPercentages(ExtractNullableString("activeSlotsPercentages", entry));
        add(entry, rule);
    });
    // How new players are dressed.
    ForEachEntryIfAny("customizationPlayerConfig", [&](const Json& entry) {
        CustomizationBotConfiguration rule;
        rule.toLevel = 1;
        add(entry, rule);
    });
}

void ConfigurationManager::ParseCustomizationTemplates(Key section, CustomizationTemplates& templates) const {
    ForEachEntry(section, [&](const Json& entry) {
        CharacterCustomizationJsonData item;
        ReadCustomizationItem(entry, false, item);
        std::string name = TextOrNothing("templateName", entry);
        if (!templates.contains(name)) templates.Set(name, item);
    });
}

void ConfigurationManager::ParseCustomizationItemsFromList(Key section, CustomizationItems& items,
                                                           const CustomizationTemplates& templates) {
    ForEachEntry(section, [&](const Json& entry) {
        const auto* itemTemplate = templates.Find(ExtractNullableString("templateName", entry));
        auto item = std::make_shared<CharacterCustomizationJsonData>();
        item->id = RequiredInt("id", entry);
        item->tag = TextOrNothing("tag", entry);
        if (itemTemplate) item->CopyFromTemplate(*itemTemplate);
        ReadCustomizationItem(entry, itemTemplate, *item);
        if (items.contains(item->id)) return;
        items.Add(item->id, item);
        AddPackage(customizationAssetBundlePackNames, item->package);
    });
}

// Fields that the entry lacks keep their value. If the item has a template, the template says which characters can wear
// it.
void ConfigurationManager::ReadCustomizationItem(const Json& entry, bool hasTemplate,
                                                 CharacterCustomizationJsonData& item) const {
    auto readInt = [&](Key key, int& field) {
        int number = ExtractIntFromDictionary(key, entry, -1);
        if (number >= 0) field = number;
    };
    auto readText = [&](Key key, std::string& field) {
        std::string text = ExtractNullableString(key, entry);
        if (!text.empty()) field = text;
    };
    // Without a template, only the exact text "YES" is true.
    auto readYes = [&](Key key, bool& field) {
        field = hasTemplate ? ExtractYesOrNoFromDictionary(key, entry, field) : TextOrNothing(key, entry) == "YES";
    };
    readInt("type", item.typeId);
    readInt("group", item.groupId);
    if (!hasTemplate || !ExtractNullableString("rarity", entry).empty())
        item.rarity = RequiredEnum<CustomizationItemRarity>("rarity", entry);
    readText("defaultItemCfg", item.defaultItemIdConfiguration);
    if (!hasTemplate) item.availableForCharacters = ReadCharacterMask(entry);
    item.characterMask = static_cast<int>(item.availableForCharacters);
    item.alwaysOnTop = ExtractYesOrNoFromDictionary("alwaysOnTop", entry, item.alwaysOnTop);
    if (ExtractValue("sortingOrderUI", entry).Text() != "none")
        item.sortingOrderInUi = RequiredInt("sortingOrderUI", entry);
    float chance = ExtractFloatFromDictionary("botEquipChanceMultiplier", entry, -1);
    if (chance >= 0) item.botEquipChanceMultiplier = chance;
    readText("OKTag", item.officialKitTag);
    bool& unavailable = item.unavailableIfOfficialKitEquipped;
    unavailable = hasTemplate ? ExtractNullableBoolFromDictionary("unavailableWithOK", entry).value_or(unavailable)
                              : ExtractBoolFromDictionary("unavailableWithOK", entry, false);
    readText("associationTags", item.associationTagsString);
    readInt("minClientVersion", item.minClientVersion);
    readInt("maxClientVersion", item.maxClientVersion);
    readText("bundlePackage", item.package);
    readYes("foundInBags", item.foundInBags);
    readYes("default", item.ownedByDefault);
}

// "all", or names joined by ",".
CharacterFilterFlag ConfigurationManager::ReadCharacterMask(const Json& entry) const {
    CharacterFilterFlag mask = CharacterFilterFlag::None;
    if (!HasKey("characterMask", entry)) return mask;
    std::string names = RequiredText("characterMask", entry);
    if (Lower(names) == "all") return CharacterFilterFlag::All;
    for (const std::string& name : Split(names, ',')) {
        CharacterFilterFlag flag;
        if (!ParseEnum(name, flag)) throw ConfigError(Str("there is no '", name, "'"), "characterMask");
        mask = mask | flag;
    }
    return mask;
}

// "12,13/14" are two sets of items. Invalid numbers are skipped.
static std::vector<std::vector<int>> ItemSets(const std::string& text) {
    std::vector<std::vector<int>> sets;
    for (const std::string& set : Split(text, '/')) {
        sets.emplace_back();
        for (const std::string& part : Split(set, ',')) {
            int item;
            if (Parse(part, item)) sets.back().push_back(item);
        }
    }
    return sets;
}

void ConfigurationManager::ReadBotConfigurationData(const Json& entry, CustomizationBotConfiguration& rule) const {
    auto percentage = [&](Key key, float otherwise) {
        return static_cast<float>(ExtractIntFromDictionary(key, entry, static_cast<int>(otherwise)));
    };
    rule.id = RequiredInt("id", entry);
    rule.characterMask = ReadCharacterMask(entry);
    rule.premiumPercentage = percentage("premiumPercentage", 0);
    rule.vipPercentage = percentage("vipPercentage", 0);
    rule.premiumBallPercentage = percentage("premiumBallPercentage", rule.premiumPercentage);
    rule.vipBallPercentage = percentage("vipBallPercentage", rule.vipPercentage);
    rule.useOnlyDefaults = ExtractIntFromDictionary("useOnlyDefaults", entry, 0) > 0;
    rule.officialKitChance = ExtractFloatFromDictionary("officialKitChance", entry, 0);
    if (rule.officialKitChance > 0)
        for (const std::string& kit : Split(ExtractNullableString("possibleOfficialKits", entry), ','))
            if (!kit.empty()) rule.possibleOfficialKitsHashes.push_back(CustomizationHash(kit));
    rule.randomNumberChance = ExtractFloatFromDictionary("randomNuberChance", entry, 0);
    rule.overrideFullRandomChance = ExtractFloatFromDictionary("overrideFullRandomChance", entry, -1);
    rule.forcedItemsConfigurations = ItemSets(ExtractAsString("forcedItems", entry));
    rule.excludedItemsConfigurations = ItemSets(ExtractAsString("excludedItems", entry));
    rule.excludedTypeTags = extractStringArrayFromString(TextOrNothing("excludedTypeTags", entry));
}

void ConfigurationManager::InitializeCharacterCustomizationManager() {
    if (auto* manager = CharacterCustomizationManager::Get())
        manager->Initialize(customItemDict, customItemTypeDict, cusomItemGroupDict, botConfigurationData);
}
