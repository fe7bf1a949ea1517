#include "engine/ui/CanvasGroup.h"

#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"

namespace engine {

DESCRIBE(CanvasGroup) {
    type.Needs<RectTransform>();
    PROPERTIES(Alpha);
    FIELDS(interactable, blocksRays);
}

void CanvasGroup::SetAlpha(float alpha) {
    alpha_ = Clamp01(alpha);
}

bool CanvasGroup::AllowsUse(const SceneObject& object) {
    for (const SceneObject* at = &object; at; at = at->Parent()) {
        const CanvasGroup* group = at->Get<CanvasGroup>();
        if (group && group->IsEnabled() && !group->interactable) return false;
    }
    return true;
}

}  // namespace engine
