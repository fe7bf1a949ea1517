#pragma once
// Base of popups and panels: they grow in, shrink away when they are closed, and are removed once they have left. That
// is content/animations/Popup.xml on the window's object, in real time; without an animator they come and go at once.
// While one is closing it takes no touches and no back key.
//
// A subclass fills its texts in OnShow and calls Enter(); its buttons' handlers begin with Press() and may Close().
// The close button of the popup templates and the back key work without a line. Frame hooks are left to the subclass.
#include <string_view>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/Press.h"

namespace engine {
class Animator;
}

class UIWindow : public engine::Component, public engine::TouchGate {
public:
    bool exiting = false;   // from Close() until it has left
    bool entering = false;  // from Enter() until its entry has played

    virtual void OnShow() { Enter(); }  // UIRoot calls it on a panel, with or without arguments
    virtual void OnHide() {}
    virtual void Signal_OnShow() { OnShow(); }  // for the signals of a UIPopup
    virtual void Signal_OnHide() { OnHide(); }
    virtual void Signal_OnCloseRelease();  // a click, and Close()
    virtual void OnBackButtonAction() { Signal_OnCloseRelease(); }

    void Enter();
    void EnterAtOnce();
    bool Close();                    // false when it is closing already
    bool CloseAfter(float seconds);  // of real time; it counts as exiting at once
    void Remove();                   // at once: a popup leaves the stack, a panel is switched off
    bool TakesTouches() const override { return !exiting; }

protected:
    engine::Animator* Anim() const;
    // Tells the active page, which need not listen: "OnBigPanelAppeared" and the like.
    static void TellPage(std::string_view message);

    virtual void OnEntered() {}          // the entry has played, and nobody has closed the window meanwhile
    virtual void OnLeft() { Remove(); }  // whoever overrides it removes the window, or calls this

private:
    engine::Routine WaitForEntry();
    engine::Routine Leave(float delay);

    engine::RoutineHandle motion_;
};
