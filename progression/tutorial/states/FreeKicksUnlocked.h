#pragma once
// Leads the player from the first match's results to the main page (step -1). There the free kicks' button is unlocked,
// and their popup opens.
#include "progression/tutorial/TutorialState.h"

class FreeKicksUnlocked : public TutorialState {
public:
    static constexpr int UnlockPopupStep = 9;

    void OnEnter() override;
    void OnStep(int step) override;
    void OnExit() override;
    void OnInterrupt() override;

    void OnFrame() override;

private:
    bool unlockPopupShown_ = false;
};
