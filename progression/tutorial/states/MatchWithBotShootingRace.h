#pragma once
// The first match. ServerConnection calls Step when the match has ended, won or lost.
#include "progression/tutorial/TutorialState.h"

class MatchWithBotShootingRace : public TutorialState {
public:
    void OnEnter() override {}
    void OnStep(int /*step*/) override {}
    void OnExit() override;
    void OnInterrupt() override {}
};
