#include "ui/motion/CanvasGroupAlphaAnimatorScript.h"

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"

using Script = CanvasGroupAlphaAnimatorScript;

DESCRIBE_AS("CanvasGroupAlphaAnimatorScript", Script) {
    FIELDS(alpha, completeAlphaAnimationDuration, autoDisableWhenZero);
    METHODS(SetAlpha, AnimateAlpha);
}

engine::CanvasGroup* Script::Group() {
    if (!myCanvasGroup_) myCanvasGroup_ = Get<engine::CanvasGroup>();
    return myCanvasGroup_;
}

void Script::SetAlpha(float newAlpha) {
    alpha = newAlpha;
    if (engine::CanvasGroup* group = Group()) group->SetAlpha(alpha);
}

void Script::OnFrame() {
    engine::CanvasGroup* group = Group();
    if (!group || engine::Approximately(group->Alpha(), alpha)) return;
    const float duration = completeAlphaAnimationDuration;
    group->SetAlpha(duration > 0 ? engine::MoveTowards(group->Alpha(), alpha, engine::Time::Delta() / duration)
                                 : alpha);
    if (autoDisableWhenZero) Owner().SetActive(!engine::Approximately(group->Alpha(), 0));
}
