// How the striker kicks.
#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/draw/ParticleSystem.h"
#include "match/GameplayManager.h"
#include "match/shooting/LookAtShotPos.h"
#include "match/shooting/PlayerShots.h"
#include "match/Vazizo.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/animation/AnimatorHandler.h"
#include "ui/UIRoot.h"

using engine::Vector3;

static constexpr float kLeaveIdleTime = 0.15f;

template <size_t N>
static const Vazizo::ShotAnim* RowOf(const std::array<Vazizo::ShotAnim, N>& table, int row) {
    return row >= 0 && row < static_cast<int>(N) ? &table[static_cast<size_t>(row)] : nullptr;
}

// --- Choosing

void PlayerShots::PrepareAnim(StateData& data, int& animId, float speed) {
    if (speed < 0) speed = lastShot.strength;
    bool tricks = data.useSpecialMove || data.miniGameData.minigameType == MiniGameType::Goalkeeper;
    animId = trickIndex > 0 && tricks ? trickIndex + 1 : speed > 0.8f ? 1 : 0;
    lastShot.isSpecial = animId > 1;

    bool isPlayer = IsPlayer(), fromRight = Vazizo::KickingSide() == Vazizo::ShootPosition::right;
    const Vazizo::ShotAnim* freeKick = RowOf(Vazizo::shotAnimationsPenalty, animId);
    const Vazizo::ShotAnim* kick = data.HasKeepers() ? freeKick : RowOf(Vazizo::shotAnimations, animId);
    if (kick) {
        animName_ = kick->name;
        if (data.HasKeepers() ? isPlayer && fromRight : isPlayer == fromRight) animName_ += "_Reversed";
    }

    // The player's own striker gives nothing away but feints.
    if (!head_ || !freeKick || !freeKick->lookAtTarget || (isPlayer && !freeKick->fakeLook)) return;
    bool straight = data.gameType != GameType::PenaltyKicks || lastShot.directShot;
    head_->SetShotPos(straight ? lastShot.finalTarget : lastShot.target, false);
    const RedBlueConfig& colors = data.miniGameData.redBlueConfig;
    bool mayMislead = data.IsMiniGame(MiniGameType::Goalkeeper) && colors.useRedBlue && colors.blueChance < 1;
    head_->reversed = freeKick->fakeLook || (mayMislead && engine::Random::Shared().Value() < 0.5f);
}

// --- Playing

float PlayerShots::Kick(float impactTime, float speed) {
    if (animatorHandler_) {
        animatorHandler_->SetSpeed(speed);
        // Out of whatever he does while he waits; anything else is cut short.
        engine::Animator::State now = animatorHandler_->MasterAnimator()->Current();
        if (now.Is(animName_.ends_with("_Reversed") ? "Idle_Reversed" : "Idle"))
            animatorHandler_->CrossFade(animName_, kLeaveIdleTime / now.length, 0);
        else
            animatorHandler_->PlayAnimation(animName_, 0, 0);
    }
    return impactTime / speed;
}

float PlayerShots::PlayShotTutorial() {
    const Vazizo::ShotAnim& kick = Vazizo::shotAnimationsPenalty[static_cast<size_t>(animId)];
    return Kick(kick.impactTime, kick.animationSpeed);
}

float PlayerShots::PlayShot(StateData& data, float extraDelay, float startTime) {
    if (data.HasKeepers()) return PlayShotTutorial();
    float impactTime = Vazizo::shotAnimations[static_cast<size_t>(animId)].impactTime;
    float speed = impactTime / (impactTime + extraDelay - startTime);
    if (speed > 0 && speed < 1.2f) return Kick(impactTime, speed);
    // Too late for the whole run-up.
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
    const Vazizo::ShotAnim& kick = Vazizo::shotAnimationsPenalty[static_cast<size_t>(animId)];
    return kick.impactTime / kick.animationSpeed;
}

// --- The colour over the opponent's head

engine::Routine PlayerShots::ShowRedBlueIndicator() {
    co_await engine::NextFrame();
    while (UIRoot::Instance() && UIRoot::Instance()->IngamePage && UIRoot::Instance()->IngamePage->IsCountdownActive())
        co_await engine::NextFrame();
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
    engine::SceneObject* parent = redBlueIndicator_->Owner().Parent();
    engine::Ref<engine::SceneObject> head = parent ? parent->FindBelow("HeadJoint") : nullptr;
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
