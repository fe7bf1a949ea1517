#pragma once
// The last lesson: the bag is being unlocked (step 0), is ready (1), and is opened (2).
#include "progression/tutorial/TutorialState.h"

class OpenTimedBagsTutorial : public TutorialState {
public:
    void OnEnter() override;
    void OnStep(int step) override;
    void OnExit() override;
    void OnInterrupt() override;
    void OnFrame() override;
};
