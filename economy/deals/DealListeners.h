#pragma once
// Listeners in the order of their subscription. They may come and go while they are told.
#include <algorithm>
#include <vector>

template <class Listener>
class DealListeners {
public:
    void Add(Listener* listener) {
        if (!Has(listener)) all_.push_back(listener);
    }
    void Remove(Listener* listener) { std::erase(all_, listener); }

    template <class Method, class... Arguments>
    void Tell(Method method, const Arguments&... arguments) const {
        for (Listener* listener : std::vector(all_))
            if (Has(listener)) (listener->*method)(arguments...);
    }

private:
    bool Has(Listener* listener) const { return std::ranges::find(all_, listener) != all_.end(); }

    std::vector<Listener*> all_;
};
