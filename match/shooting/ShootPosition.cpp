#include "match/shooting/ShootPosition.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "match/GameplayManager.h"
#include "match/SceneNames.h"
#include "match/shooting/PlayerShots.h"
#include "match/shooting/ShootPositionsGroup.h"
#include "match/Vazizo.h"
#include "physics/crossbar/CrossbarChallengeManager.h"

using engine::SceneObject;
using engine::Vector3;

DESCRIBE(ShootPosition) {
    FIELDS(index, canMovePenaltyPoint, grass, prev, next);
}

void ShootPosition::OnCreate() {
    if (grass) grass->SetActive(false);
}

static bool IsLocal(const StateData& stateData, int playerId) {
    return stateData.playerShots && stateData.playerShots->playerId == playerId;
}

// Ids come from the server, so they are limited to 0 and 1.
static int BitOf(int playerId) {
    return 1 << (playerId & 1);
}

ShootPosition::Offset ShootPosition::PlacePlayer(const StateData& stateData, int playerId) {
    if (CrossbarChallengeManager* crossbar = CrossbarChallengeManager::Running()) crossbar->OnStep();
    flags_ |= BitOf(playerId);
    return OffsetOf(stateData, playerId);
}

ShootPosition::Offset ShootPosition::OffsetOf(const StateData& stateData, int playerId) const {
    if (IsLocal(stateData, playerId) || !stateData.HasTargets()) return {};
    const auto* group = Owner().GetAbove<ShootPositionsGroup>();
    ShotDistance distance = group ? group->distance : ShotDistance::Near;
    float aside = distance == ShotDistance::Near ? 2.8f : distance == ShotDistance::Mid ? 2.24f : 1.88f;
    if (stateData.useWall) aside -= 0.5f;
    return {Vazizo::KickingSide() == Vazizo::ShootPosition::right ? aside : -aside, -0.2f};
}

void ShootPosition::RemovePlayer(int playerId) {
    flags_ &= ~BitOf(playerId);
}

void ShootPosition::ResetFlags() {
    flags_ = 0;
}

static void MoveOnGround(SceneObject* object, const Vector3& place) {
    if (object) object->SetPosition({place.x, object->Position().y, place.z});
}

Vector3 ShootPosition::GetPosition(const SceneObject& goalCenter, const Offset& offset, int playerId) {
    Vector3 goal = goalCenter.Position();
    Vector3 place = goal + engine::Quaternion::Euler(0, offset.angle, 0) * (Owner().Position() - goal) +
                    Owner().Forward() * offset.distance;
    GameplayManager* manager = GameplayManager::Get();
    if (manager && IsLocal(manager->GetStateData(), playerId)) {
        if (canMovePenaltyPoint) MoveOnGround(engine::World::FindWithTag(tags::kPenaltyPoint), place);
        MoveOnGround(grass, place);
    }
    return place;
}
