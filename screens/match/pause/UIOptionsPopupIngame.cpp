#include "screens/match/pause/UIOptionsPopupIngame.h"

#include "app/state/AppStateManager.h"
#include "engine/animation/Animator.h"
#include "ui/UISound.h"
#include "ui/widgets/UIToggleGameObjectSwapper.h"

DESCRIBE(UIOptionsPopupIngame, UIWindow) {
    FIELDS(audioToggle, musicToggle);
    METHODS(OnEnter, Signal_OnAudioSwitch, Signal_OnMusicSwitch, Signal_BtCloseRelease, Signal_BtUnPauseRelease);
}

void UIOptionsPopupIngame::OnEnter() {
    if (auto* states = AppStateManager::Get())
        states->SetOverridingState(StateManagement::State::Ingame_Pause, "IngameOptions");
    ShowSwitches();
    UISound::Panel();
    Enter();
    Anim()->Play("PopupEnter", 0, 0.4f);
}

void UIOptionsPopupIngame::ShowSwitches() const {
    audioToggle->SetIsOn(GameAudioManager::Instance()->SoundsEnabled());
    musicToggle->SetIsOn(GameAudioManager::Instance()->MusicsEnabled());
}

void UIOptionsPopupIngame::Signal_OnAudioSwitch() {
    GameAudioManager& audio = *GameAudioManager::Instance();
    if (Press()) audio.SoundsEnabled() ? audio.DisableSounds() : audio.EnableSounds();
    ShowSwitches();
}

void UIOptionsPopupIngame::Signal_OnMusicSwitch() {
    GameAudioManager& audio = *GameAudioManager::Instance();
    if (Press()) audio.MusicsEnabled() ? audio.DisableMusics() : audio.EnableMusics();
    ShowSwitches();
}

void UIOptionsPopupIngame::Signal_BtCloseRelease() {
    if (!Press()) return;
    UISound::Panel();
    Close();
}

void UIOptionsPopupIngame::OnLeft() {
    if (auto* states = AppStateManager::Get()) states->RemoveOverridingState();
    Remove();
}
