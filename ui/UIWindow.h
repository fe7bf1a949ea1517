#pragma once
// Base class of popups and panels. A window grows in, shrinks when it is closed, and is then removed. These animations
// are content/animations/Popup.xml on the window's object, in real time; without an animator a window comes and goes at
// once. While a window is closing, it takes no touches and no back key.
//
// A subclass fills its texts in OnShow and calls Enter(). Its buttons' handlers begin with Press() and may call
// Close(). The close button of the popup templates and the back key need no code. Subclasses may use the frame hooks.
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
    virtual void Signal_OnShow() { OnShow(); }  // called by the signals of a UIPopup
    virtual void Signal_OnHide() { OnHide(); }
    virtual void Signal_OnCloseRelease();  // plays a click and calls Close()
    virtual void OnBackButtonAction() { Signal_OnCloseRelease(); }

    void Enter();
    void EnterAtOnce();
    bool Close();                    // false when it is closing already
    bool CloseAfter(float seconds);  // of real time; `exiting` is true from this call on
    void Remove();                   // at once: a popup leaves the stack, a panel is switched off
    bool TakesTouches() const override { return !exiting; }

protected:
    engine::Animator* Anim() const;
    // Sends a message to the active page, such as "OnBigPanelAppeared". The page needn't have a method for it.
    static void TellPage(std::string_view message);

    virtual void OnEntered() {}          // the entry has played, and nobody has closed the window meanwhile
    virtual void OnLeft() { Remove(); }  // an override must call this or Remove()

private:
    engine::Routine WaitForEntry();
    engine::Routine Leave(float delay);

    engine::RoutineHandle motion_;
};
