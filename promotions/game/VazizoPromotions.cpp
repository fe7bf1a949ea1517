#include "promotions/game/VazizoPromotions.h"

#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"

DESCRIBE(VazizoPromotions) {}

VazizoPromotions* VazizoPromotions::Instance() {
    return *engine::instanceOf<VazizoPromotions>;
}

void VazizoPromotions::OnCreate() {
    *engine::instanceOf<VazizoPromotions> = this;
}
