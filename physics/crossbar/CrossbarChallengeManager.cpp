#include "physics/crossbar/CrossbarChallengeManager.h"

#include <algorithm>
#include <cmath>

#include "app/sound/GameAudioManager.h"
#include "core/TimeManager.h"
#include "engine/physics/Collider.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "stage/crowd/CrowdManager.h"
#include "ui/Show.h"

using engine::Vector3;

DESCRIBE(CrossbarChallengeManager) {
    FIELDS(setTemplate, CrossbarChallengeSetContainer, hitEffect, closeEffect, crossbarColliders,
           prolongationScaleFactor, hitTolerance, CrossbarProlongationFadeDuration);
    METHODS(ChallengeOngoing, GetActiveCenter);
}

static engine::PerRun<engine::Ref<CrossbarChallengeManager>> runningChallenge;

CrossbarChallengeManager* CrossbarChallengeManager::Running() {
    return *runningChallenge;
}

// --- The challenge

void CrossbarChallengeManager::Configure(const CrossbarChallengeConfig& currentChallenge) {
    if (challengeOngoing_) EndChallenge();
    config_ = currentChallenge;
}

void CrossbarChallengeManager::StartChallenge() {
    if (UIIngamePage* page = GameplayManager::Page()) page->SetPlayerHits(0);
    Owner().SetActive(true);
    InstantiateDynamicContent();
    challengeOngoing_ = true;
    *runningChallenge = this;
    stepCount_ = 0;
    isShooting_ = isFlying_ = false;
    for (engine::Collider* collider : crossbarColliders) {
        if (collider->Owner().IsActiveSelf()) continue;
        collider->Owner().SetActive(true);
        switchedOn_.emplace_back(&collider->Owner());
    }
    OnStep();
}

void CrossbarChallengeManager::EndChallenge() {
    challengeOngoing_ = false;
    *runningChallenge = nullptr;
    DestroyDynamicContent();
    for (const Object& collider : std::exchange(switchedOn_, {})) Show(collider, false);
    Owner().SetActive(false);
}

void CrossbarChallengeManager::InstantiateDynamicContent() {
    if (!set_) {
        set_ = engine::World::Clone(*setTemplate, CrossbarChallengeSetContainer);
        leftDelimiter_ = set_->FindChild("CrossbarLeftDelimiter");
        prolongation_ = leftDelimiter_->FindChild("LeftProlongation");
        rightDelimiter_ = set_->FindChild("CrossbarRightDelimiter");
        leftEnd_ = set_->Position();
        bar_ = set_->FindChild("CrossbarChallengeLimit")->Position() - leftEnd_;
    }
    if (!hitEffect_ && hitEffect) hitEffect_ = engine::World::Clone(*hitEffect, set_);
    if (!closeEffect_ && closeEffect) closeEffect_ = engine::World::Clone(*closeEffect, set_);
    Show(set_, true);
    Show(hitEffect_, false);
    Show(closeEffect_, false);
}

void CrossbarChallengeManager::DestroyDynamicContent() {
    if (set_) set_->DestroyNow();  // with all its children
}

// --- The marked piece of the bar

void CrossbarChallengeManager::OnStep() {
    if (!challengeOngoing_) return;
    engine::Random& chance = engine::Random::Shared();
    auto eitherWay = [&](float value) { return chance.Range(0, 2) == 0 ? -value : value; };
    const auto steps = static_cast<float>(stepCount_++);

    float length =
        config_.crossbarActivePortion * (1 - std::max(config_.crossbarActivePortionReductionStep, 0.0f) * steps);
    if (config_.crossbarActivePortionVariance > 0)
        length += eitherWay(chance.Range(0.0f, config_.crossbarActivePortionVariance));
    activeLength_ = std::min(std::max({length, config_.crossbarActivePortionMinValue, 0.01f}), 1.0f);

    const float half = activeLength_ / 2, way = config_.activePortionMaxMovement / 2;
    activeCenter_ = chance.Range(half, 1 - half);
    leftLimit_ = std::max(activeCenter_ - way, half);
    rightLimit_ = std::min(activeCenter_ + way, 1 - half);
    speed_ = eitherWay(std::min(config_.activePortionSpeed + config_.activePortionSpeedIncrementStep * steps,
                                config_.activePortionMaxSpeed));
    hitTime_ = -1;
    ShowDelimiters(activeLength_ < 1);
    Slide();
}

