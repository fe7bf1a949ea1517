#include "engine/ui/layout/LayoutElement.h"

#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(LayoutElement) {
    type.Needs<RectTransform>();
    type.Field("least", &Self::LeastSize, &Self::SetLeastSize);
    type.Field("preferred", &Self::PreferredSize, &Self::SetPreferredSize);
    PROPERTIES(Share);
    type.Field("ignored", &Self::IsIgnored, &Self::SetIgnored);
}

}  // namespace engine
