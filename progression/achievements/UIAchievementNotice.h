#pragma once
// The banner that pops up when the server has confirmed a level of an achievement.
#include "services/notices/Notification.h"

namespace engine {
class ClipPlayer;
class RectTransform;
class Text;
}  // namespace engine

class UIAchievementNotice : public Notification {
public:
    engine::Ref<engine::Text> tfTitle, tfDesc;
    engine::Ref<engine::ClipPlayer> Anim;
    engine::Ref<engine::RectTransform> ContentRectTransform;
    float depthInMatch = 0;  // below the screen's upper edge

    void OnShow(std::shared_ptr<NotificationData> data) override;
    void OnChangeTimeOut(float seconds) override;
    void Close();
    void Signal_OnDismissRelease();
    void OnBackButtonAction() { Signal_OnDismissRelease(); }

    void OnFrame() override;

private:
    void Place();

    float timeout_ = 0;                         // seconds
    float timeoutTimer_ = 0, closeTimer_ = -1;  // game time at which it came, and began to leave; -1: it hasn't
};
