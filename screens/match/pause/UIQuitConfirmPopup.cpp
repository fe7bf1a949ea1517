#include "screens/match/pause/UIQuitConfirmPopup.h"

#include "app/GameManager.h"
#include "app/state/AppStateManager.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Text.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIQuitConfirmPopup, UIWindow) {
    FIELDS(tfDescr, tfQuit);
    METHODS(OnEnter, Signal_BtQuitRelease, Signal_BtKeepPlayingRelease, Signal_BtUnPauseRelease);
}

void UIQuitConfirmPopup::OnEnter() {
    if (auto* states = AppStateManager::Get())
        states->SetOverridingState(StateManagement::State::Ingame_Pause, "QuitConfirmation");
    const GameplayTypes gameplay = GameManager::Instance()->CurrentGameplay();
    const bool hasOpponent = gameplay == GameplayTypes::TargetRace || gameplay == GameplayTypes::Penaltykick;
    tfDescr->SetKey(hasOpponent ? "quitconfirm_descr" : "quitconfirm_descr_practice");
    tfQuit->SetKey(hasOpponent ? "quitconfirm_quit_match" : "quitconfirm_quit");
    quit_ = false;
    UISound::Panel();
    Enter();
    Anim()->Play("PopupEnter", 0, 0.1f);
}

void UIQuitConfirmPopup::Answer(bool quit) {
    if (!Press(Gate::None)) return;
    quit_ = quit;
    UISound::Panel();
    Close();
}

// UIContinuePlayPanel closes this popup when it opens. So that panel is removed only if the player quits: without it,
// he could neither go on with a lost mini-game nor end it.
void UIQuitConfirmPopup::OnLeft() {
    Remove();
    if (auto* states = AppStateManager::Get()) states->RemoveOverridingState();
    if (!quit_) return;
    UIRoot::Instance()->RemoveContinuePlayPanel();
    GameManager::Instance()->OnAbortMatch("quit");
}
