#pragma once
// What lies below its object shows only inside of the object's picture, or of its rectangle where there is no picture.
// Outside it takes no touches either. Masks nest.
#include "engine/scene/Component.h"

namespace engine {

class Mask final : public Component {
public:
    bool showGraphic = true;  // the picture itself is drawn, too
};

}  // namespace engine
