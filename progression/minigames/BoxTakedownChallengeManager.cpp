#include "progression/minigames/BoxTakedownChallengeManager.h"

#include <algorithm>
#include <utility>

#include "app/sound/GameAudioManager.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "match/GameplayManager.h"
#include "progression/minigames/IBoxTakedownPlayableEntity.h"
#include "progression/minigames/MinigameBox.h"
#include "screens/match/ingame/ScorePlusContainer.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"
#include "ui/Show.h"

using engine::Vector3;

DESCRIBE(BoxTakedownChallengeManager) {
    FIELDS(boxSets, boxesSetContainer, goalObj, playingEntityObj, hitEffect, waitTimeBeforeRespawn,
           checkLoseConditionWaitTime, Points);
    METHODS(ChallengeOngoing, LastLost);
}

IBoxTakedownPlayableEntity& BoxTakedownChallengeManager::Ball() const {
    return *playingEntityObj->Get<IBoxTakedownPlayableEntity>();
}

// --- The challenge

void BoxTakedownChallengeManager::Configure(const MiniGameData& gameData) {
    StopAllRoutines();
    minigameData_ = gameData;
    challengeOngoing_ = shotIsOver_ = handledCustomCollisionThisShot_ = true;
    lastLoseReason_.reset();
    shouldCheckLoseCondition_ = lastWon_ = lastLost_ = lastLoseNotice_ = false;
    Points = 0;
    currentSetIndex_ = engine::Random::Shared().Range(0, SetCount());
    Ball().OnChallengeStarting();
}

void BoxTakedownChallengeManager::StartChallenge() {
    InstantiateNewSet(false);
    Show(goalObj, false);
    Show(this, true);
    Ball().OnChallengeStart();
}

void BoxTakedownChallengeManager::EndChallenge() {
    StopAllRoutines();
    challengeOngoing_ = shouldCheckLoseCondition_ = false;
    Show(goalObj, true);
    FreeCurrentSet();
    Ball().OnChallengeEnded();
    if (UIIngamePage* page = GameplayManager::Page()) page->scorePlusContainer->ClearInstantiated();
}

void BoxTakedownChallengeManager::OnFrame() {
    if (!challengeOngoing_) return;
    UpdatePendingLoss();
    if (challengeOngoing_ && std::exchange(shouldSpawnSet_, false)) SpawnSet();
}

// --- Sets of boxes

void BoxTakedownChallengeManager::CheckSpawnCondition() {
    const auto mustStay = [](const MinigameBox* box) { return box->ShouldntFall() || box->HoldsRed(); };
    if (GameplayManager::Get()->IsMinigameEnded()) return;  // the last box has fallen
    if (currentBoxSet_ && std::ranges::all_of(activeBoxes_, mustStay)) InstantiateNewSet(false);
}

void BoxTakedownChallengeManager::InstantiateNewSet(bool useSameShape) {
    constexpr int kMostDraws = 50;
    FreeCurrentSet();
    shouldSpawnSet_ = true;
    if (useSameShape) return;
    if (minigameData_.boxTakedownConfig.useSequence) {
        if (++currentSetIndex_ >= SetCount()) currentSetIndex_ = 0;
    } else {
        int next = engine::Random::Shared().Range(0, SetCount());
        for (int draws = 0; next == currentSetIndex_ && SetCount() > 1 && draws < kMostDraws; ++draws)
            next = engine::Random::Shared().Range(0, SetCount());
        currentSetIndex_ = next;
    }
    if (minigameData_.useWind) GameplayManager::Get()->NewWind();
}

// Names without a template are skipped.
void BoxTakedownChallengeManager::SpawnSet() {
    const std::vector<std::string>& names = minigameData_.boxTakedownConfig.boxTakedownSets;
    for (int i = 0; i < SetCount() && !currentBoxSet_; ++i)
        for (const Object& set : boxSets)
            if (engine::SameIgnoringCase(set->Name(), names[(currentSetIndex_ + i) % SetCount()]))
                currentBoxSet_ = engine::World::Clone(*set, boxesSetContainer);
    if (!currentBoxSet_) {
        engine::Log::Error("the stage names no set of boxes that there is");
        return LoseFeedback(false, 0);
    }
    currentBoxSet_->SetActive(true);
    for (MinigameBox* box : currentBoxSet_->GetAllBelow<MinigameBox>())
        if (!box->IsBase()) activeBoxes_.emplace_back(box);
}

void BoxTakedownChallengeManager::FreeCurrentSet() {
    if (!currentBoxSet_) return;
    activeBoxes_.clear();
    markedBoxes_.clear();
    currentBoxSet_->SetActive(false);
    std::exchange(currentBoxSet_, {})->Destroy();
}

bool BoxTakedownChallengeManager::AreThereMovingBoxes() const {
    return std::ranges::any_of(activeBoxes_, [](const MinigameBox* box) { return box->IsMoving(); });
}

// --- A shot

void BoxTakedownChallengeManager::OnShotStart() {
    if (!challengeOngoing_) return;
    firstHitThisShot_ = true;
    shotIsOver_ = shotHasCostLife_ = handledCustomCollisionThisShot_ = false;
    hittedBoxes_.clear();
    Ball().OnShotStarting();
    for (MinigameBox* box : std::exchange(markedBoxes_, {})) box->SetKinematic(false);
    Ball().SetColliderActive(false);
    previousEntityPosition_ = Ball().GetEntityPosition();
}

