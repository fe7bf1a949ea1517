#include "engine/ui/Mask.h"

#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"

namespace engine {

DESCRIBE(Mask) {
    type.Needs<RectTransform>();
    FIELDS(showGraphic);
}

}  // namespace engine
