#pragma once
// For one side: which kind of character each slot of equipment dresses, and which figure shows it. The ball's slot has
// neither.
#include <vector>

#include "customization/types.h"
#include "engine/scene/Component.h"

class CharacterCustomizationHandler;

struct SlotToCharacterCustomizationHandler {
    int SlotId = 0;
    CharacterFilterFlag Character = CharacterFilterFlag::None;
    engine::Ref<CharacterCustomizationHandler> CharacterCustomizationHandlerReference;
};

class SlotToCharactersAssociator : public engine::Component {
public:
    std::vector<SlotToCharacterCustomizationHandler> Associations;

    CharacterFilterFlag GetCharacterForSlotId(int slotId) const;
    CharacterCustomizationHandler* GetCustomizationHandlerForSlot(int slotId) const;
    std::vector<int> GetSlotsForCharacter(CharacterFilterFlag character) const;  // of all kinds among these
    std::vector<int> GetAllSlotsForCustomizationHandler(const CharacterCustomizationHandler* handler) const;
    const std::vector<engine::Ref<CharacterCustomizationHandler>>& GetAllCustomizationHandlers();  // as at first asked

    void OnCreate() override;

private:
    std::vector<engine::Ref<CharacterCustomizationHandler>> allCustomizationHandlers_;
};
