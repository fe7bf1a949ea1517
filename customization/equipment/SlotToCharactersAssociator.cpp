#include "customization/equipment/SlotToCharactersAssociator.h"

#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/Lists.h"
#include "engine/scene/Type.h"

DESCRIBE_RECORD(SlotToCharacterCustomizationHandler) {
    FIELDS(SlotId, Character, CharacterCustomizationHandlerReference);
}
DESCRIBE(SlotToCharactersAssociator) {
    FIELDS(Associations);
}

// Figures are dressed while hidden, also before they are first shown and get their own OnCreate.
void SlotToCharactersAssociator::OnCreate() {
    for (CharacterCustomizationHandler* handler : GetAllCustomizationHandlers()) handler->JoinCatalogue();
}

CharacterFilterFlag SlotToCharactersAssociator::GetCharacterForSlotId(int slotId) const {
    for (const auto& row : Associations)
        if (row.SlotId == slotId) return row.Character;
    return CharacterFilterFlag::None;
}

CharacterCustomizationHandler* SlotToCharactersAssociator::GetCustomizationHandlerForSlot(int slotId) const {
    for (const auto& row : Associations)
        if (row.SlotId == slotId) return row.CharacterCustomizationHandlerReference;
    return nullptr;
}

std::vector<int> SlotToCharactersAssociator::GetSlotsForCharacter(CharacterFilterFlag character) const {
    std::vector<int> slots;
    for (const auto& row : Associations)
        if (Overlap(row.Character, character)) slots.push_back(row.SlotId);
    return slots;
}

std::vector<int> SlotToCharactersAssociator::GetAllSlotsForCustomizationHandler(
    const CharacterCustomizationHandler* handler) const {
    std::vector<int> slots;
    for (const auto& row : Associations)
        if (row.CharacterCustomizationHandlerReference == handler) slots.push_back(row.SlotId);
    return slots;
}

auto SlotToCharactersAssociator::GetAllCustomizationHandlers()
    -> const std::vector<engine::Ref<CharacterCustomizationHandler>>& {
    if (allCustomizationHandlers_.empty())
        for (const auto& row : Associations)
            if (row.CharacterCustomizationHandlerReference)
                AppendOnce(allCustomizationHandlers_, row.CharacterCustomizationHandlerReference);
    return allCustomizationHandlers_;
}
