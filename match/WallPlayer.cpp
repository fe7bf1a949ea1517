#include "match/WallPlayer.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"

static const auto type = engine::Describe<WallPlayer>("WallPlayer")
                             .Field("figure", &WallPlayer::figure)
                             .Method("Jump", &WallPlayer::Jump)
                             .Method("OnBallHit", &WallPlayer::OnBallHit);

void WallPlayer::OnEnable() {  // no two of them breathe as one
    figure->Play("Idle", 0, 0.37f * static_cast<float>(Owner().SiblingIndex()));
}

void WallPlayer::Jump() {
    figure->Play("Jump", 0, 0);
}

void WallPlayer::OnBallHit() {
    figure->Play("Struck", 0, 0);
}
