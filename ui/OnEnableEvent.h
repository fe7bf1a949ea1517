#pragma once
// Raises an event when its object is shown or hidden.
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class OnEnableEvent : public engine::Component {
public:
    engine::Event<engine::SceneObject*> OnObjectEnable, OnObjectDisable;

    void OnEnable() override { OnObjectEnable.Invoke(&Owner()); }
    void OnDisable() override { OnObjectDisable.Invoke(&Owner()); }
};
