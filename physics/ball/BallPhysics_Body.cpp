// The ball as a rigid body: in the mini-game with boxes, and after a lucky shot.
#include "engine/physics/Rigidbody.h"
#include "engine/physics/SphereCollider.h"
#include "match/GameplayManager.h"
#include "match/Vazizo.h"
#include "physics/ball/BallPhysics.h"

using engine::Vector3;

// The body follows the flight until LetGo().
void BallPhysics::AddBody() {
    if (body_) return;
    collider_ = Owner().AddComponent<engine::SphereCollider>();
    collider_->SetRadius(Vazizo::kBallRadius);
    body_ = Owner().AddComponent<engine::Rigidbody>();
    body_->SetMass(0.5f);
    body_->SetKinematic(true);
}

void BallPhysics::LetGo(const Vector3& velocity) {
    AddBody();
    isRigid_ = true;
    body_->SetKinematic(false);
    body_->SetVelocity(velocity * bouncinessCoeff);
}

void BallPhysics::SetPellaroPhysics(bool active) {
    if (active) {
        LetGo(GetVelocity());
        body_->damping = 3;
        return;
    }
    if (std::exchange(isRigid_, false)) {
        body_->SetKinematic(true);
        SetPosition(Owner().Position());
    }
    if (!body_ || keepsBody_) return;
    body_->DestroyNow();
    collider_->DestroyNow();
}

// --- Boxes

void BallPhysics::OnChallengeStarting() {
    keepsBody_ = true;
    AddBody();
}

void BallPhysics::OnChallengeEnded() {
    keepsBody_ = false;
    SetPellaroPhysics(false);
}

// The ball bounces off the base of the boxes, if it hits that first.
void BallPhysics::OnBoxHit(const Vector3& normal, bool isBaseBox, bool isFirstHit) {
    hasHitMinigameBox = true;
    LetGo(isBaseBox && isFirstHit ? engine::Reflect(GetVelocity(), normal) : GetVelocity());
}

void BallPhysics::OnShotEnded() {
    SetPellaroPhysics(false);
    physicsEnabled = false;
    if (GameplayManager& match = *GameplayManager::Get(); !match.IsMinigameEnded()) match.ForcePrepareShot();
}

Vector3 BallPhysics::GetEntityVelocity() const {
    return isRigid_ ? body_->Velocity() : GetVelocity();
}

void BallPhysics::SetColliderActive(bool active) {
    if (collider_) collider_->SetEnabled(active);
}
