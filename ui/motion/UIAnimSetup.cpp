#include "ui/motion/UIAnimSetup.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"

DESCRIBE(UIAnimSetup) {
    FIELDS(anim, speed);
}

void UIAnimSetup::OnCreate() {
    if (engine::ClipState* clip = anim ? anim->Find() : nullptr) clip->speed = speed;
}
