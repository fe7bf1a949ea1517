#include "promotions/game/panels/VazizoPromotionsActivableByEvent.h"

#include "engine/scene/Type.h"
#include "events/SpecialEventsManager.h"
#include "ui/Show.h"

DESCRIBE(VazizoPromotionsActivableByEvent) {
    FIELDS(activable);
}

void VazizoPromotionsActivableByEvent::SetupCustomGfx() {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    Show(activable, events && events->HasActiveEvent());
}
