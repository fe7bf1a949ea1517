#pragma once

namespace engine {

inline int runNumber = 0;  // counted up by World::Clear()

// A static value that is as new in each run of the game: World::Clear() ends a run, and tests play many.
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

// For a class with one instance that its scene brings: OnCreate sets it, Instance() reads it.
template <class T>
inline PerRun<Ref<T>> instanceOf;

}  // namespace engine
