#pragma once
// Components that show or hide objects depending on the active event. They check it only when they are enabled.
#include "engine/scene/Component.h"

// Shows `content` if an event is announced or can be played.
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
