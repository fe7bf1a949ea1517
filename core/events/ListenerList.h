#pragma once
// Listeners, called in the order of their subscription; if they have a priority, lower numbers come first. They may be
// added and removed while Tell() runs, and it calls added ones, too. Destroyed components are skipped.
#include <algorithm>
#include <vector>

#include "core/events/ListenerRef.h"

template <class Listener>
class ListenerList {
public:
    void Add(Listener* listener) {
        Remove(nullptr);  // removes destroyed ones
        if (Has(listener)) return;
        all_.insert(std::ranges::upper_bound(all_, PriorityOf(listener), {}, PriorityOf), listener);
    }
    void Remove(Listener* listener) { std::erase(all_, listener); }
    bool Has(const Listener* listener) const {
        return std::ranges::count(all_, listener, &ListenerRef<Listener>::Get) > 0;
    }

    template <class Method, class... Arguments>
    void Tell(Method method, const Arguments&... arguments) const {
        std::vector<const Listener*> told;
        while (Listener* next = FirstExcept(told)) {
            told.push_back(next);
            (next->*method)(arguments...);
        }
    }

private:
    Listener* FirstExcept(const std::vector<const Listener*>& told) const {
        for (const ListenerRef<Listener>& each : all_)
            if (Listener* listener = each.Get(); listener && !std::ranges::count(told, listener)) return listener;
        return nullptr;
    }
    static int PriorityOf(const ListenerRef<Listener>& listener) {
        if constexpr (requires { listener.Get()->GetPriority(); })
            return listener.Get()->GetPriority();
        else
            return 0;
    }

    std::vector<ListenerRef<Listener>> all_;
};
