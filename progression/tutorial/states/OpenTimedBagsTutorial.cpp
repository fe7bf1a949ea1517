#include "progression/tutorial/states/OpenTimedBagsTutorial.h"

#include "app/Translate.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/scene/Type.h"
#include "progression/tutorial/states/FreeKicksTutorialMain.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/VazizoPromotions.h"

DESCRIBE(OpenTimedBagsTutorial, TutorialState) {}

void OpenTimedBagsTutorial::OnEnter() {
    if (TimedBagManager::Get()->FullSlotsNumber() == 0) Tutorial().EndTutorials();
}

void OpenTimedBagsTutorial::OnStep(int step) {
    TutorialManager& tutorial = Tutorial();
    if (TimedBagManager::Get()->FullSlotsNumber() == 0) {
        tutorial.HideTutorialText();
        tutorial.EndTutorials();
    } else if (step == 0) {
        tutorial.ShowTutorialText(Translate("tutorial_bags_cooldown"));
    } else if (step == 1) {
        tutorial.HideTutorialText();
        tutorial.FadeIntoUIAnimation("BagTap");
    } else {
        tutorial.EndAllUIAnimations();
    }
}

void OpenTimedBagsTutorial::OnFrame() {
    if (Tutorial().IsInState(id) && Tutorial().IsInStep(0) && TimedBagManager::Get()->IsThereBagReady())
        Tutorial().Step();
}

void OpenTimedBagsTutorial::OnExit() {
    ReportDone();
    if (VazizoPromotions* promotions = VazizoPromotions::Instance()) promotions->RequestPromoSystemRestart();
    OnInterrupt();
    if (Tutorial().GetStateDone(TutorialStates::MatchWithBotFreeKicks))
        Tutorial().EndTutorials();
    else
        Tutorial().GoToState(FreeKicksTutorialMain::kAfterBagId);
}

void OpenTimedBagsTutorial::OnInterrupt() {
    Tutorial().EndAllUIAnimations();
    Tutorial().HideTutorialText();
}
