#include "ui/UIWindow.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIPopup.h"

DESCRIBE(UIWindow) {
    FIELDS(exiting, entering);
    METHODS(OnShow, OnHide, Signal_OnShow, Signal_OnHide, Signal_OnCloseRelease, OnBackButtonAction, Close);
}

engine::Animator* UIWindow::Anim() const {
    return Get<engine::Animator>();
}

void UIWindow::Enter() {
    exiting = false;
    entering = true;
    if (engine::Animator* animator = Anim()) {
        animator->Play("PopupStart", 0, 0);
        animator->Advance(0);  // otherwise the window would show at full size for a frame
        animator->SetBool("entering", true);
    }
    motion_.Stop();
    if (Owner().IsActive()) motion_ = StartRoutine(WaitForEntry());
}

void UIWindow::EnterAtOnce() {
    Enter();
    motion_.Stop();
    if (Anim()) Anim()->Play("PopupEnter", 0, 1);
    entering = false;
    OnEntered();
}

engine::Routine UIWindow::WaitForEntry() {
    do co_await engine::NextFrame();
    while (Anim() && !(Anim()->Current().Is("PopupEnter") && Anim()->Current().time >= 1));
    entering = false;
    OnEntered();
}

void UIWindow::Signal_OnCloseRelease() {
    if (Press(Gate::None)) Close();
}

bool UIWindow::Close() {
    return CloseAfter(0);
}

bool UIWindow::CloseAfter(float seconds) {
    if (exiting || !Owner().IsActive()) return false;
    exiting = true;
    entering = false;
    motion_.Stop();
    motion_ = StartRoutine(Leave(seconds));
    return true;
}

engine::Routine UIWindow::Leave(float delay) {
    if (delay > 0) co_await engine::RealSeconds(delay);
    if (Anim()) Anim()->SetBool("entering", false);
    do co_await engine::NextFrame();
    while (Anim() && !Anim()->Current().Is("PopupStart"));
    exiting = false;
    OnLeft();
}

void UIWindow::Remove() {
    if (UIPopup* popup = Get<UIPopup>())
        UIManager::Get()->RemovePopupFromStack(popup);
    else
        Owner().SetActive(false);
}

void UIWindow::TellPage(std::string_view message) {
    TellActivePage(message);
}
