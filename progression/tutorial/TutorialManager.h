#pragma once
// Leads new players through the game, state by state and step by step.
#include <string_view>

#include "core/Manager.h"

class TutorialManager : public Manager<TutorialManager> {
public:
    static constexpr int TimedBagsTutorialStateId = 5;

    bool IsCompleted() const;
    bool GetStateDone(std::string_view stateClass) const;
    bool IsInState(int id) const;
    bool IsInHardTutorial() const;
    bool IsInStep(int step) const;
    bool GoToState(int stateId);
    void Step();
    bool IsTimedBagTutorialBlockingMainMenu() const;
};
