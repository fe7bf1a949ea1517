#pragma once
// A window over the page, known by its object's name. Only the front popup of UIManager's stack is active; under a
// question the popup below it stays active, too.
#include "core/Signal.h"
#include "engine/scene/Component.h"

class UIPopup : public engine::Component {
public:
    // Handlers are given the popup.
    Vosk::Core::Signal onShow = Vosk::Core::Signal::Create<UIPopup*>();  // also when the popup over it has closed
    Vosk::Core::Signal onHide = Vosk::Core::Signal::Create<UIPopup*>();
    Vosk::Core::Signal onRemoveFromStack = Vosk::Core::Signal::Create<UIPopup*>();
    bool showOnAwake = false;  // when the scene loads
    bool pausesGame = true;    // pauses the master clock while it is in the stack
    bool isQuestion = false;   // the popup below stays on the screen

    void OnRemoveFromStack();  // called by the manager; the popup is active while its handlers run

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnEnd() override;

private:
    friend class UIManager;
    int holds_ = 0;            // how often it pauses the master clock now; pausesGame may have changed since
    bool awakeGuard_ = false;  // true: onShow and onHide aren't sent
    bool isEnding_ = false;    // it is being destroyed, and can't be activated any more
};
