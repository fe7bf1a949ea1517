#include "analytics/VazizoPandrel.h"

#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"

DESCRIBE(VazizoPandrel) {}

VazizoPandrel* VazizoPandrel::Instance() {
    return *engine::instanceOf<VazizoPandrel>;
}

void VazizoPandrel::OnCreate() {
    *engine::instanceOf<VazizoPandrel> = this;
}
