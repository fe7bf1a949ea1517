// What bots wear, and what may be written on a shirt.
#include "customization/catalogue/BotOutfit.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationBotConfiguration.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/equipment/SlotToCharactersAssociator.h"
#include "engine/base/Random.h"
#include "engine/text/TextLayout.h"

using engine::Random;

static constexpr const char* kUsualSlots = "1,2,3";
static constexpr float kChanceOfAnExtra = 0.33f;  // without a rule: the chance of types that can be left off
// The index is the writing's id. Only the name (0) excludes any.
static constexpr std::u32string_view kWritingExcludedCharacters[] = {U"_+,!@#°$£%^&*();\\/|<>\"§?[]{}=~€¥0123456789"};

const CustomizationBotConfiguration* CharacterCustomizationManager::FindBotConfiguration(CharacterFilterFlag characters,
                                                                                         int botLevel) const {
    std::vector<const CustomizationBotConfiguration*> usable;
    for (const auto& [id, rule] : botConfigurationData_)
        if (rule->CanBeUsed(characters, botLevel)) usable.push_back(rule.get());
    return usable.empty() ? nullptr : usable[Random::Shared().Range(0, static_cast<int>(usable.size()))];
}

// --- Slots

static std::string DrawActiveSlots(const CustomizationBotConfiguration& rule) {
    const auto* holder = PlayerCustomizationDataHolder::Get();
    if (rule.usePlayerActiveSlots && holder)
        return CustomizationDataFormats::ConvertList(holder->GetActiveSlotsForPlayer());
    const auto& choices = rule.activeSlotsPercentages;
    if (choices.empty()) return kUsualSlots;
    float drawn = Random::Shared().Range(0.0f, 100.0f);
    const int otherwise = Random::Shared().Range(0, static_cast<int>(choices.size()));
    for (const auto& choice : choices) {
        if (choice.percentage >= drawn) return choice.value;
        drawn -= choice.percentage;
    }
    return choices[otherwise].value;
}

std::string CharacterCustomizationManager::GenerateRandomActiveSlots(CharacterFilterFlag characters,
                                                                     int botLevel) const {
    const CustomizationBotConfiguration* rule = FindBotConfiguration(characters, botLevel);
    return FilterActiveSlotsForCharacterFilter(rule ? DrawActiveSlots(*rule) : kUsualSlots, characters);
}

std::string CharacterCustomizationManager::FilterActiveSlotsForCharacterFilter(const std::string& activeSlotsCsv,
                                                                               CharacterFilterFlag characters) {
    const auto* player = PlayerCustomizationDataManager::Get();
    if (characters == CharacterFilterFlag::All || activeSlotsCsv.empty() || !player || !player->MyCharacters)
        return activeSlotsCsv;
    const SlotToCharactersAssociator& table = *player->MyCharacters;
    std::vector<int> slots = CustomizationDataFormats::ConvertCsv(activeSlotsCsv);
    std::erase_if(slots, [&](int slot) { return !Overlap(table.GetCharacterForSlotId(slot), characters); });
    if (slots.empty()) slots = table.GetSlotsForCharacter(characters);
    return slots.empty() ? kUsualSlots : CustomizationDataFormats::ConvertList(slots);
}

// --- Equipment

std::vector<int> CharacterCustomizationManager::GenerateRandomEquipmentSet(CharacterFilterFlag characters, int botLevel,
                                                                           bool canLoadPackagesFromDisk) const {
    const CustomizationBotConfiguration* rule = FindBotConfiguration(characters, botLevel);
    return rule ? BotOutfit(*this, *rule, characters, canLoadPackagesFromDisk).Draw()
                : GenerateRandomEquipmentSet(characters, canLoadPackagesFromDisk);
}

std::vector<int> CharacterCustomizationManager::GenerateRandomEquipmentSet(CharacterFilterFlag characters,
                                                                           bool canLoadPackagesFromDisk) const {
    std::vector<int> outfit;
    for (const auto& [id, type] : allCustomizationItemTypes_) {
        CustomizationItems items = type->itemsWithThisType;
        if (items.empty()) continue;
        if (Random::Shared().Value() >= (type->unequipFallback ? 1 : kChanceOfAnExtra)) continue;
        std::erase_if(items, [&](const CustomizationItemData* item) {
            return !BotOutfit::IsAtHand(*item, characters, canLoadPackagesFromDisk);
        });
        if (!items.empty()) outfit.push_back(items[Random::Shared().Range(0, static_cast<int>(items.size()))]->id);
    }
    return outfit;
}

static std::string OutfitText(const std::vector<int>& ids) {
    return ids.empty() ? "empty" : CustomizationDataFormats::ConvertList(ids);
}

std::string CharacterCustomizationManager::GenerateRandomEquipmentSetCSV(CharacterFilterFlag characters, int botLevel,
                                                                         bool canLoadPackagesFromDisk) const {
    return OutfitText(GenerateRandomEquipmentSet(characters, botLevel, canLoadPackagesFromDisk));
}

std::string CharacterCustomizationManager::GenerateRandomEquipmentSetCSV(CharacterFilterFlag characters,
                                                                         bool canLoadPackagesFromDisk) const {
    return OutfitText(GenerateRandomEquipmentSet(characters, canLoadPackagesFromDisk));
}

// --- Writing

std::string CharacterCustomizationManager::GenerateWritingSet(CharacterFilterFlag characters) {
    return characters == CharacterFilterFlag::Striker ? "Player, 10" : "Player, 1";
}

std::string CharacterCustomizationManager::GenerateWritingSet(CharacterFilterFlag characters, int botLevel) const {
    const CustomizationBotConfiguration* rule = FindBotConfiguration(characters, botLevel);
    if (rule && Random::Shared().Value() < rule->randomNumberChance)
        return engine::Str("Player, ", Random::Shared().Range(0, 100));
    return GenerateWritingSet(characters);
}

bool CharacterCustomizationManager::IsDefaultName(std::string_view writing) {
    return engine::SameIgnoringCase(writing, "player");
}

std::string CharacterCustomizationManager::FilterStringForWriting(int writingId, const std::string& originalString) {
    if (writingId < 0 || writingId >= std::ssize(kWritingExcludedCharacters)) return originalString;
    std::u32string letters = engine::ToUtf32(originalString);
    std::erase_if(letters, [&](char32_t letter) {
        return kWritingExcludedCharacters[writingId].find(letter) != std::u32string_view::npos ||
               !engine::FontsHave(letter);
    });
    return engine::ToUtf8(letters);
}

void CharacterCustomizationManager::FilterStringsForWriting(std::vector<std::string>& originalStrings) {
    for (int i = 0; i < std::ssize(originalStrings); ++i)
        originalStrings[i] = FilterStringForWriting(i, originalStrings[i]);
}
