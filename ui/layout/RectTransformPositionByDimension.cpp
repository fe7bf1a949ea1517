#include "ui/layout/RectTransformPositionByDimension.h"

#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"

using Pin = RectTransformPositionByDimension;

DESCRIBE_AS("RectTransformPositionByDimension", Pin) {
    FIELDS(desiredOffsettedValueLeft, desiredOffsettedValueRight, anchorSide, rectTransform);
}

void Pin::OnFrame() {
    if (!rectTransform) return;
    rectTransform->SetAnchoredX(anchorSide == AnchorSide::Left ? -desiredOffsettedValueLeft
                                                               : desiredOffsettedValueRight - rectTransform->Width());
}
