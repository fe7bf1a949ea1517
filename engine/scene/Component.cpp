#include "engine/scene/Component.h"

#include "engine/scene/RoutineTask.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/WorldState.h"

namespace engine {

DESCRIBE(Component) {}

Component::Component() = default;
Component::~Component() = default;

std::string Component::Description() const {
    return Str(type_->Name(), " on ", owner_->Path());
}

void Component::SetEnabled(bool enabled) {
    if (enabled_ == enabled) return;
    enabled_ = enabled;
    if (!created_) return;
    if (enabled)
        GoLive();
    else
        GoQuiet();
}

void Component::GoLive() {
    if (!IsAlive() || !owner_->IsActive()) return;
    if (!created_) {
        created_ = true;
        BeforeCreate();
        Guarded(*this, "OnCreate", [&] { OnCreate(); });
    }
    if (!IsAlive() || !enabled_ || live_ || !owner_->IsActive()) return;
    live_ = true;
    WorldState& world = WorldState::Get();
    if (!started_) world.starting.emplace_back(this);
    if (type_->HasFixedStep()) world.fixedSteps.Add(this);
    if (type_->HasFrame()) world.frames.Add(this);
    if (type_->HasLateFrame()) world.lateFrames.Add(this);
    Guarded(*this, "OnEnable", [&] { OnEnable(); });
}

void Component::GoQuiet() {
    if (!live_) return;
    live_ = false;
    WorldState::Get().quiet = true;
    Guarded(*this, "OnDisable", [&] { OnDisable(); });
}

void Component::End() {
    if (!IsAlive()) return;
    GoQuiet();
    RoutineTask::StopAll(*this);
    if (created_) {
        BeforeEnd();
        Guarded(*this, "OnEnd", [&] { OnEnd(); });
    }
    Expire();
    for (Component*& slot : owner_->components_)
        if (slot == this) slot = nullptr;
    WorldState::Get().dead.emplace_back(this);
}

void Component::Destroy() {
    WorldState::Get().toDestroy.emplace_back(this);
}
void Component::DestroyNow() {
    End();
}

}  // namespace engine
