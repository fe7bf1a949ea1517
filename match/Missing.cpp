// Operations whose own sources are still to come: until those are linked, which then win, they do nothing. This file
// goes when nothing is missing any more.
#include "match/Wall.h"
#include "match/WallManager.h"
#include "physics/net/GoalNetPhysics.h"
#include "physics/targets/TargetBase.h"
#include "physics/targets/TargetsManager.h"

#define MISSING [[gnu::weak]]

MISSING void Wall::Setup(const WallData&) {}
MISSING engine::Vector3 Wall::GetFutureWallWorldPosition(float) const {
    return {};
}
MISSING void Wall::SmothOffsetToTime(float, float) {}
MISSING void Wall::ResetOffset() {}
MISSING void Wall::OnUpdate(StateData&) {}

MISSING void WallManager::ResetWallConfigTargetRace() {}
MISSING void WallManager::SetWallConfigTargetRace(const std::vector<int>&) {}
MISSING void WallManager::ResetWallConfigFreeKicks() {}
MISSING void WallManager::SetWallConfigFreeKicks(const std::vector<int>&) {}
MISSING void WallManager::OnStartGame(StateData&) {}
MISSING void WallManager::Setup(StateData&) {}
MISSING void WallManager::ShowWall() {}
MISSING void WallManager::ShowWall(const WallData&) {}
MISSING void WallManager::ShowWallForBotMpMatch() {}
MISSING void WallManager::ShowWallInGoalKeeper() {}
MISSING void WallManager::ResetWallCountInGK(int) {}
MISSING void WallManager::HideWall() {}
MISSING void WallManager::UpdateWalls(StateData&) {}
MISSING void WallManager::PlaceWall(const engine::Vector3&, WallPosition, const std::vector<int>&) {}

MISSING bool GoalNetPhysics::SphereCast(const engine::Vector3&, float, const engine::Vector3&, float, Hit&, bool) {
    return {};
}
MISSING bool GoalNetPhysics::IsOnPositiveSide(int, const engine::Vector3&) {
    return {};
}
MISSING engine::Vector3 GoalNetPhysics::FixPenetrationError(int, bool, const engine::Vector3&) {
    return {};
}

MISSING const TargetBase::TypeData& TargetBase::GetTypeData(TargetType) {
    static const TargetBase::TypeData none;
    return none;
}

MISSING void TargetsManager::OnStartGame(StateData&) {}
MISSING void TargetsManager::OnQuitGame() {}
MISSING void TargetsManager::UpdateTargets(StateData&) {}
MISSING void TargetsManager::OnPlayerPositionChanged() {}
MISSING void TargetsManager::cleanAllTarget() {}
MISSING void TargetsManager::freeAllTarget(bool) {}
MISSING void TargetsManager::freeRandomTarget(bool) {}
MISSING void TargetsManager::FreeTargetById(int) {}
MISSING void TargetsManager::UpdateClientState(const std::vector<vazizo::target>&, bool, bool) {}
MISSING void TargetsManager::UpdateState(const std::vector<vazizo::target>&) {}
MISSING bool TargetsManager::OnTargetTrigger(int, engine::Collider&, const engine::Vector3&, const engine::Vector3&,
                                             TargetHit&, TargetType) {
    return {};
}
MISSING bool TargetsManager::OnAngleTargetTrigger(int, engine::Collider&, const engine::Vector3&,
                                                  const engine::Vector3&, TargetHit&) {
    return {};
}
MISSING bool TargetsManager::SphereCast(int, const engine::Vector3&, const engine::Vector3&, const engine::Vector3&,
                                        TargetHit&) {
    return {};
}
MISSING std::vector<TargetBase*> TargetsManager::GetActiveTargets() const {
    return {};
}
MISSING engine::Vector3 TargetsManager::GetAutoAimOffset(int, const engine::Vector3&, float) const {
    return {};
}
MISSING void TargetsManager::addWallBlock(int) {}
MISSING void TargetsManager::removeWallBlock(int) {}