// The boxes that a ray meets within 5 metres, the nearest first.
static std::vector<engine::RayHit> BoxesAlong(const engine::Ray& ray) {
    auto hits =
        engine::Physics::RaycastAll(ray, 5, {engine::Layers::Mask("Hittable")}, engine::Physics::Triggers::Pass);
    std::erase_if(hits, [](const engine::RayHit& hit) { return !hit.collider->Get<MinigameBox>(); });
    return hits;
}

std::optional<engine::RayHit> BoxTakedownChallengeManager::FireRayCast(const Vector3& previous, const Vector3& current,
                                                                       const Vector3& offset) {
    constexpr float minDistToConsider = 1;  // metres
    const Vector3 way = current - previous;
    const auto hits = BoxesAlong({previous + offset, way.Normalized()});
    if (hits.empty() || hits[0].distance > std::max(minDistToConsider, way.Length())) return {};
    return hits[0];
}

// A fast ball would pass through a box between two steps: it is put against the one that it is about to hit.
void BoxTakedownChallengeManager::OnFixedStep() {
    constexpr float r = 0.126f;  // the ball's radius
    if (!challengeOngoing_) return;
    const Vector3 position = Ball().GetEntityPosition();
    for (const Vector3& offset : {Vector3{}, {0, r, 0}, {0, -r, 0}, {-r, 0, 0}, {r, 0, 0}}) {
        if (handledCustomCollisionThisShot_) break;
        if (const auto hit = FireRayCast(previousEntityPosition_, position, offset)) {
            Ball().ForceEntityPosition(hit->point - offset);
            Ball().SetColliderActive(true);
            handledCustomCollisionThisShot_ = true;
            // Both are kinematic, so the physics engine wouldn't report the contact.
            if (auto* box = hit->collider->Get<MinigameBox>(); box->IsBase()) OnBoxHit({.normal = hit->normal}, *box);
        }
    }
    previousEntityPosition_ = position;
}

void BoxTakedownChallengeManager::OnBoxHit(const engine::Contact& collision, MinigameBox& box) {
    if (shotIsOver_ || (box.IsBase() && !firstHitThisShot_)) return;
    Ball().OnBoxHit(collision.normal, box.IsBase(), firstHitThisShot_);
    if (!judging_.IsRunning()) judging_ = StartRoutine(JudgeShot());
    GameAudioManager::Instance()->PlaySound("rebound", 0.5f);
    GameAudioManager::Instance()->PlaySound("wall_impact", 0.5f);
    if (std::exchange(firstHitThisShot_, false)) {
        HoldRedsBelow(box);
        ShowFirstHit(box);
    }
    if (!box.IsOnGround()) hittedBoxes_.emplace_back(&box);
}

// If the ball hits well above a red box, that box and those below it stay in place.
void BoxTakedownChallengeManager::HoldRedsBelow(const MinigameBox& touched) {
    const auto hold = [this](MinigameBox* box) {
        box->SetKinematic(true);
        markedBoxes_.emplace_back(box);
    };
    for (MinigameBox* red : activeBoxes_) {
        const Vector3 place = red->Owner().Position();
        if (!red->ShouldntFall() || touched.Owner().Position().y - place.y <= 0.6f) continue;
        hold(red);
        for (const engine::RayHit& hit : BoxesAlong({place, -Vector3::Up()}))
            if (auto* below = hit.collider->Get<MinigameBox>(); !below->IsBase()) hold(below);
    }
}

void BoxTakedownChallengeManager::ShowFirstHit(const MinigameBox& box) {
    GameplayManager::Get()->mainCamera->shake()->RandomShake(0.12f, 4, 0.3f);
    if (!hitEffect) return;
    if (!cachedHitEffect_) cachedHitEffect_ = engine::World::Clone(*hitEffect, &Owner())->Get<engine::ParticleSystem>();
    cachedHitEffect_->Owner().SetPosition(Ball().GetPreviousEntityPosition());
    cachedHitEffect_->Owner().SetRotation(box.Owner().Rotation());
    cachedHitEffect_->Play();
}

engine::Routine BoxTakedownChallengeManager::JudgeShot() {
    constexpr float kLongestFall = 2.3f, kStep = 0.1f;  // seconds
    co_await engine::Seconds(waitTimeBeforeRespawn);
    for (float waited = 0; AreThereMovingBoxes() && waited <= kLongestFall; waited += kStep)
        co_await engine::Seconds(kStep);
    const MinigameBox* first = hittedBoxes_.empty() ? nullptr : hittedBoxes_[0].Get();
    if (!first || first->ShouldntFall() || first->IsBase())
        OnShotMiss();
    else
        EndShot();
}

// Costs a life, but not after a win: a shot that counts as a miss may have knocked down the last box.
void BoxTakedownChallengeManager::OnShotMiss() {
    if (minigameData_.useLifesLimit && !lastWon_ && !std::exchange(shotHasCostLife_, true)) TakeLife();
    StartRoutine(EndShotNextFrame());
}

// The ball reports a miss in the middle of its step. If EndShot put it back at once, the rest of the step would move it
// again.
engine::Routine BoxTakedownChallengeManager::EndShotNextFrame() {
    co_await engine::NextFrame();
    EndShot();
}

void BoxTakedownChallengeManager::EndShot() {
    if (std::exchange(shotIsOver_, true) || !challengeOngoing_) return;
    handledCustomCollisionThisShot_ = true;
    judging_.Stop();
    Ball().OnShotEnded();
    OnShotEnded.Invoke();
}
