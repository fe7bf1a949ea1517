#include "promotions/game/offers/VazizoPom.h"

#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(VazizoPom) {}

VazizoPom* VazizoPom::Instance() {
    return *engine::instanceOf<VazizoPom>;
}

void VazizoPom::OnCreate() {
    *engine::instanceOf<VazizoPom> = this;
    engine::World::Keep(Owner());
}
