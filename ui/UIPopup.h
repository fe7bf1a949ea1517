#pragma once
// A window over the page, known by its object's name. Only the front one of UIManager's stack is active, and what lies
// under a question.
#include "core/Signal.h"
#include "engine/scene/Component.h"

class UIPopup : public engine::Component {
public:
    // Handlers are given the popup.
    Vosk::Core::Signal onShow = Vosk::Core::Signal::Create<UIPopup*>();  // also when what lay over it has gone
    Vosk::Core::Signal onHide = Vosk::Core::Signal::Create<UIPopup*>();
    Vosk::Core::Signal onRemoveFromStack = Vosk::Core::Signal::Create<UIPopup*>();
    bool showOnAwake = false;  // when the scene loads
    bool pausesGame = true;    // holds the master clock while it is in the stack
    bool isQuestion = false;   // the popup below stays on the screen

    void OnRemoveFromStack();  // told by the manager; the handlers find the popup active

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnEnd() override;

private:
    friend class UIManager;
    int holds_ = 0;            // times that it holds the master clock now, whatever pausesGame says since
    bool awakeGuard_ = false;  // it is active for a moment only, which is no showing
    bool isEnding_ = false;    // it can't be activated any more
};
