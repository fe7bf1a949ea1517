#include "events/VisibleEventState.h"

#include "events/SpecialEventsManager.h"

void VisibleEventState::UpdateTimers(float elapsed) {
    const bool wasOnShow = secsToEndOfVisibility > 0;
    if (secsToEndOfVisibility > -1) secsToEndOfVisibility -= elapsed;
    if (!wasOnShow || secsToEndOfVisibility > 0) return;
    SpecialEventsManager::Get()->UnsetVisibleEvent();
    OnVisibleEventStateUpdated.Invoke(this);
}
