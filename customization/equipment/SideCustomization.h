#pragma once
// What the player's and the opponent's managers have in common: two figures, each of which shows its first active slot.
// For a slot that isn't active, or has no figure, getters return false, -1 or nothing.
#include <string>
#include <vector>

#include "customization/types.h"
#include "engine/scene/Component.h"

class CharacterCustomizationHandler;
class PlayerCustomizationDataHolder;
class SlotToCharactersAssociator;

class SideCustomization : public engine::Component {
public:
    engine::Ref<SlotToCharactersAssociator> MyCharacters;

    int GetBestFitActiveSlotForCharacter(CharacterFilterFlag character) const;  // the first for any of these kinds
    CharacterCustomizationHandler* GetBestFitActiveCustomizationHandlerForCharacter(
        CharacterFilterFlag character) const;
    CharacterCustomizationHandler* GetCustomizationHandlerForSlot(int slot) const;  // active or not

    bool HasOfficialKit(int slotId) const;
    bool HasOfficialKit(CharacterFilterFlag character) const;
    std::vector<int> GetOfficialKitEquippedItems(int slotId) const;
    std::vector<int> GetOfficialKitEquippedItems(CharacterFilterFlag character) const;
    bool AreAllEquippedItemsLoaded() const;

protected:
    virtual bool IsSlotActive(int slotId) const = 0;

    PlayerCustomizationDataHolder& Holder() const;  // on the same object
    std::vector<CharacterCustomizationHandler*> Figures() const;
    int ActiveSlotOf(const CharacterCustomizationHandler* figure) const;  // nullptr: the ball's slot
    CharacterCustomizationHandler* ActiveFigure(int slotId) const;
    // Either may be nullptr. Characters that can't be on a shirt are removed from `writing` itself.
    static void Dress(CharacterCustomizationHandler& figure, const std::vector<int>* items,
                      std::vector<std::string>* writing);

private:
    int FirstActive(const std::vector<int>& slots) const;
};
