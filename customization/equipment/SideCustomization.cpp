#include "customization/equipment/SideCustomization.h"

#include <algorithm>

#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/SlotToCharactersAssociator.h"

DESCRIBE(SideCustomization) {
    FIELDS(MyCharacters);
}

PlayerCustomizationDataHolder& SideCustomization::Holder() const {
    return *Get<PlayerCustomizationDataHolder>();
}

std::vector<CharacterCustomizationHandler*> SideCustomization::Figures() const {
    std::vector<CharacterCustomizationHandler*> figures;
    for (CharacterCustomizationHandler* figure : MyCharacters->GetAllCustomizationHandlers())
        if (figure) figures.push_back(figure);
    return figures;
}

int SideCustomization::FirstActive(const std::vector<int>& slots) const {
    for (int slot : slots)
        if (IsSlotActive(slot)) return slot;
    return -1;
}

int SideCustomization::ActiveSlotOf(const CharacterCustomizationHandler* figure) const {
    return FirstActive(MyCharacters->GetAllSlotsForCustomizationHandler(figure));
}

int SideCustomization::GetBestFitActiveSlotForCharacter(CharacterFilterFlag character) const {
    return FirstActive(MyCharacters->GetSlotsForCharacter(character));
}

CharacterCustomizationHandler* SideCustomization::GetCustomizationHandlerForSlot(int slot) const {
    return MyCharacters->GetCustomizationHandlerForSlot(slot);
}

CharacterCustomizationHandler* SideCustomization::ActiveFigure(int slotId) const {
    return IsSlotActive(slotId) ? GetCustomizationHandlerForSlot(slotId) : nullptr;
}

CharacterCustomizationHandler* SideCustomization::GetBestFitActiveCustomizationHandlerForCharacter(
    CharacterFilterFlag character) const {
    return ActiveFigure(GetBestFitActiveSlotForCharacter(character));
}

void SideCustomization::Dress(CharacterCustomizationHandler& figure, const std::vector<int>* items,
                              std::vector<std::string>* writing) {
    if (writing) CharacterCustomizationManager::FilterStringsForWriting(*writing);
    if (items)  // a slot without writing must not keep the previous slot's
        figure.SetEquippedItemsAndWriteInstances(*items, writing ? *writing : std::vector<std::string>());
    else if (writing)
        figure.SetWriteInstances(*writing);
}

bool SideCustomization::HasOfficialKit(int slotId) const {
    return !GetOfficialKitEquippedItems(slotId).empty();
}

bool SideCustomization::HasOfficialKit(CharacterFilterFlag character) const {
    return HasOfficialKit(GetBestFitActiveSlotForCharacter(character));
}

std::vector<int> SideCustomization::GetOfficialKitEquippedItems(int slotId) const {
    const CharacterCustomizationHandler* figure = ActiveFigure(slotId);
    return figure ? figure->GetOfficialKitEquippedItems() : std::vector<int>();
}

std::vector<int> SideCustomization::GetOfficialKitEquippedItems(CharacterFilterFlag character) const {
    return GetOfficialKitEquippedItems(GetBestFitActiveSlotForCharacter(character));
}

bool SideCustomization::AreAllEquippedItemsLoaded() const {
    return std::ranges::all_of(Figures(), [](const CharacterCustomizationHandler* figure) {
        return figure->IsInitialized() && figure->AreEquippedItemsLoaded();
    });
}
