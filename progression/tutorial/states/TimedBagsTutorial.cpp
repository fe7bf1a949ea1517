#include "progression/tutorial/states/TimedBagsTutorial.h"

#include <utility>

#include "app/Translate.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/scene/Type.h"
#include "progression/tutorial/TutorialManager.h"

DESCRIBE(TimedBagsTutorial, TutorialState) {}

void TimedBagsTutorial::OnEnter() {
    if (TimedBagManager::Get()->FullSlotsNumber() == 0) Tutorial().EndTutorials();
}

void TimedBagsTutorial::OnStep(int step) {
    TutorialManager& tutorial = Tutorial();
    if (TimedBagManager::Get()->FullSlotsNumber() == 0) return tutorial.EndTutorials();
    const int oldStep = std::exchange(oldStep_, step);
    if (step == 0) {
        tutorial.StartUIAnimation("PointMainDelayed", 1, 0);
    } else if (step == 1) {
        if (oldStep != 0) {
            tutorial.FadeIntoUIAnimation("BagTap");
        } else {
            tutorial.EndAllUIAnimations();
            tutorial.StartUIAnimation("BagTap", 1, 0);
        }
        tutorial.ShowTutorialText(Translate("tutorial_bags_start_01"));
    } else {
        tutorial.FadeIntoUIAnimation("ClickUnlock");
        tutorial.HideTutorialText();
    }
}

void TimedBagsTutorial::OnExit() {
    ReportDone();
    Tutorial().FadeOutAllUIAnimations();
    Tutorial().HideTutorialText();
}

void TimedBagsTutorial::OnInterrupt() {
    Tutorial().EndAllUIAnimations();
    Tutorial().HideTutorialText();
}
