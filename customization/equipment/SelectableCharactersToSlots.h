#pragma once
// Which slots belong to each choice of characters, such as the men or the women.
#include <vector>

#include "customization/types.h"
#include "engine/scene/Component.h"

class SelectableCharactersToSlots : public engine::Component {
public:
    struct Association {
        CharacterFilterFlag characterFilter = CharacterFilterFlag::None;
        std::vector<int> slots;
    };
    std::vector<Association> associations;

    std::vector<int> GetSlotsForCharacterFilter(CharacterFilterFlag characterFilter) const;  // of exactly that choice
};
