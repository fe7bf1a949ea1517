#include "services/GDPRManager.h"

#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"

static const auto type = engine::Describe<ZazudoVURO>("ZazudoVURO");
static engine::PerRun<engine::Ref<ZazudoVURO>> instance;

ZazudoVURO* ZazudoVURO::Instance() {
    return *instance;
}

void ZazudoVURO::OnCreate() {
    *instance = this;
}
