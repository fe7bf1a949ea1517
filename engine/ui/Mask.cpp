#include "engine/ui/Mask.h"

#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"

namespace engine {

static const auto type = Describe<Mask>("Mask").Needs<RectTransform>().Field("showGraphic", &Mask::showGraphic);

}  // namespace engine
