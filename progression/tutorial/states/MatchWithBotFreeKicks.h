#pragma once
// The second match, which brings the first bag. ServerConnection calls Step when the match has ended, won or lost.
#include "progression/tutorial/TutorialState.h"

class MatchWithBotFreeKicks : public TutorialState {
public:
    void OnEnter() override {}
    void OnStep(int /*step*/) override {}
    void OnExit() override;
    void OnInterrupt() override {}
};
