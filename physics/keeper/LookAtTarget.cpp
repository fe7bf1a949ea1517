#include "physics/keeper/LookAtTarget.h"

#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"

DESCRIBE(LookAtTarget) {
    METHODS(OnLook);
}

static constexpr float kWeight = 0.6f;
static constexpr float kNearest = 2;  // metres; a head can't follow a nearer ball, so only the clip moves it

void LookAtTarget::OnLook() {
    if (!IsEnabled() || !target) return;
    const float ahead = Owner().ToLocal(target->Position()).z;
    const float wanted = kWeight * engine::InverseLerp(kNearest, 3 * kNearest, ahead);
    weight_ = std::min(wanted, weight_ + 2 * TimeManager::deltaTime());
    Get<engine::Animator>()->LookAt(target->Position(), weight_);
}
