#include "physics/targets/TargetCheck.h"

#include <algorithm>

#include "engine/draw/Renderer.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Type.h"
#include "physics/targets/TargetsManager.h"

DESCRIBE(TargetCheck) {
    FIELDS(layerM);
}

void TargetCheck::OnEnable() {
    StartRoutine(CheckWhenItStands());
}

engine::Routine TargetCheck::CheckWhenItStands() {
    co_await engine::NextFrame();  // the pool activates it before it is put in its place
    auto isSeen = [](const engine::Collider* collider) {
        auto* renderer = collider->Owner().GetBelow<engine::Renderer>();
        return renderer && renderer->IsEnabled();
    };
    const TargetBase* target = Get<TargetBase>();
    TargetsManager* manager = TargetsManager::Get();
    if (!target || !manager || target->uniqueId == -1) co_return;
    auto here = engine::Physics::OverlapSphere(Owner().Position(), Owner().Scale().x * 0.5f, layerM);
    if (std::count_if(here.begin(), here.end(), isSeen) > 1) manager->FreeTargetById(target->uniqueId);
}
