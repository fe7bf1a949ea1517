#include "progression/tutorial/states/BeforeTimedBagsTutorial.h"

#include "engine/scene/Type.h"
#include "progression/tutorial/TutorialManager.h"

DESCRIBE(BeforeTimedBagsTutorial, TutorialState) {}

void BeforeTimedBagsTutorial::OnEnter() {
    Tutorial().StartUIAnimation("PointMainDelayed", 1, 0);
}

void BeforeTimedBagsTutorial::OnInterrupt() {
    Tutorial().EndAllUIAnimations();
}
