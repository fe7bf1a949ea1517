#include "promotions/game/VazizoPromotions.h"

#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"

static const auto type = engine::Describe<VazizoPromotions>("VazizoPromotions");
static engine::PerRun<engine::Ref<VazizoPromotions>> instance;

VazizoPromotions* VazizoPromotions::Instance() {
    return *instance;
}

void VazizoPromotions::OnCreate() {
    *instance = this;
}
