#pragma once
// Leads home from the first results (step -1), where the free kicks' button springs open and their popup shows.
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
