#include "progression/tutorial/states/MatchWithBotFreeKicks.h"

#include "engine/scene/Type.h"
#include "progression/tutorial/TutorialManager.h"

DESCRIBE(MatchWithBotFreeKicks, TutorialState) {}

void MatchWithBotFreeKicks::OnExit() {
    ReportDone();
    if (Tutorial().GetStateDone(TutorialStates::TimedBagsTutorial))
        Tutorial().EndTutorials();
    else
        Tutorial().GoToState(TutorialStates::BeforeTimedBagsTutorial);
}
