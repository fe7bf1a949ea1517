#pragma once
// Coroutines of components:
//
//     Routine UIFader::FadeOut() {
//         while (alpha < 1) {
//             alpha += Time::Delta();
//             co_await NextFrame();
//         }
//     }
//     fading_ = StartRoutine(FadeOut());
//
// StartRoutine runs it up to its first wait. Routines due in the same frame resume in the order of their start. A
// routine is stopped when its component is destroyed or its object deactivated; if it does that itself, it runs on to
// its next wait. Take parameters by value: references may dangle after a wait. To wait for a condition, write a loop:
// `while (!ready()) co_await NextFrame();`. No lambda inside co_await: the compiler frees its captures twice.
#include <coroutine>
#include <exception>
#include <memory>
#include <utility>

namespace engine {

class RoutineTask;

// What a routine function returns. It does nothing until it is started or awaited.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Coroutine = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : coroutine_(std::exchange(other.coroutine_, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(coroutine_, other.coroutine_);
        return *this;
    }
    ~Routine() {
        if (coroutine_) coroutine_.destroy();
    }

    // co_await Other(): runs it here, and goes on when it has ended.
    struct Awaiter {
        Coroutine coroutine;
        bool await_ready() const { return !coroutine; }
        void await_suspend(Coroutine parent) const;
        void await_resume() const;  // rethrows the exception that ended it
    };
    Awaiter operator co_await() const { return {coroutine_}; }

private:
    friend class RoutineTask;
    explicit Routine(Coroutine coroutine) : coroutine_(coroutine) {}
    Coroutine coroutine_;
};

// Refers to a started routine; stays valid when it has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::weak_ptr<RoutineTask> task) : task_(std::move(task)) {}
    bool IsRunning() const;
    void Stop();  // at once, or at its next wait when called from inside it

    // co_await handle: goes on when that routine has ended or was stopped.
    bool await_ready() const { return !IsRunning(); }
    void await_suspend(Routine::Coroutine routine) const;
    void await_resume() const {}

private:
    std::weak_ptr<RoutineTask> task_;
};

struct Wait {
    enum Kind : char { Nothing, Frame, FrameEnd, GameSeconds, RealSeconds, Task };
    Kind kind = Frame;
    double seconds = 0;

    bool await_ready() const { return false; }
    void await_suspend(Routine::Coroutine routine) const;
    void await_resume() const {}
};
inline Wait NextFrame() {
    return {Wait::Frame};
}
// After drawing.
inline Wait EndOfFrame() {
    return {Wait::FrameEnd};
}
// Of game time, which may stand still.
inline Wait Seconds(double seconds) {
    return {Wait::GameSeconds, seconds};
}
inline Wait RealSeconds(double seconds) {
    return {Wait::RealSeconds, seconds};
}

struct Routine::promise_type {
    RoutineTask* task = nullptr;
    Coroutine parent;  // goes on when this one ends
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Coroutine::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct End {
        bool await_ready() noexcept { return false; }
        void await_suspend(Coroutine ended) noexcept;
        void await_resume() noexcept {}
    };
    End final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }
};

}  // namespace engine
