#pragma once
// A full screen of the game, known by its object's name. UIManager finds it below its root and shows one at a time.
#include "core/Signal.h"
#include "engine/scene/Component.h"

class UIPage : public engine::Component {
public:
    // Handlers are given the page.
    Vosk::Core::Signal onEnter = Vosk::Core::Signal::Create<UIPage*>();
    Vosk::Core::Signal onExit = Vosk::Core::Signal::Create<UIPage*>();
    bool showOnAwake = false;    // when the scene loads
    bool keepInStack = false;    // GoBack() can return to it
    bool hasBackButton = false;  // opening this page puts the previous page on the stack, if that has keepInStack

    void OnCreate() override;
    void OnEnable() override;
    void OnEnd() override;
};

// Sends the message to the active page, which needn't have a method for it.
void TellActivePage(std::string_view message);
