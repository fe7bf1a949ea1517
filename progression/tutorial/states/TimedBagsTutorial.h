#pragma once
// Shows how to unlock a bag: the way home (step 0), its slot (1), the button of its panel (2).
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
