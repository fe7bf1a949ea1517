#pragma once
#include "engine/scene/Ref.h"

// A listener that may be a component, and then reads as none once that is destroyed. It can't rely on unsubscribing in
// OnEnd, which isn't called for a component that was never active.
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
    engine::Handle handle_;  // none for what isn't a component
};
