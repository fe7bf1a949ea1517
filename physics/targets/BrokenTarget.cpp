#include "physics/targets/BrokenTarget.h"

#include <algorithm>

#include "core/TimeManager.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/physics/Rigidbody.h"

using engine::SceneObject;
using engine::Vector3;

DESCRIBE(BrokenTarget) {
    FIELDS(containers, particleGood, particlePerfect);
}

void BrokenTarget::OnInstantiation() {
    engine::World::Keep(Owner());
    for (SceneObject* container : containers)
        for (SceneObject* piece : container->Children())
            pieces_.push_back(
                {piece->Get<engine::Rigidbody>(), piece->LocalPosition(), piece->LocalRotation(), {}, {}});
}

void BrokenTarget::ResetContainer() {
    for (const Piece& piece : pieces_) {
        piece.body->SetKinematic(true);
        piece.body->Owner().SetLocalPosition(piece.position);
        piece.body->Owner().SetLocalRotation(piece.rotation);
        piece.body->Owner().SetLocalScale(Vector3::One());
    }
}

void BrokenTarget::PreloadParticles() {
    for (engine::ParticleSystem* burst : {particleGood.Get(), particlePerfect.Get()})
        if (burst) burst->Play();
}

void BrokenTarget::Animate(const TargetHit& hit, bool isPlayer) {
    ResetContainer();
    if (engine::ParticleSystem* burst = hit.part == TargetPart::Outer ? particleGood : particlePerfect) burst->Play();

    const Vector3 v = hit.velocity, place = Owner().Position();
    const float speed = v.Length(), onwards = isPlayer ? 1 : 0.1f, outwards = isPlayer ? 1 : 0.5f;
    constexpr float share = 0.016f;
    for (Piece& piece : pieces_) {
        SceneObject& object = piece.body->Owner();
        Vector3 out = (object.Position() - object.Parent()->Position()).Normalized() * speed * 10;
        piece.push = Vector3(v.x * 35 * onwards + out.x * outwards, v.y * 35 + out.y, v.z * 17.5f * onwards) * share;
        piece.spin = Vector3((place.y - hit.point.y) * speed * 2, -Angle(place, place - v * 0.5f), 0) * share;
    }
    StopAllRoutines();
    StartRoutine(DisableContainer());
}

engine::Routine BrokenTarget::DisableContainer() {
    constexpr float pushing = 8 / 60.0f;  // seconds in which they get their speed
    for (const Piece& piece : pieces_) piece.body->SetKinematic(false);
    for (float left = 1; left > 0.01f;) {
        const float share = std::min(TimeManager::deltaTime() / pushing, left);
        for (const Piece& piece : pieces_) {
            piece.body->AddVelocity(piece.push * share);
            piece.body->AddAngularVelocity(piece.spin * share);
        }
        left -= share;
        co_await engine::NextFrame();
    }
    constexpr float shrinking = 0.25f;  // the last seconds, so that they don't vanish all at once
    for (float left = 1; left >= 0; left -= TimeManager::deltaTime()) {
        if (left < shrinking)
            for (const Piece& piece : pieces_)
                piece.body->Owner().SetLocalScale(Vector3::One() * std::max(left / shrinking, 0.01f));
        co_await engine::NextFrame();
    }
    Free();
}
