#include "progression/tutorial/states/MatchWithBotShootingRace.h"

#include "engine/scene/Type.h"
#include "progression/tutorial/TutorialManager.h"

DESCRIBE(MatchWithBotShootingRace, TutorialState) {}

void MatchWithBotShootingRace::OnExit() {
    ReportDone();
    Tutorial().GoToState(TutorialStates::FreeKicksUnlocked);
}
