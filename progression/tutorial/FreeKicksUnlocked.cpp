#include "progression/tutorial/FreeKicksUnlocked.h"

#include <utility>

#include "engine/scene/Type.h"
#include "progression/tutorial/FreeKicksTutorialMain.h"
#include "progression/tutorial/TutorialManager.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"

DESCRIBE(FreeKicksUnlocked, TutorialState) {}

void FreeKicksUnlocked::OnEnter() {
    unlockPopupShown_ = false;
    Tutorial().ResetFreeKicksUnlockFlow();
    Tutorial().ShowNavBarHomeTutorial();
}

void FreeKicksUnlocked::OnStep(int step) {
    constexpr std::string_view kPopup = "FreeKicksUnlockedPopup";
    if (step == 0) Tutorial().EndAllUIAnimations();
    if (step != UnlockPopupStep || std::exchange(unlockPopupShown_, true)) return;
    const UIPopup* front = UIManager::Get()->FrontPopup();
    if (!front || front->Owner().Name() != kPopup) UIManager::Get()->PushPopup(kPopup);
    Tutorial().ShowUnlockPopupPlayTutorial();
}

void FreeKicksUnlocked::OnExit() {
    Tutorial().FadeOutAllUIAnimations();
    Tutorial().GoToState(FreeKicksTutorialMain::kBeforeBagId);
}

void FreeKicksUnlocked::OnInterrupt() {
    Tutorial().EndAllUIAnimations();
    if (!done) Tutorial().ResetFreeKicksUnlockFlow();  // or the button would never hear of another state
}
