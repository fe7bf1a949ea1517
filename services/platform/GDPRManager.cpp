#include "services/platform/GDPRManager.h"

#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"

DESCRIBE(ZazudoVURO) {}

ZazudoVURO* ZazudoVURO::Instance() {
    return *engine::instanceOf<ZazudoVURO>;
}

void ZazudoVURO::OnCreate() {
    *engine::instanceOf<ZazudoVURO> = this;
}
