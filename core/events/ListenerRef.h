#pragma once
#include "engine/scene/Ref.h"

// A pointer to a listener. If the listener is a component, it reads as nullptr once the component is destroyed.
// Unsubscribing in OnEnd isn't enough for that: OnEnd isn't called for a component that was never active.
template <class Listener>
class ListenerRef {
public:
    ListenerRef(Listener* listener) : listener_(listener) {
        if (const auto* entity = dynamic_cast<const engine::Entity*>(listener)) handle_ = entity->SelfHandle();
    }
    Listener* Get() const { return handle_.generation == 0 || engine::Entity::Alive(handle_) ? listener_ : nullptr; }
    bool operator==(const Listener* other) const { return Get() == other; }

private:
    Listener* listener_;
    engine::Handle handle_;  // empty if it isn't a component
};
