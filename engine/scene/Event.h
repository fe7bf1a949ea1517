#pragma once
// Something that others want to hear of:
//     button->onClick.Add(this, &ShopPage::OnBuy);
// An event is a value: it can be taken away with all of its listeners, and replaced.
#include <functional>
#include <utility>
#include <vector>

#include "engine/scene/Ref.h"

namespace engine {

template <class... Args>
class Event {
public:
    using Listener = std::function<void(Args...)>;

    // Listeners are called in the order in which they were added. Returns the number that removes this one.
    int Add(Listener listener) { return Add({}, std::move(listener)); }
    template <class T, class R, class C, class... Taken>
    int Add(T* target, R (C::*method)(Taken...)) {  // passed over once the target has died
        return Add(Ref<const Entity>(target), [target, method](Args... args) {
            if constexpr (sizeof...(Taken) == 0) (target->*method)();
            else (target->*method)(args...);
        });
    }
    void Remove(int number) {
        std::erase_if(entries_, [&](const Entry& entry) { return entry.number == number; });
    }
    void Remove(const Entity* target) {  // everything that was added for it
        std::erase_if(entries_, [&](const Entry& entry) { return entry.target == target; });
    }
    void Clear() { entries_.clear(); }
    bool IsEmpty() const { return entries_.empty(); }

    // Listeners may change the list: that counts from the next call on.
    void Invoke(Args... args) const {
        const std::vector<Entry> entries = entries_;
        for (const Entry& entry : entries)
            if (entry.target || !entry.target.WasSet()) entry.listener(args...);
    }

private:
    struct Entry {
        int number;
        Ref<const Entity> target;
        Listener listener;
    };
    int Add(Ref<const Entity> target, Listener listener) {
        entries_.push_back({++lastNumber_, target, std::move(listener)});
        return lastNumber_;
    }

    std::vector<Entry> entries_;
    int lastNumber_ = 0;
};

}  // namespace engine
