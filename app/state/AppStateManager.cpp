#include "app/state/AppStateManager.h"

#include <algorithm>
#include <cstdlib>

DESCRIBE(AppStateManager) {}

namespace StateManagement {

// --- Previous states

int AppStateManager::GetOlderMajorStateIdx(bool ignore) const {
    return (Overrides(ignore) ? 0 : 1) - static_cast<int>(history_.size());
}

const AppState* AppStateManager::GetPreviousMajorState(int distance, bool ignore) const {
    if (distance == 0) return &GetState(ignore);
    int index = -GetOlderMajorStateIdx(ignore) - std::abs(distance);
    return index >= 0 ? &history_[index] : nullptr;
}

StepDescription AppStateManager::GetPreviousStep(int distance, bool ignore) const {
    if (distance == 0) return CurrentStep();
    int left = std::abs(distance);
    for (int back = 0; const AppState* state = GetPreviousMajorState(back, ignore); ++back) {
        if (left < state->GetStepsCount()) return state->PreviousStepDescription(left);
        left -= state->GetStepsCount();
    }
    return {};
}

bool AppStateManager::WasInStep(State major, const Minor& minor, bool ignore) const {
    return HasPreviousStep(ignore) && GetPreviousStep(ignore).EqualsTo(major, minor);
}

bool AppStateManager::WasInMinorState(const Minor& minor, bool ignore) const {
    return HasPreviousStep(ignore) && GetPreviousStep(ignore).minor == minor;
}

bool AppStateManager::WasInMajorState(State major, bool ignore) const {
    const AppState* previous = GetPreviousMajorState(ignore);
    return previous && previous->MajorState() == major;
}

std::string AppStateManager::StringDump(int maxStates) const {
    int count = static_cast<int>(history_.size()), first = maxStates < 1 ? 0 : std::max(count - maxStates, 0);
    std::string dump;
    for (int i = first; i < count; ++i) dump += (i > first ? "; --> " : "") + history_[i].StringDump();
    return overridingState_ ? dump + overridingState_->StringDump() : dump;
}

// --- Extra states

const ExtraStateData* AppStateManager::GetExtraState(int index) const {
    return index >= 0 && index < GetExtraStatesNumber() ? &extraStates_[index] : nullptr;
}

const ExtraStateData* AppStateManager::GetExtraStateOfType(ExtraState type) const {
    auto found = std::ranges::find(extraStates_, type, &ExtraStateData::extraState);
    return found != extraStates_.end() ? &*found : nullptr;
}

// --- Listeners

void AppStateManager::Subscribe(IStateListener* listener) {
    if (!IsSubscribed(listener)) listeners_.push_back(listener);
}

void AppStateManager::Subscribe(IExtraStateListener* listener) {
    if (!IsSubscribed(listener)) extraListeners_.push_back(listener);
}

bool AppStateManager::IsSubscribed(const IStateListener* listener) const {
    return std::ranges::count(listeners_, listener) > 0;
}

bool AppStateManager::IsSubscribed(const IExtraStateListener* listener) const {
    return std::ranges::count(extraListeners_, listener) > 0;
}

void AppStateManager::InvokeMajorStateChanged(const AppState& oldState, const AppState& newState) const {
    for (IStateListener* listener : std::vector(listeners_))
        if (IsSubscribed(listener)) listener->OnMajorStateChanged(oldState, newState);
}

void AppStateManager::InvokeMinorStateChanged(const Minor& oldStateName, const Minor& newStateName) const {
    for (IStateListener* listener : std::vector(listeners_))
        if (IsSubscribed(listener)) listener->OnMinorStateChanged(oldStateName, newStateName);
}

void AppStateManager::InvokeExtraStateAdded(const ExtraStateData& data) const {
    for (IExtraStateListener* listener : std::vector(extraListeners_))
        if (IsSubscribed(listener)) listener->OnExtraStateAdded(data);
}

void AppStateManager::InvokeExtraStateRemoved(ExtraState state) const {
    for (IExtraStateListener* listener : std::vector(extraListeners_))
        if (IsSubscribed(listener)) listener->OnExtraStateRemoved(state);
}

}  // namespace StateManagement
