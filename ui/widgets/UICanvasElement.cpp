#include "ui/widgets/UICanvasElement.h"

#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"

static const auto type = engine::Describe<UICanvasElement>("UICanvasElement").Needs<engine::CanvasGroup>();

void UICanvasElement::Allow(bool input) {
    auto* group = Get<engine::CanvasGroup>();
    group->interactable = group->blocksRays = input;
}
