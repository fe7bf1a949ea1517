#include "customization/pages/BtGenderToggle.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"

DESCRIBE(BtGenderToggle) {
    METHODS(SetMale, SetFemale);
}

void BtGenderToggle::Set(bool male, bool animate) {
    if (!Owner().IsActive()) return;
    engine::Animator& animator = *Get<engine::Animator>();
    animator.SetBool("IsMale", male);
    if (!animate) animator.Play(male ? "Male" : "Female");
}
