#include "physics/targets/TargetBase.h"

#include "engine/draw/Renderer.h"
#include "match/StateData.h"
#include "match/Vazizo.h"
#include "physics/targets/TargetsManager.h"
#include "physics/targets/TargetsUtils.h"
#include "stage/camera/CameraManager.h"

using engine::Vector3;

DESCRIBE(TargetBase) {
    FIELDS(lookAtPlayer);
}

const TargetBase::TypeData& TargetBase::GetTypeData(TargetType type) {
    constexpr int anywhere = 0xFF, low = 1, high = 4;
    // Bullseyes keep the cells above and below them free.
    static constexpr TypeData types[] = {
        {TargetClass::Movable, true, true, false, anywhere, anywhere, 0, -1, 1, 3},
        {TargetClass::Placeable, true, true, false, anywhere, high, 0, 0, 1, 1},
        {TargetClass::Placeable, true, true, false, anywhere, low, 0, 0, 1, 1},
        {TargetClass::Static, false, false, false, 0x10, high, 0, -1, 1, 2},
        {TargetClass::Static, false, false, false, 0x01, high, 0, -1, 1, 2},
        {TargetClass::Animated, true, true, false, anywhere, anywhere, 0, -1, 1, 3},
        {TargetClass::Movable, true, true, false, anywhere, anywhere, 0, -1, 1, 3},
    };
    return types[static_cast<size_t>(type)];
}

Vector3 TargetBase::ToWorld(engine::Vector2 inGoals) {
    const TargetsManager* manager = TargetsManager::Get();
    Vector3 place = {inGoals.x * Vazizo::kGoalWidth, inGoals.y * Vazizo::kGoalHeight, 0};
    return manager && manager->goalCenter ? manager->goalCenter->ToWorld(place) : place;
}

void TargetBase::Setup(const TargetSetup& setup) {
    setup_ = setup;
    uniqueId = setup.id;
    spawnTime = setup.spawnTime;
    targetType = setup.type;
    hasBeenHitted = false;
    cellColumn = cellRow = moveDistance = moveYDistance = 0;
    if (GetTypeData(targetType).classType != TargetClass::Static) Owner().SetPosition(ToWorld(setup.start));
}

void TargetBase::OnUpdate(StateData& data) {
    if (lookAtPlayer && data.cameraManager)
        Owner().SetRotation(engine::Quaternion::LookRotation(-data.cameraManager->Owner().Forward()));
}

void TargetBase::Reset() {
    if (auto* renderer = Owner().GetBelow<engine::Renderer>()) renderer->SetEnabled(true);
    tookBy = 0;
}

bool TargetBase::TookBy(int playerId) {
    return std::exchange(tookBy, tookBy | 1 << playerId) == 0;
}

void TargetBase::Free() {
    uniqueId = -1;
    poolCollection.Free(*this);
}

void TargetBase::Hide() {
    if (auto* renderer = Owner().GetBelow<engine::Renderer>()) renderer->SetEnabled(false);
    ShowRail(false);
}

// --- Pooling

void TargetBase::OnInstantiation() {
    engine::World::Keep(Owner());
}

void TargetBase::OnRequested() {
    Reset();
    StopAllRoutines();
    StartRoutine(TargetsUtils::FadeInTarget(Owner().GetBelow<engine::Renderer>()));
}
