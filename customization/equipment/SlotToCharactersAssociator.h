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
    std::vector<int> GetSlotsForCharacter(CharacterFilterFlag character) const;  // of every kind in `character`
    std::vector<int> GetAllSlotsForCustomizationHandler(const CharacterCustomizationHandler* handler) const;
    // The figures in Associations, as they were at the first call.
    const std::vector<engine::Ref<CharacterCustomizationHandler>>& GetAllCustomizationHandlers();

    void OnCreate() override;

private:
    std::vector<engine::Ref<CharacterCustomizationHandler>> allCustomizationHandlers_;
};
