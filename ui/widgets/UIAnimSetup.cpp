#include "ui/widgets/UIAnimSetup.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"

static const auto type =
    engine::Describe<UIAnimSetup>("UIAnimSetup").Field("anim", &UIAnimSetup::anim).Field("speed", &UIAnimSetup::speed);

void UIAnimSetup::OnCreate() {
    if (engine::ClipState* clip = anim ? anim->Find() : nullptr) clip->speed = speed;
}
