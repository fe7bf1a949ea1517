#pragma once
// Listeners in the order of their subscription. They may come and go while they are told; components that are destroyed
// leave by themselves.
#include <algorithm>
#include <vector>

#include "core/events/ListenerRef.h"

template <class Listener>
class ListenerList {
public:
    void Add(Listener* listener) {
        Remove(nullptr);  // those that are destroyed
        if (!Has(listener)) all_.push_back(listener);
    }
    void Remove(Listener* listener) { std::erase(all_, listener); }

    template <class Method, class... Arguments>
    void Tell(Method method, const Arguments&... arguments) const {
        for (const ListenerRef<Listener>& each : std::vector(all_))
            if (Listener* listener = each.Get(); listener && Has(listener)) (listener->*method)(arguments...);
    }

private:
    bool Has(Listener* listener) const { return std::ranges::count(all_, listener, &ListenerRef<Listener>::Get) > 0; }

    std::vector<ListenerRef<Listener>> all_;
};
