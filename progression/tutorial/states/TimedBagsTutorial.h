#pragma once
// Shows how to unlock a bag: the player goes to the main page (step 0), taps its slot (1), and the panel's button (2).
#include "progression/tutorial/TutorialState.h"

class TimedBagsTutorial : public TutorialState {
public:
    void OnEnter() override;
    void OnStep(int step) override;
    void OnExit() override;
    void OnInterrupt() override;

private:
    int oldStep_ = 0;
};
