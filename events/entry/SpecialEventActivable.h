#pragma once
// Show or hide objects by the event that is on. They look at it whenever they become active.
#include "engine/scene/Component.h"

// Its content shows while any event can be played, or is to come.
class SpecialEventActivable : public engine::Component {
public:
    engine::Ref<engine::SceneObject> content;

    void OnEnable() override;
};

// Shows one of two objects, by whether a certain event is on.
class SpecialEventItemActivator : public engine::Component {
public:
    engine::Ref<engine::SceneObject> withEvent, withoutEvent;  // each is optional
    int eventId = 0;
    bool onlyOnGoing = false;  // not while it is only announced

    void OnEnable() override;
};
