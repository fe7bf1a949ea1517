#include "progression/tutorial/states/FreeKicksUnlocked.h"

#include <utility>

#include "engine/scene/Type.h"
#include "progression/tutorial/states/FreeKicksTutorialMain.h"
#include "progression/tutorial/TutorialManager.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"

DESCRIBE(FreeKicksUnlocked, TutorialState) {}

static constexpr std::string_view kUnlockPopup = "FreeKicksUnlockedPopup";

void FreeKicksUnlocked::OnEnter() {
    unlockPopupShown_ = false;
    Tutorial().ResetFreeKicksUnlockFlow();
    Tutorial().ShowNavBarHomeTutorial();
}

void FreeKicksUnlocked::OnStep(int step) {
    if (step == 0) Tutorial().EndAllUIAnimations();
    if (step != UnlockPopupStep || std::exchange(unlockPopupShown_, true)) return;
    const UIPopup* front = UIManager::Get()->FrontPopup();
    if (!front || front->Owner().Name() != kUnlockPopup) UIManager::Get()->PushPopup(kUnlockPopup);
    Tutorial().ShowUnlockPopupPlayTutorial();
}

// Only the popup leads on. A change of page removes it, so it is opened again on the main page.
void FreeKicksUnlocked::OnFrame() {
    UIManager& screens = *UIManager::Get();
    if (Tutorial().IsFreeKicksUnlockPopupTutorialActive() && screens.ActivePageName() == "MainPage" &&
        !screens.FrontPopup())
        screens.PushPopup(kUnlockPopup);
}

void FreeKicksUnlocked::OnExit() {
    Tutorial().FadeOutAllUIAnimations();
    Tutorial().GoToState(FreeKicksTutorialMain::kBeforeBagId);
}

void FreeKicksUnlocked::OnInterrupt() {
    Tutorial().EndAllUIAnimations();
    if (!done) Tutorial().ResetFreeKicksUnlockFlow();  // otherwise UpdateAffectedItems would always skip the button
}
