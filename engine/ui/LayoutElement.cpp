#include "engine/ui/LayoutElement.h"

#include "engine/scene/Type.h"

namespace engine {

static const auto type = Describe<LayoutElement>("LayoutElement")
                             .Needs<RectTransform>()
                             .Field("least", &LayoutElement::LeastSize, &LayoutElement::SetLeastSize)
                             .Field("preferred", &LayoutElement::PreferredSize, &LayoutElement::SetPreferredSize)
                             .Field("share", &LayoutElement::Share, &LayoutElement::SetShare)
                             .Field("ignored", &LayoutElement::IsIgnored, &LayoutElement::SetIgnored);

}  // namespace engine
