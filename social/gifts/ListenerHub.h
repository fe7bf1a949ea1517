#pragma once
#include <algorithm>
#include <vector>

#include "engine/scene/Ref.h"

// Components that listen through an interface. Each is notified once, however often it was added, and no more after it
// is destroyed. Listeners may add and remove listeners: that takes effect at the next notification.
template <class Listener>
class ListenerHub {
public:
    template <class Component>
    void AddListener(Component* listener) {
        std::erase_if(entries_, [](const Entry& entry) { return !entry.alive; });
        if (!std::ranges::count(entries_, static_cast<Listener*>(listener), &Entry::listener))
            entries_.push_back({listener, listener});
    }
    void RemoveListener(const Listener* listener) {
        std::erase_if(entries_, [&](const Entry& entry) { return entry.listener == listener; });
    }

    template <class... Args>
    void Notify(void (Listener::*method)(Args...), Args... args) const {
        for (const Entry& entry : std::vector(entries_))
            if (entry.alive) (entry.listener->*method)(args...);
    }

private:
    struct Entry {
        engine::Ref<const engine::Entity> alive;
        Listener* listener;
    };
    std::vector<Entry> entries_;
};
