#include "events/entry/UISpecialEventNotice.h"

#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/UIImage.h"
#include "events/EventWidgets.h"
#include "ui/text/LocalizedRtlText.h"
#include "ui/UISound.h"

DESCRIBE(UISpecialEventNotice, Notification) {
    FIELDS(titleText, descText, eventImage, Anim);
    METHODS(Close, Signal_OnDismissRelease, OnBackButtonAction);
}

void UISpecialEventNotice::OnShow(std::shared_ptr<NotificationData> data) {
    constexpr float kSecondsShown = 3.5f;
    Notification::OnShow(data);
    const auto& notice = dynamic_cast<const SpecialEventNotifData&>(*data);
    events::ShowKey(titleText, notice.titleId);
    events::ShowKey(descText, notice.descId);
    eventImage->SetSprite(notice.texture);

    timeout_ = kSecondsShown;
    UISound::Panel();
    Anim->Rewind();
    Anim->Play("NotificationEnter@");
    timeoutTimer_ = TimeManager::time();
    closeTimer_ = -1;
}

void UISpecialEventNotice::OnChangeTimeOut(float seconds) {
    Notification::OnChangeTimeOut(seconds);
    timeout_ = seconds;
}

void UISpecialEventNotice::Close() {
    if (IsClosing()) return;
    Anim->Play("NotificationExit@");
    closeTimer_ = 0;
}

void UISpecialEventNotice::Signal_OnDismissRelease() {
    if (!IsClosing()) UISound::Click();
    Close();
}

void UISpecialEventNotice::OnFrame() {
    constexpr float kSecondsToLeave = 0.6f;
    if (timeoutTimer_ > 0 && TimeManager::time() - timeoutTimer_ > timeout_ && !IsClosing()) {
        timeoutTimer_ = -1;
        Close();
    }
    if (!IsClosing()) return;
    closeTimer_ += TimeManager::deltaTime();
    if (closeTimer_ < kSecondsToLeave) return;
    closeTimer_ = -1;
    Owner().SetActive(false);
    OnHide();
}
