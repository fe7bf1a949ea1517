#include "ui/scrollers/UIScrollableArea.h"

#include "engine/scene/Type.h"

static const auto area =
    engine::Describe<UIScrollableArea>("UIScrollableArea").Field("scrollAnchor", &UIScrollableArea::scrollAnchor);
static const auto updateable =
    engine::Describe<UIScrollableUpdateableArea, UIScrollableArea>("UIScrollableUpdateableArea");
