#include "screens/menu/more/UIFreeKicksUnlockedPopup.h"

#include "app/sound/GameAudioManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "progression/tutorial/TutorialManager.h"
#include "ui/Show.h"
#include "ui/UIFader.h"
#include "ui/UISound.h"

DESCRIBE(UIFreeKicksUnlockedPopup, UIWindow) {
    FIELDS(btCloseButton);
    METHODS(OnEnter, Signal_BtKeepPlayingRelease, Signal_BtQuitRelease);
}

static bool IsUnlockStep() {
    return TutorialManager::Get() && TutorialManager::Get()->IsFreeKicksUnlockPopupTutorialActive();
}

void UIFreeKicksUnlockedPopup::OnEnter() {
    UISound::Play("menu_rew_players");
    Enter();
    GameAudioManager::Instance()->PlaySoundWithDelay("menu_career_crowd", 1.8f);
    ApplyUnlockTutorialInputLock(IsUnlockStep());
    if (IsUnlockStep()) TutorialManager::Get()->ShowUnlockPopupPlayTutorial();
}

void UIFreeKicksUnlockedPopup::ApplyUnlockTutorialInputLock(bool active) {
    btCloseButton->interactable = !active;
    Show(btCloseButton, !active);
}

void UIFreeKicksUnlockedPopup::Signal_BtKeepPlayingRelease() {
    if (!Press(Gate::None)) return;
    startTutorial_ = true;
    if (IsUnlockStep()) TutorialManager::Get()->CompleteFreeKicksUnlockPopupTutorialStep();
    UIFader::FadeToBlack(0.2f);  // while the popup closes: the lesson begins with a black screen
    ClosePopupInternal();
}

void UIFreeKicksUnlockedPopup::Signal_BtQuitRelease() {
    if (IsUnlockStep() || !Press(Gate::None)) return;
    startTutorial_ = false;
    ClosePopupInternal();
}

void UIFreeKicksUnlockedPopup::ClosePopupInternal() {
    if (Close()) UISound::Panel();
}

void UIFreeKicksUnlockedPopup::OnLeft() {
    Remove();
    if (startTutorial_ && TutorialManager::Get())
        TutorialManager::Get()->GoToState(TutorialStates::GoalkeepingTutorial);
}
