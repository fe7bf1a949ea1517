#pragma once
// Named events with up to three arguments. An event that nobody listens to yet is kept, with its first arguments, and
// reaches everyone who subscribes later. Events with the same name but other types of arguments are different events.
//
//     EventsDispatcher::Get().Subscribe("goal", this, &Crowd::OnGoal);
//     EventsDispatcher::Get().Invoke("goal", 3);
#include <any>
#include <functional>
#include <map>
#include <string>
#include <tuple>
#include <typeindex>
#include <vector>

#include "engine/scene/Ref.h"

class EventsDispatcher {
public:
    static EventsDispatcher& Get();

    // Subscribing the same method of the same object again changes nothing. Destroyed objects are skipped.
    template <class T, class C, class... A>
    void Subscribe(const std::string& name, T* target, void (C::*method)(A...)) {
        Event& event = EventOf<std::decay_t<A>...>(name);
        Call call = [target = engine::Ref<T>(target), method](const std::any& values) {
            auto invoke = [&](const auto&... v) { (target->*method)(v...); };
            if (target) std::apply(invoke, *std::any_cast<std::tuple<std::decay_t<A>...>>(&values));
        };
        if (event.pending.has_value()) call(event.pending);
        Add(event, {target, std::any(method), Same<decltype(method)>, std::move(call)});
    }

    template <class T, class C, class... A>
    void Unsubscribe(const std::string& name, T* target, void (C::*method)(A...)) {
        Remove(EventOf<std::decay_t<A>...>(name), {target, std::any(method), Same<decltype(method)>, {}});
    }

    template <class... A>
    void Invoke(const std::string& name, const A&... values) {
        static_assert(sizeof...(A) <= 3);
        Raise(EventOf<Stored<A>...>(name), std::tuple<Stored<A>...>(values...));
    }

private:
    using Call = std::function<void(const std::any& values)>;
    struct Listener {
        engine::Ref<engine::Entity> target;
        std::any method;
        bool (*same)(const std::any&, const std::any&);
        Call call;
        bool Is(const Listener& other) const { return target == other.target && same(method, other.method); }
    };
    struct Event {
        std::vector<Listener> listeners;
        std::any pending;
    };

    template <class A>  // string literals are stored as std::string
    using Stored = std::conditional_t<std::is_convertible_v<A, const char*>, std::string, std::decay_t<A>>;
    template <class M>
    static bool Same(const std::any& a, const std::any& b) {
        const M *left = std::any_cast<M>(&a), *right = std::any_cast<M>(&b);
        return left && right && *left == *right;
    }
    template <class... A>
    Event& EventOf(const std::string& name) {
        return events_[{name, typeid(std::tuple<A...>)}];
    }

    static void Add(Event& event, Listener listener);
    static void Remove(Event& event, const Listener& listener);
    static void Raise(Event& event, std::any values);

    std::map<std::pair<std::string, std::type_index>, Event> events_;
};
