#include "events/entry/UITicketInfoPopup.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "ui/UISound.h"

DESCRIBE(UITicketInfoPopup, UIWindow) {
    METHODS(OnEnter, Signal_BtQuitRelease);
}

void UITicketInfoPopup::OnEnter() {
    Enter();
    Anim()->Play("PopupEnter", 0, 0.1f);
    UISound::Panel();
}

void UITicketInfoPopup::Signal_BtQuitRelease() {
    UISound::Click();
    if (Close()) UISound::Panel();
}
