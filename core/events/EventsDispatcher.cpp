#include "core/events/EventsDispatcher.h"

#include <algorithm>

#include "engine/scene/PerRun.h"

EventsDispatcher& EventsDispatcher::Get() {
    static engine::PerRun<EventsDispatcher> instance;
    return *instance;
}

void EventsDispatcher::Add(Event& event, Listener listener) {
    for (const Listener& other : event.listeners)
        if (other.Is(listener)) return;
    event.listeners.push_back(std::move(listener));
}

void EventsDispatcher::Remove(Event& event, const Listener& listener) {
    std::erase_if(event.listeners, [&](const Listener& other) { return other.Is(listener); });
}

void EventsDispatcher::Raise(Event& event, std::any values) {
    std::erase_if(event.listeners, [](const Listener& listener) { return !listener.target; });
    if (event.listeners.empty()) {
        if (!event.pending.has_value()) event.pending = std::move(values);
        return;
    }
    std::vector<Listener> listeners = event.listeners;  // a copy: they may change the list
    for (const Listener& listener : listeners) listener.call(values);
}
