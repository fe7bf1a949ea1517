#pragma once
// Leads home from the results that have brought the first bag.
#include "progression/tutorial/TutorialState.h"

class BeforeTimedBagsTutorial : public TutorialState {
public:
    void OnEnter() override;
    void OnStep(int /*step*/) override {}
    void OnExit() override { OnInterrupt(); }
    void OnInterrupt() override;
};
