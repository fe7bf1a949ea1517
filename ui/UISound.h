#pragma once
// Sounds of the menus. They also play while the game is paused.
#include "app/sound/GameAudioManager.h"

class UISound {
public:
    static void Click() { Play("click"); }       // with every button
    static void Panel() { Play("menu_panel"); }  // with windows that come and go
    static void Play(std::string_view name) {
        if (GameAudioManager* audio = GameAudioManager::Instance()) audio->PlaySound(name, true);
    }
};
