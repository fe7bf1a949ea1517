#include "ui/PopupMotion.h"

#include "engine/animation/Animator.h"

void PopupMotion::Enter(const engine::Component& window) {
    leaving_ = false;
    animator_ = window.Get<engine::Animator>();
    if (!animator_) return;
    animator_->Play("PopupStart", 0, 0);
    animator_->Advance(0);  // not a frame of the window at its full size
    animator_->SetBool("entering", true);
}

bool PopupMotion::Leave() {
    if (leaving_) return false;
    leaving_ = true;
    if (animator_) animator_->SetBool("entering", false);
    return true;
}

bool PopupMotion::HasLeft() {
    if (!leaving_ || (animator_ && !animator_->Current().Is("PopupStart"))) return false;
    leaving_ = false;
    return true;
}
