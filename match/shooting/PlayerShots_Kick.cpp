// How the striker kicks.
#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "engine/animation/Animator.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "match/GameplayManager.h"
#include "match/shooting/LookAtShotPos.h"
#include "match/shooting/PlayerShots.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/animation/AnimatorHandler.h"

using engine::Vector3;

static constexpr float kLeaveIdleTime = 0.15f;

// --- Choosing the kick

const Vazizo::ShotAnim& PlayerShots::CurrentKick(const StateData& data) const {
    return Vazizo::Kick(data.HasKeepers(), animId);
}

int PlayerShots::KickFor(const StateData& data, float strength) const {
    const bool tricks = data.HasKeepers() && (data.useSpecialMove || data.gameType == GameType::MiniGame);
    return trickIndex > 0 && tricks ? trickIndex + 1 : IsFastShot(strength) ? 1 : 0;
}

void PlayerShots::NameKick(const StateData& data) {
    const bool isPlayer = IsPlayer(), fromRight = Vazizo::KickingSide() == Vazizo::ShootPosition::right;
    const Vazizo::ShotAnim& kick = CurrentKick(data);
    animName_ = kick.name;
    if (data.HasKeepers() ? isPlayer && fromRight : isPlayer == fromRight) animName_ += "_Reversed";
    if (auto* analytics = data.HasKeepers() ? VazizoAnalyticsEvents::Instance() : nullptr)
        analytics->OnKicksSpecialMovePrepared(kick.specialMove);
}

// The player's own striker doesn't look where he will shoot: he only turns his head for a feint.
void PlayerShots::LookAtAim(const StateData& data) {
    const Vazizo::ShotAnim& kick = Vazizo::Kick(true, animId);
    if (!head_ || !kick.lookAtTarget || (IsPlayer() && !kick.fakeLook)) return;
    const bool straight = data.gameType != GameType::PenaltyKicks || lastShot.directShot;
    head_->SetShotPos(straight ? lastShot.finalTarget : lastShot.target, false);
    const bool mayMislead = data.DecoyBall() && data.miniGameData.redBlueConfig.blueChance < 1;
    head_->reversed = kick.fakeLook || (mayMislead && engine::Random::Shared().Value() < 0.5f);
}

void PlayerShots::PrepareAnim(StateData& data, int& row, float speed) {
    row = animId = KickFor(data, speed < 0 ? lastShot.strength : speed);
    lastShot.isSpecial = row > 1;
    NameKick(data);
    LookAtAim(data);
}

void PlayerShots::PrepareAnimBot(StateData& data, float strength) {
    animId = KickFor(data, strength);
    NameKick(data);
}

void PlayerShots::ComputeHeadDirectionBot(StateData& data) {
    LookAtAim(data);
}

void PlayerShots::PrepareAnimFromNetwork(StateData& data, int row) {
    animId = row;
    NameKick(data);
    LookAtAim(data);
}

// --- Playing the kick

float PlayerShots::Kick(float impactTime, float speed) {
    if (animatorHandler_) {
        animatorHandler_->SetSpeed(speed);
        // Blends smoothly out of idle and returning. Other animations are cut off.
        engine::Animator::State now = animatorHandler_->MasterAnimator()->Current();
        if (now.HasTag("Return") || now.Is(animName_.ends_with("_Reversed") ? "Idle_Reversed" : "Idle"))
            animatorHandler_->CrossFade(animName_, kLeaveIdleTime / now.length, 0);
        else
            animatorHandler_->PlayAnimation(animName_, 0, 0);
    }
    return impactTime / speed;
}

float PlayerShots::PlayShotTutorial() {
    const Vazizo::ShotAnim& kick = Vazizo::Kick(true, animId);
    return Kick(kick.impactTime, kick.animationSpeed);
}

float PlayerShots::PlayShot(StateData& data, float extraDelay, float startTime) {
    if (data.HasKeepers()) return PlayShotTutorial();
    if (animatorHandler_) animatorHandler_->SetBoolParameter("ComesBack", !IsPlayer());
    float impactTime = CurrentKick(data).impactTime;
    float speed = impactTime / (impactTime + extraDelay - startTime);
    if (speed > 0 && speed < 1.2f) return Kick(impactTime, speed);
    // There is no time for the whole run-up, so its beginning is skipped.
    if (animatorHandler_) {
        animatorHandler_->SetSpeed(1);
        animatorHandler_->PlayAnimation(animName_);
        float length = animatorHandler_->MasterAnimator()->Current().length;
        animatorHandler_->PlayAnimation(animName_, 0, std::min(startTime, length) / length);
    }
    return impactTime - startTime;
}

void PlayerShots::PlayShotStartAnim() {
    bool fromRight = Vazizo::KickingSide() == Vazizo::ShootPosition::right;
    if (animatorHandler_)
        animatorHandler_->PlayAnimation(IsPlayer() == fromRight ? "Shot_Start_Reversed" : "Shot_Start");
}

void PlayerShots::SetAnimSwipeSpeed(float speed) {
    if (animatorHandler_) animatorHandler_->SetBoolParameter("IsWeak", speed < 10);
}

float PlayerShots::GetAnimDelay() const {
    return Vazizo::kKickEndAnimationTime / (animatorHandler_ ? animatorHandler_->MasterAnimator()->Speed() : 1);
}

float PlayerShots::GetShotDurationFK() const {
    const Vazizo::ShotAnim& kick = Vazizo::Kick(true, animId);
    return kick.impactTime / kick.animationSpeed;
}

// --- The colour over the opponent's head

engine::Routine PlayerShots::ShowRedBlueIndicator() {
    co_await engine::NextFrame();
    while (GameplayManager::Page() && GameplayManager::Page()->IsCountdownActive()) co_await engine::NextFrame();
    StopIndicatorMovement();
    GameplayManager* manager = GameplayManager::Get();
    if (!manager || !redBlueIndicator_) co_return;
    float blueChance = manager->GetStateData().miniGameData.redBlueConfig.blueChance;
    redBlueColor = engine::Random::Shared().Value() < blueChance ? 0 : 1;
    redBlueIndicator_->startColor =
        redBlueColor == 0 ? engine::Color{0, 0.27f, 1, 1} : engine::Color{0.82f, 0.09f, 0.12f, 1};
    redBlueIndicator_->Owner().SetActive(true);
    redBlueIndicator_->Play();
    moveIndicator_ = StartRoutine(MoveIndicator());
}

engine::Routine PlayerShots::MoveIndicator() {
    engine::Ref<engine::SceneObject> head = striker->FindBelow("HeadJoint");
    while (head && redBlueIndicator_) {
        redBlueIndicator_->Owner().SetPosition(head->Position() + Vector3::Up() * 0.7f);
        co_await engine::NextFrame();
    }
}

void PlayerShots::StopIndicatorMovement() {
    moveIndicator_.Stop();
    if (!redBlueIndicator_) return;
    redBlueIndicator_->Stop();
    redBlueIndicator_->Owner().SetActive(false);
}
