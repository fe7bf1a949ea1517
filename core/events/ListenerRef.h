#pragma once
#include "engine/scene/Ref.h"

// A listener that may be a component: once that is destroyed, it reads as none, whether it has unsubscribed or not. One
// that was never active is not told of its end.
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
