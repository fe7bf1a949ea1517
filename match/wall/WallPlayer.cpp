#include "match/wall/WallPlayer.h"

#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(WallPlayer) {
    FIELDS(figure);
    METHODS(Jump, OnBallHit);
}

static constexpr int kBlowLayer = 2;
static constexpr float kStepSpeed = 0.75f;  // speed of the side steps in their clip, in metres a second
static constexpr float kFastestSlide = 5;   // faster than that, he was placed elsewhere

// From 0 to 1, and different from his neighbours', so that no two of them move alike.
float WallPlayer::Quirk() const {
    return std::fmod(0.38f * static_cast<float>(Owner().SiblingIndex()), 1.0f);
}

void WallPlayer::Wait() {
    place_ = figure->Owner().Position();
    figure->SetFloat("Temper", 0.85f + 0.3f * Quirk());
    figure->SetBool("GuardsChest", Owner().SiblingIndex() % 2 == 1);
    figure->Play("Idle", 0, Quirk());
}

void WallPlayer::OnFrame() {
    const engine::SceneObject& body = figure->Owner();
    if (const float seconds = engine::Time::Delta(); seconds > 0) {
        float speed = Dot(body.Position() - place_, body.Right()) / body.Scale().x / seconds;
        bool isMoving = std::abs(speed) > 0.01f && std::abs(speed) < kFastestSlide;
        figure->SetBool("IsMoving", isMoving);
        if (isMoving) figure->SetFloat("Pace", speed / kStepSpeed);
    }
    place_ = body.Position();
}

void WallPlayer::Jump() {
    figure->CrossFadeIn("Jump", 0.15f, 0, 0.05f * Quirk());
}

void WallPlayer::OnBallHit() {
    figure->CrossFadeIn("Struck", 0.08f, kBlowLayer, 0);
}
