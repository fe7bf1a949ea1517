#pragma once

namespace engine {

inline int runNumber = 0;  // counted up by World::Clear()

// A static value that is reset for each run of the game. World::Clear() ends a run; a test program has many.
//     static inline PerRun<bool> useOfflineBackend{true};     if (*useOfflineBackend) …
template <class T>
class PerRun {
public:
    constexpr PerRun() = default;
    constexpr explicit PerRun(T first) : first_(first), value_(first) {}

    T& operator*() {
        if (run_ != runNumber) {
            run_ = runNumber;
            value_ = first_;
        }
        return value_;
    }
    T* operator->() { return &**this; }

private:
    T first_{}, value_{};
    int run_ = 0;
};

template <class T>
class Ref;

// The instance of a component class that has only one: its OnCreate sets this, its Instance() reads it.
template <class T>
inline PerRun<Ref<T>> instanceOf;

}  // namespace engine
