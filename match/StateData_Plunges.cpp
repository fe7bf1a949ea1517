// The queue of a remote keeper's dives, adapted to the ball's flight on this machine.
#include <algorithm>
#include <cmath>

#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperBehaviour.h"

bool StateData::IsShotOnTarget() const {
    const engine::Vector3& target = playerShots->lastShot.finalTarget;
    return std::abs(target.x) < 0.6f * Vazizo::kGoalWidth && std::abs(target.y) * 0.95f < Vazizo::kGoalHeight;
}

// Seconds from the start of the dive's clip until the keeper meets the ball.
float StateData::ContactTime(const PlungeData& plunge) const {
    return otherGoalkeeper->animations[static_cast<size_t>(plunge.animationId)]
        .hitboxes[static_cast<size_t>(plunge.hitboxId)]
        .Time();
}

// Makes a save start earlier or play faster, so that it meets the ball. False when neither is enough.
bool StateData::FitSave(PlungeData& plunge) {
    const GoalkeeperAnimation& dive = otherGoalkeeper->animations[static_cast<size_t>(plunge.animationId)];
    const float flight = otherGoalkeeper->gkPlaneBallIntersectTime, arrival = ballPhysics->startShotMatchTime + flight;
    const float now = GameplayManager::Get()->GetMatchTime(), contact = ContactTime(plunge);
    plunge.timestamp = std::min(arrival - contact / plunge.speed, plunge.timestamp);
    plunge.deltaMovement = otherGoalkeeper->CalculateNewDisplacement(plunge.animationId, plunge.hitboxId);
    if (now <= plunge.timestamp) return true;
    const float speed = std::max(contact / (arrival - now), 0.8f * dive.minSpeed);
    if (!(speed <= 1.25f * dive.maxSpeed) || ballPhysics->shotTime() >= flight) return false;
    plunge.speed = speed;
    return true;
}

// The timestamp of a dive that misses counts from the kick. False when the dive would come visibly too late.
bool StateData::FitMiss(PlungeData& plunge) const {
    GameplayManager& match = *GameplayManager::Get();
    plunge.timestamp += ballPhysics->startShotMatchTime;
    const float late = match.GetMatchTime() - plunge.timestamp;
    return late <= (IsShotOnTarget() ? 0.2f : 0.3f) || match.GetPlayerState() != GameplayManager::State::Shoot;
}

std::optional<float> StateData::EnqueuePlunge(PlungeData plunge) {
    const std::vector<GoalkeeperAnimation>& dives = otherGoalkeeper->animations;
    if (plungeQueueSize == std::ssize(plungeQueue) || !(plunge.speed > 0) || std::isnan(plunge.timestamp)) return {};
    plunge.animationId = engine::Clamp(plunge.animationId, 0, static_cast<int>(dives.size()) - 1);
    const auto hitboxes = static_cast<int>(dives[static_cast<size_t>(plunge.animationId)].hitboxes.size());
    plunge.hitboxId = engine::Clamp(plunge.hitboxId, 0, hitboxes - 1);
    if (!(plunge.ballSaved ? FitSave(plunge) : FitMiss(plunge))) GameplayManager::Get()->ReplayShoot(*this);
    plungeQueue[static_cast<size_t>(plungeQueueSize++)] = plunge;
    return plunge.timestamp;
}

StateData::PlungeData StateData::DequeuePlunge() {
    if (plungeQueueSize == 0) return {.animationId = -1, .target = {}, .deltaMovement = {}};
    PlungeData plunge = plungeQueue.front();
    std::shift_left(plungeQueue.begin(), plungeQueue.end(), 1);
    --plungeQueueSize;
    const float left = otherGoalkeeper->gkPlaneBallIntersectTime - ballPhysics->shotTime();
    if (plunge.ballSaved && left > 0) plunge.speed = ContactTime(plunge) / left;
    return plunge;
}

bool StateData::ShouldDequeuePlunge(float time) const {
    return plungeQueueSize > 0 && !GameplayManager::Get()->IsReplayPending() && time >= plungeQueue.front().timestamp;
}
