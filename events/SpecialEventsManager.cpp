#include "events/SpecialEventsManager.h"

#include "events/SpecialEventDescription.h"

DESCRIBE(SpecialEventsManager) {}

void SpecialEventsManager::Initialize(const Events& events, const CupTypes& cupTypes) {
    events_ = events;
    cupTypes_ = cupTypes;
    eventsByCupItemId_.clear();
    for (const auto& [id, event] : events) eventsByCupItemId_.Set(event->myCupItemId, event);
}
