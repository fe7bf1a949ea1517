#pragma once
#include "engine/scene/Component.h"

namespace engine {

// Of the toggles below its object at most one is on.
class ToggleGroup final : public Component {
public:
    bool allowsNone = false;  // the player can switch the last one off; code always can
};

}  // namespace engine
