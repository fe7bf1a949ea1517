#include "ui/scrollers/UIScrollableArea.h"

#include "engine/scene/Type.h"

DESCRIBE(UIScrollableArea) {
    FIELDS(scrollAnchor);
}

DESCRIBE(UIScrollableUpdateableArea, UIScrollableArea) {}
