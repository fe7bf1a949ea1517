#pragma once
// A small state machine. Its owner holds it in a field, sets target and clock, adds the states once, and drives it:
//
//     machine.target = this;
//     machine.timeSource = TimeManager::Instance()->MasterSource();
//     machine.AddState(State::Idle, &Camera::Idle_OnEnter, &Camera::Idle_OnExec, nullptr, nullptr);
//     machine.SetState(State::Idle);
//
// Callbacks get the target and the clock's total time, and may change the state. Without a clock none is called.
#include <functional>
#include <map>

#include "core/TimeSource.h"
#include "engine/base/Log.h"

namespace Vosk::Core {

template <class T, class K>
struct FSMState {
    using Function = std::function<void(T self, double time)>;
    K key{};
    Function onEnter, onExec, onFixedExec, onExit;
};

template <class T, class K>
class FSMObject {
public:
    using Function = typename FSMState<T, K>::Function;

    T target{};
    engine::Ref<TimeSource> timeSource;

    void AddState(K key, Function onEnter, Function onExec, Function onFixedExec, Function onExit) {
        FSMState<T, K> state{key, std::move(onEnter), std::move(onExec), std::move(onFixedExec), std::move(onExit)};
        if (!states_.emplace(key, std::move(state)).second)
            engine::Log::Error("a state machine has this state already");
    }
    void RemoveState(K key) { states_.erase(key); }  // the current one goes on until the next change

    K State() const { return state_.key; }
    K PrevState() const { return prevState_.key; }

    // Leaves the old state and enters the new one, also when they are the same. A key without a state leads to an empty
    // one, which reads as K{}.
    void SetState(K key) {
        prevState_ = state_;
        Run(prevState_.onExit);
        auto found = states_.find(key);
        state_ = found == states_.end() ? FSMState<T, K>{} : found->second;
        Run(state_.onEnter);
    }

    void Update() const { Run(state_.onExec); }
    void FixedUpdate() const { Run(state_.onFixedExec); }

private:
    void Run(Function callback) const {  // a copy: the callback may replace the state that it belongs to
        if (callback && timeSource) callback(target, timeSource->TotalTime());
    }

    std::map<K, FSMState<T, K>> states_;
    FSMState<T, K> state_, prevState_;
};

}  // namespace Vosk::Core
