#include "customization/equipment/SelectableCharactersToSlots.h"

#include "engine/scene/Type.h"

DESCRIBE_RECORD(SelectableCharactersToSlots::Association) {
    FIELDS(characterFilter, slots);
}
DESCRIBE(SelectableCharactersToSlots) {
    FIELDS(associations);
}

std::vector<int> SelectableCharactersToSlots::GetSlotsForCharacterFilter(CharacterFilterFlag characterFilter) const {
    for (const Association& association : associations)
        if (association.characterFilter == characterFilter) return association.slots;
    return {};
}
