#include "services/notices/SlidingNotice.h"

#include "app/GameUtils.h"
#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "ui/UISound.h"

DESCRIBE(SlidingNotice, Notification) {
    FIELDS(Anim);
    METHODS(Close);
}

void SlidingNotice::Open(float seconds) {
    timeout_ = seconds;
    shownAt_ = TimeManager::time();
    closingFor_ = -1;
    GameUtils::Reset(*Anim);
    Anim->Play(enterClip_);
}

void SlidingNotice::OnChangeTimeOut(float seconds) {
    Notification::OnChangeTimeOut(seconds);
    timeout_ = seconds;
}

double SlidingNotice::SecondsLeft() const {
    return shownAt_ + timeout_ - TimeManager::time();
}

bool SlidingNotice::TakeAction() {
    if (!IsWaiting()) return false;
    UISound::Click();
    Close();
    return true;
}

void SlidingNotice::Close() {
    if (!IsWaiting()) return;
    closingFor_ = 0;
    Anim->Play(exitClip_);
}

void SlidingNotice::OnFrame() {
    constexpr float kClosingSeconds = 0.6f;
    if (IsWaiting() && SecondsLeft() < 0) {
        OnExpired();
        Close();
    }
    if (IsWaiting()) return WhileWaiting();
    closingFor_ += TimeManager::deltaTime();
    if (closingFor_ < kClosingSeconds) return;
    Owner().SetActive(false);
    OnHide();
}
