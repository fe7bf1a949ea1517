#pragma once
// Marks an item that is for men only, or for women only.
#include "engine/scene/Component.h"

enum class CharacterFilterFlag;

class GenderTokenSprite : public engine::Component {
public:
    void SetCharacter(CharacterFilterFlag character);
};
