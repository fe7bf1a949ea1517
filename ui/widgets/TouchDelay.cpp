#include "ui/widgets/TouchDelay.h"

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(TouchDelay) {
    FIELDS(seconds);
}

void TouchDelay::OnEnable() {
    if (!isHiddenWithPage_) shownAt_ = engine::Time::UnscaledNow();
}

void TouchDelay::OnDisable() {
    isHiddenWithPage_ = Owner().IsActiveSelf();
}

bool TouchDelay::TakesTouches() const {
    return engine::Time::UnscaledNow() - shownAt_ >= seconds;
}
