#include "screens/match/pause/UIPausePopup.h"

#include "app/GameManager.h"
#include "app/state/AppStateManager.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Text.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "net/ServerConnection.h"
#include "ui/UIManager.h"
#include "ui/UISound.h"

DESCRIBE(UIPausePopup, UIWindow) {
    FIELDS(tfQuit);
    METHODS(OnEnter, Signal_BtContinueRelease, Signal_BtUnPauseRelease, Signal_BtOptionsRelease, Signal_BtQuitRelease);
}

// The opponent has left, so that stopping loses nothing.
static bool PlaysOnAlone() {
    return GameplayManager::Get()->toTheBitterEndOngoing && !GameManager::Instance()->IsInPracticeGameplay();
}

void UIPausePopup::OnEnter() {
    if (auto* states = AppStateManager::Get()) states->SetOverridingState(StateManagement::State::Ingame_Pause);
    choice_ = Choice::Continue;
    tfQuit->SetKey(GameManager::Instance()->IsInPracticeGameplay() ? "pausepopup_quit" : "pausepopup_quit_match");
    OnFrame();
    UISound::Panel();
    Enter();
    Anim()->Play("PopupEnter", 0, 0.4f);
}

void UIPausePopup::OnFrame() {
    if (PlaysOnAlone() && tfQuit->Key() != "end_match") tfQuit->SetKey("end_match");
}

void UIPausePopup::Signal_BtQuitRelease() {
    Choose(PlaysOnAlone() ? Choice::EndMatch : Choice::Quit);
}

void UIPausePopup::Choose(Choice choice) {
    if (!Press()) return;
    choice_ = choice;
    UISound::Panel();
    GameplayManager::Get()->UnPauseMatchTime();
    Close();
}

void UIPausePopup::OnLeft() {
    Remove();
    UIManager& screens = *UIManager::Get();
    const StateData& match = GameplayManager::Get()->GetStateData();
    if (choice_ == Choice::Options) return screens.PushPopup("OptionsIngamePopup");
    if (choice_ == Choice::Quit && !match.isPractice) return screens.PushPopup("QuitConfirmPopup");

    if (auto* states = AppStateManager::Get()) states->RemoveOverridingState();
    if (choice_ == Choice::Continue) return;
    screens.PopPopup();
    if (choice_ == Choice::Quit) return GameManager::Instance()->OnAbortMatch("quit");
    match.playerInputs->SetEnabled(false);
    ServerConnection::Instance()->EndGame();
}
