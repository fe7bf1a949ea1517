#pragma once
// Tells at the screen's edge that an event will soon end.
#include "services/notices/Notification.h"

class LocalizedRtlText;
namespace engine {
class ClipPlayer;
class UIImage;
}  // namespace engine

class UISpecialEventNotice : public Notification {
public:
    engine::Ref<LocalizedRtlText> titleText, descText;
    engine::Ref<engine::UIImage> eventImage;
    engine::Ref<engine::ClipPlayer> Anim;

    void OnShow(std::shared_ptr<NotificationData> data) override;
    void OnChangeTimeOut(float seconds) override;
    void Close();
    void Signal_OnDismissRelease();
    void OnBackButtonAction() { Signal_OnDismissRelease(); }

    void OnFrame() override;

private:
    bool IsClosing() const { return closeTimer_ >= 0; }

    float timeout_ = 0;        // seconds
    float timeoutTimer_ = -1;  // game time at which it came; -1: it doesn't count
    float closeTimer_ = -1;    // seconds since it began to leave
};
