#pragma once
// Objects below its object are visible only inside the object's picture, or inside its rectangle if there is no
// picture. Outside of the rectangle they take no touches either. Masks can be nested.
#include "engine/scene/Component.h"

namespace engine {

class Mask final : public Component {
public:
    bool showGraphic = true;  // the picture itself is drawn, too
};

}  // namespace engine
