#include "engine/ui/CanvasGroup.h"

#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"

namespace engine {

static const auto type = Describe<CanvasGroup>("CanvasGroup")
                             .Needs<RectTransform>()
                             .Field("alpha", &CanvasGroup::Alpha, &CanvasGroup::SetAlpha)
                             .Field("interactable", &CanvasGroup::interactable)
                             .Field("blocksRays", &CanvasGroup::blocksRays);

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
