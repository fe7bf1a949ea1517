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
    bool hasBackButton = false;  // coming here from a page that stays in the stack puts that one on top of it

    void OnCreate() override;
    void OnEnable() override;
    void OnEnd() override;
};

// Sends the message to the page that shows, which need not listen.
void TellActivePage(std::string_view message);
