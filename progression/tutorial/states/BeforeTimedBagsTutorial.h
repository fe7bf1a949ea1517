#pragma once
// Leads the player to the main page, from the results of the match that has brought the first bag.
#include "progression/tutorial/TutorialState.h"

class BeforeTimedBagsTutorial : public TutorialState {
public:
    void OnEnter() override;
    void OnStep(int /*step*/) override {}
    void OnExit() override { OnInterrupt(); }
    void OnInterrupt() override;
};
