#include "ui/widgets/RectTransformPositionByDimension.h"

#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"

using Pin = RectTransformPositionByDimension;

static const auto type = engine::Describe<Pin>("RectTransformPositionByDimension")
                             .Field("desiredOffsettedValueLeft", &Pin::desiredOffsettedValueLeft)
                             .Field("desiredOffsettedValueRight", &Pin::desiredOffsettedValueRight)
                             .Field("anchorSide", &Pin::anchorSide)
                             .Field("rectTransform", &Pin::rectTransform);

void Pin::OnFrame() {
    if (!rectTransform) return;
    rectTransform->SetAnchoredX(anchorSide == AnchorSide::Left ? -desiredOffsettedValueLeft
                                                               : desiredOffsettedValueRight - rectTransform->Width());
}
