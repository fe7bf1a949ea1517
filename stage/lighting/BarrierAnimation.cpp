#include "stage/lighting/BarrierAnimation.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"

DESCRIBE(BarrierAnimation) {
    METHODS(OnBallHit);
}

static constexpr const char* kAnimationName = "Take 001";

void BarrierAnimation::OnCreate() {
    clips_ = Owner().GetBelow<engine::ClipPlayer>(true);
}

void BarrierAnimation::OnEnable() {
    engine::SceneObject* board = Owner().Child(0);
    if (!board) return;
    board->SetLocalAngles({});
    board->SetLocalPosition({});
}

void BarrierAnimation::OnBallHit() {
    if (!clips_) return;
    clips_->Rewind(kAnimationName);
    clips_->Play(kAnimationName);
}
