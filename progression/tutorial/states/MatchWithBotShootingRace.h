#pragma once
// The first match. The connection steps it when that has ended, won or lost.
#include "progression/tutorial/TutorialState.h"

class MatchWithBotShootingRace : public TutorialState {
public:
    void OnEnter() override {}
    void OnStep(int /*step*/) override {}
    void OnExit() override;
    void OnInterrupt() override {}
};
