#include "events/entry/SpecialEventActivable.h"

#include "events/ActiveEventState.h"
#include "events/SpecialEventsManager.h"
#include "ui/Show.h"

DESCRIBE(SpecialEventActivable) {
    FIELDS(content);
}
DESCRIBE(SpecialEventItemActivator) {
    FIELDS(withEvent, withoutEvent, eventId, onlyOnGoing);
}

static std::shared_ptr<ActiveEventState> EventThatIsOn() {
    const SpecialEventsManager* manager = SpecialEventsManager::Get();
    return manager ? manager->GetActiveEvent() : nullptr;
}

void SpecialEventActivable::OnEnable() {
    const auto event = EventThatIsOn();
    Show(content, event && !event->IsInUIEndedState());
}

void SpecialEventItemActivator::OnEnable() {
    const auto event = EventThatIsOn();
    const bool matches = event && event->thisEventId == eventId && (!onlyOnGoing || event->IsInOngoingState(false));
    Show(withEvent, matches);
    Show(withoutEvent, !matches);
}
