#include "ui/widgets/UICanvasElement.h"

#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"

DESCRIBE(UICanvasElement) {
    type.Needs<engine::CanvasGroup>();
}

void UICanvasElement::Allow(bool input) {
    auto* group = Get<engine::CanvasGroup>();
    group->interactable = group->blocksRays = input;
}
