#pragma once
// An event that can't be played any more, but is still shown for a while.
#include <memory>

#include "engine/scene/Event.h"

struct SpecialEventDescription;

class VisibleEventState {
public:
    int thisEventId;
    std::shared_ptr<SpecialEventDescription> thisEvent;
    float secsToEndOfVisibility;                                   // -1 or below: it doesn't run out
    engine::Event<VisibleEventState*> OnVisibleEventStateUpdated;  // when it has run out

    VisibleEventState(int id, float seconds) : thisEventId(id), secsToEndOfVisibility(seconds) {}

    void UpdateTimers(float elapsed);  // the manager may drop the state: hold a reference meanwhile
};