void CrossbarChallengeManager::OnFrame() {
    if (!challengeOngoing_) return Owner().SetActive(false);
    const float next = activeCenter_ + speed_ * TimeManager::deltaTime();
    if (speed_ < 0 ? next <= leftLimit_ : next >= rightLimit_) speed_ = -speed_;
    activeCenter_ = engine::Clamp(next, leftLimit_, rightLimit_);
    Slide();
    if (hitTime_ < 0) return;
    const float share = (TimeManager::time() - hitTime_) / CrossbarProlongationFadeDuration;
    AnimateLimits(share * share, hitShare_);
}

void CrossbarChallengeManager::Slide() {
    PlaceDelimiters(activeCenter_ - activeLength_ / 2, activeCenter_ + activeLength_ / 2);
}

void CrossbarChallengeManager::PlaceDelimiters(float left, float right) {
    leftDelimiter_->SetPosition(PointAt(left));
    rightDelimiter_->SetPosition(PointAt(right));
    Vector3 scale = prolongation_->LocalScale();
    scale.z = prolongationScaleFactor * bar_.Length() * (right - left);
    prolongation_->SetLocalScale(scale);
}

void CrossbarChallengeManager::ShowDelimiters(bool shown) {
    Show(leftDelimiter_, shown);
    Show(rightDelimiter_, shown);
}

// The delimiters close on the point that the ball has hit, and disappear in a flash.
void CrossbarChallengeManager::AnimateLimits(float factor, float finalPosition) {
    if (!leftDelimiter_->IsActiveSelf()) return;
    PlaceDelimiters(engine::Lerp(activeCenter_ - activeLength_ / 2, finalPosition - 0.01f, factor),
                    engine::Lerp(activeCenter_ + activeLength_ / 2, finalPosition + 0.01f, factor));
    if (factor >= 0.95f && closeEffect_ && !closeEffect_->IsActiveSelf()) {
        closeEffect_->SetPosition(MoveTowards(hitPosition_, CameraManager::Instance()->Owner().Position(), 1));
        closeEffect_->SetActive(true);
    }
    if (factor >= 1) ShowDelimiters(false);
}

// --- A shot

void CrossbarChallengeManager::OnShotStart() {
    if (!challengeOngoing_) return;
    Show(hitEffect_, false);
    Show(closeEffect_, false);
    hasScored_ = false;
    isShooting_ = isFlying_ = true;
}

bool CrossbarChallengeManager::EvaluateHit(const Vector3& ballPosition, const Vector3& hitPosition,
                                           const engine::Collider& hitCollider) {
    const bool isBar =
        std::ranges::any_of(crossbarColliders, [&](const auto& bar) { return bar.Get() == &hitCollider; });
    if (!challengeOngoing_ || !isBar) return false;
    hitPosition_ = hitPosition;
    if (hitEffect_) {
        hitEffect_->SetPosition(hitPosition);
        hitEffect_->LookAt(ballPosition);
        hitEffect_->SetActive(true);
    }
    const float share = std::abs(Dot(ballPosition - leftEnd_, bar_) / bar_.SqrLength());
    if (std::abs(share - activeCenter_) > activeLength_ / 2 + hitTolerance) return false;
    if (std::exchange(hasScored_, true)) return true;
    hitTime_ = TimeManager::time();
    hitShare_ = share;
    ProcessPoint(ballPosition);
    return true;
}

void CrossbarChallengeManager::ProcessPoint(const Vector3& ballPosition) const {
    if (UIIngamePage* page = GameplayManager::Page()) {
        page->SetPlayerHits(page->PlayerHits() + 1);
        page->UpdateTexts();
        page->HideNotices();  // a ball that bounces off the bar may be taken for a miss first
        page->ShowPlayerPointsNotice(1, 0, {ballPosition, {}, 0, nullptr, TargetPart::Outer, false});
    }
    GameAudioManager& audio = *GameAudioManager::Instance();
    audio.PlaySound("medal_bronze", false);
    if (leftDelimiter_->IsActiveSelf()) audio.PlaySound("bar_challenge", 0.5f);
    if (CrowdManager* crowd = CrowdManager::Get()) crowd->OnPlayerHitTarget(true);
}

void CrossbarChallengeManager::OnFlyingTimeEnded() {
    if (!challengeOngoing_ || !std::exchange(isFlying_, false) || hasScored_) return;
    if (UIIngamePage* page = GameplayManager::Page())
        page->ShowGeneralNotice("ingame_miss", UIIngamePage::GeneralNoticeTypes::Negative, 1);
}

void CrossbarChallengeManager::OnShotEnd() {
    if (!challengeOngoing_ || !std::exchange(isShooting_, false) || !hasScored_) return;
    if (UIIngamePage* page = GameplayManager::Page()) page->HidePlayerPointsNotice();
    StateData& data = GameplayManager::Get()->GetStateData();
    data.playerShots->MoveToNextPosition(data, true);
}
