#include "promotions/game/VazizoPom.h"

#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

static const auto type = engine::Describe<VazizoPom>("VazizoPom");
static engine::PerRun<engine::Ref<VazizoPom>> instance;

VazizoPom* VazizoPom::Instance() {
    return *instance;
}

void VazizoPom::OnCreate() {
    *instance = this;
    engine::World::Keep(Owner());
}
