#pragma once
// An event with listeners. Code adds them, and content binds methods by name:
//     button->onClick.Add(this, &ShopPage::OnBuy);
//     <Button onClick="ShopPage.Signal_OnBuyRelease"/>
// An event is a value: it can be moved or replaced together with its listeners. When its component is cloned, only the
// methods that were bound by name are copied.
#include <functional>
#include <optional>
#include <utility>
#include <vector>

#include "engine/scene/NamedCall.h"

namespace engine {

template <class... Args>
class Event {
public:
    using Listener = std::function<void(Args...)>;

    // Listeners are called in the order in which they were added. Returns a number for Remove().
    int Add(Listener listener) { return Add({.listener = std::move(listener)}); }
    template <class T, class R, class C, class... Taken>
    int Add(T* target, R (C::*method)(Taken...)) {  // skipped once the target is destroyed
        return Add({.target = target, .listener = [target, method](Args... args) {
                        if constexpr (sizeof...(Taken) == 0)
                            (target->*method)();
                        else
                            (target->*method)(args...);
                    }});
    }
    void Remove(int number) {
        std::erase_if(entries_, [&](const Entry& entry) { return entry.number == number; });
    }
    void Remove(const Entity* target) {  // everything that was added for it
        std::erase_if(entries_, [&](const Entry& entry) { return entry.target == target; });
    }
    void Clear() { entries_.clear(); }
    bool IsEmpty() const { return entries_.empty(); }

    // Listeners may add and remove listeners; the next Invoke() uses the new list.
    void Invoke(Args... args) const {
        const std::vector<Entry> entries = entries_;
        for (const Entry& entry : entries)
            if (entry.target || !entry.target.WasSet()) entry.listener(args...);
    }

    // The methods bound by name.
    std::vector<NamedCall> Calls() const {
        std::vector<NamedCall> calls;
        for (const Entry& entry : entries_)
            if (entry.call) calls.push_back(*entry.call);
        return calls;
    }
    void SetCalls(const std::vector<NamedCall>& calls) {
        std::erase_if(entries_, [](const Entry& entry) { return entry.call.has_value(); });
        for (const NamedCall& call : calls)
            Add({.listener =
                     [call](Args... args) {
                         if constexpr (sizeof...(Args) > 1)
                             call.Invoke(Values{Value(args)...});
                         else
                             call.Invoke(Value(args...));
                     },
                 .call = call});
    }

private:
    struct Entry {
        int number = 0;
        Ref<const Entity> target;
        Listener listener;
        std::optional<NamedCall> call;
    };
    int Add(Entry entry) {
        entry.number = ++lastNumber_;
        entries_.push_back(std::move(entry));
        return lastNumber_;
    }

    std::vector<Entry> entries_;
    int lastNumber_ = 0;
};

template <class... Args>
struct FieldTraits<Event<Args...>> {
    static bool Parse(const FieldSource& source, Event<Args...>& event) {
        std::vector<NamedCall> calls;
        bool good = ParseCalls(source, calls);
        event.SetCalls(calls);
        return good;
    }
    static std::string Text(const Event<Args...>& event) { return TextOfCalls(event.Calls()); }
    static void Redirect(Event<Args...>& event, const CloneMap& map) {
        std::vector<NamedCall> calls = event.Calls();
        for (NamedCall& call : calls) FieldTraits<NamedCall>::Redirect(call, map);
        event.Clear();
        event.SetCalls(calls);
    }
};

}  // namespace engine
