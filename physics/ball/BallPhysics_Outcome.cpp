// What becomes of a shot, and who hears of it.
#include "engine/draw/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "match/SceneNames.h"
#include "match/shooting/PlayerShots.h"
#include "match/StateData.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "physics/ball/BallSounds.h"
#include "physics/targets/TargetsManager.h"
#include "stage/crowd/CrowdManager.h"
#include "ui/UIRoot.h"

using engine::Vector3;

void BallPhysics::CheckGoal(const Vector3& from, const Vector3& to) {
    if (isGoal || isOut || willBeBlocked) return;
    float before = goalPlane.Side(from), after = goalPlane.Side(to);
    if (before < 0 || after >= 0) return;
    Vector3 crossing = LerpUnclamped(from, to, before / (before - after));
    if (!goalArea.Contains({crossing.x, crossing.y})) {
        isOut = true;
        return;
    }
    isGoal = true;
    playerStats.AddGoal();
    if (UIRoot* root = UIRoot::Instance()) root->SendGoalsChangedEvent(isPlayerBall);
}

// Those without a trigger.
void BallPhysics::CheckTargets(const Vector3& from, const Vector3& to) {
    if (!targetsManager_ || !shots || hasHitTarget || !firstNetHit) return;
    if (targetsManager_->SphereCast(shots->playerId, from, to, now_.velocity, lastTargetHitData))
        HitTarget(nullptr, from, goalPlane.normal);
}

// Whether a target was hit.
bool BallPhysics::OnTrigger(const engine::RayHit& contact) {
    engine::SceneObject& object = contact.collider->Owner();
    if (object.Parent() && object.Parent()->Tag() == tags::kFireRing) EnterFireRing(*object.Parent());
    if (!targetsManager_ || !shots || isOut || !firstNetHit || hasHitTarget) return false;

    const std::string& tag = object.Tag();
    bool hit = tag == tags::kTarget || tag == tags::kAnimatedTarget
                   ? targetsManager_->OnTargetTrigger(shots->playerId, *contact.collider, contact.point, now_.velocity,
                                                      lastTargetHitData)
               : tag == tags::kAngleTarget
                   ? targetsManager_->OnAngleTargetTrigger(shots->playerId, *contact.collider, contact.point,
                                                           now_.velocity, lastTargetHitData)
                   : false;
    if (hit) HitTarget(contact.collider, contact.point, contact.normal);
    return hit;
}

void BallPhysics::EnterFireRing(engine::SceneObject& ring) {
    if (stateData_ && stateData_->ballBonus) stateData_->ballBonus->SetThunderBonus(true, true);
    hasFireRing = true;
    if (auto* sounds = Get<BallSounds>()) sounds->PlayFireRing();
    for (engine::ParticleSystem* particles : ring.GetAllBelow<engine::ParticleSystem>()) particles->Play();
}

void BallPhysics::HitTarget(engine::Collider* collider, const Vector3& point, const Vector3& normal) {
    const TargetHit& hit = lastTargetHitData;
    hasHitTarget = true;
    SetLastHit(ColliderType::Target, collider, point, normal);
    lastHit.targetPart = hit.part;
    lastHit.targetType = hit.target ? hit.target->targetType : TargetType::Bullseye;
    now_.velocity *= 0.38f;
    now_.angularVelocity *= 0.38f;
    SendHit();
    if (CrowdManager* crowd = CrowdManager::Get()) {
        const bool perfect = hit.part == TargetPart::Inner;
        isPlayerBall ? crowd->OnPlayerHitTarget(perfect) : crowd->OnOpponentHitTarget(perfect);
    }
    playerStats.AddTargetHit();
    if (!isPlayerBall && !(stateData_ && stateData_->aiEnabled)) return;  // an opponent elsewhere counts himself
    playerStats.AddScore(lastHit.targetType, hit.part);
    UIRoot* root = UIRoot::Instance();
    if (!root) return;
    if (isPlayerBall)
        root->SendPlayerScoreChangedEvent(hit);
    else
        root->SendOpponentScoreChangedEvent(hit.target, hit.part);
}

// --- The end

// Seconds after the planned arrival, in which the shot can still succeed.
float BallPhysics::WaitAfterFlight() const {
    if (!stateData_) return 0.73f;
    if (stateData_->HasKeepers()) return 1;
    if (stateData_->IsMiniGame(MiniGameType::TargetShoting)) return 0.73f;
    return stateData_->gameType == GameType::Targets && !hasHitTarget ? 0.73f : 0.765f;
}

void BallPhysics::EndFlight() {
    if (!isGoal) playerStats.AddGoalMiss();
    if (!hasHitTarget) {
        playerStats.AddTargetMiss();
        if (bonuses_) bonuses_->SetThunderBonus(false, bonuses_->thunderBonus);
    }
    DisableTrail();
    disableTime_ = 2;
    physicsEnabled = false;
}
