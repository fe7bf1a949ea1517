#pragma once
// Screens report here where the player is. The reports have no effect: there is no history, listeners aren't called,
// and the current state is always Undefined. Callers that ask for a previous state get none, and use their own default.
//     AppStateManager::Report(StateManagement::State::MainPage);
#include "app/state/AppState.h"
#include "core/Manager.h"

namespace StateManagement {

class IStateListener {
public:
    virtual void OnMajorStateChanged(const AppState& oldState, const AppState& newState) = 0;
    virtual void OnMinorStateChanged(const Minor& oldStateName, const Minor& newStateName) = 0;

protected:
    ~IStateListener() = default;
};

class IExtraStateListener {
public:
    virtual void OnExtraStateAdded(const ExtraStateData& data) = 0;
    virtual void OnExtraStateRemoved(ExtraState state) = 0;

protected:
    ~IExtraStateListener() = default;
};

class AppStateManager : public Manager<AppStateManager> {
public:
    // ==== Reports

    static void Report(State major, const Minor& minor = {}) {  // to the manager, if there is one
        if (AppStateManager* states = Get()) states->ChangeState(major, minor);
    }
    void ChangeState(State /*major*/, const Minor& /*minor*/ = {}) {}
    void ChangeMinorState(const Minor& /*minor*/) {}
    void Back(bool /*canGoBackToMajorState*/ = true, bool /*ignoreOverrides*/ = false,
              bool /*canExitOverrideState*/ = true) {}
    void SetOverridingState(State /*major*/, const Minor& /*minor*/ = {}) {}  // for overlays such as the pause popup
    void RemoveOverridingState() {}
    AppStateManager& OpenParenthesis(std::string_view /*name*/ = {}, bool /*onlyIfNotAlreadyPresent*/ = false) {
        return *this;
    }
    AppStateManager& CloseParenthesis(std::string_view /*name*/ = {}) { return *this; }
    AppStateManager& RemoveParenthesis(std::string_view /*name*/ = {}) { return *this; }
    void ClearParenthesis() {}
    void AddExtraState(const ExtraStateData& /*data*/) {}  // for notices that lie over everything
    void RemoveExtraState(ExtraState /*state*/) {}
    void ClearHistory() {}

    // ==== The current state. `ignore`: as if there were no overriding state.

    const AppState& GetState(bool ignore = false) const {
        return Overrides(ignore) ? *overridingState_ : history_.back();
    }
    StepDescription GetStep(bool ignore = false) const { return GetState(ignore).StepDescription(); }
    const AppState& CurrentState() const { return GetState(); }
    StepDescription CurrentStep() const { return GetStep(); }
    State CurrentMajor() const { return GetState().MajorState(); }
    const Minor& CurrentMinor() const { return GetState().MinorState(); }

    bool IsInState(const AppState& state, bool ignore = false) const { return GetState(ignore).Equals(state); }
    bool IsInState(std::string_view text, bool ignore = false) const { return IsInState(AppState(text), ignore); }
    bool IsInMajorState(State major, bool ignore = false) const { return GetState(ignore).MajorState() == major; }
    bool IsInMajorState(const AppState& state, bool ignore = false) const {
        return IsInMajorState(state.MajorState(), ignore);
    }
    bool IsInStep(State major, const Minor& minor, bool ignore = false) const {
        return GetState(ignore).EqualsTo(major, minor);
    }
    bool IsInMinorState(const Minor& minor, bool ignore = false) const {
        return GetState(ignore).MinorState() == minor;
    }

    // ==== Previous states

    bool HasPreviousMajorState(bool ignore = false) const { return GetOlderMajorStateIdx(ignore) < 0; }
    int GetOlderMajorStateIdx(bool ignore = false) const;
    const AppState* GetPreviousMajorState(bool ignore = false) const { return GetPreviousMajorState(1, ignore); }
    const AppState* GetPreviousMajorState(int distance, bool ignore) const;
    bool HasPreviousStep(bool ignore = false) const {
        return GetState(ignore).HasPreviousStep() || HasPreviousMajorState(ignore);
    }
    StepDescription GetPreviousStep(bool ignore = false) const { return GetPreviousStep(1, ignore); }
    StepDescription GetPreviousStep(int distance, bool ignore) const;

    bool WasInState(const AppState& state, bool ignore = false) const {
        return WasInStep(state.MajorState(), state.MinorState(), ignore);
    }
    bool WasInStep(State major, const Minor& minor, bool ignore = false) const;
    bool WasInMinorState(const Minor& minor, bool ignore = false) const;
    bool WasInMajorState(State major, bool ignore = false) const;
    bool WasInMajorState(const AppState& state, bool ignore = false) const {
        return WasInMajorState(state.MajorState(), ignore);
    }
    std::string StringDump(int maxStates = 0) const;  // below 1: all

    // ==== Extra states

    bool HasExtraStates() const { return !extraStates_.empty(); }
    int GetExtraStatesNumber() const { return static_cast<int>(extraStates_.size()); }
    const ExtraStateData* GetExtraState(int index = 0) const;
    const ExtraStateData* GetExtraStateOfType(ExtraState type) const;
    const std::vector<ExtraStateData>& GetAllExtraStates() const { return extraStates_; }

    // ==== Listeners. The Invoke functions call them in the order of their subscription.

    void Subscribe(IStateListener* listener);
    void Subscribe(IExtraStateListener* listener);
    bool IsSubscribed(const IStateListener* listener) const;
    bool IsSubscribed(const IExtraStateListener* listener) const;
    void Unsubscribe(IStateListener* listener) { std::erase(listeners_, listener); }
    void Unsubscribe(IExtraStateListener* listener) { std::erase(extraListeners_, listener); }
    void InvokeMajorStateChanged(const AppState& oldState, const AppState& newState) const;
    void InvokeMinorStateChanged(const Minor& oldStateName, const Minor& newStateName) const;
    void InvokeExtraStateAdded(const ExtraStateData& data) const;
    void InvokeExtraStateRemoved(ExtraState state) const;

private:
    bool Overrides(bool ignore) const { return overridingState_ && !ignore; }

    std::vector<AppState> history_ = {AppState(State::Undefined, {})};  // the oldest first
    std::optional<AppState> overridingState_;
    std::vector<ExtraStateData> extraStates_;
    std::vector<IStateListener*> listeners_;
    std::vector<IExtraStateListener*> extraListeners_;
};

}  // namespace StateManagement

using StateManagement::AppStateManager;
