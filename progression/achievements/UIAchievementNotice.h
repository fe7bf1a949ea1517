#pragma once
// The banner that pops up when the server has confirmed a level of an achievement.
#include "services/notices/SlidingNotice.h"

namespace engine {
class RectTransform;
class Text;
}  // namespace engine

class UIAchievementNotice : public SlidingNotice {
public:
    engine::Ref<engine::Text> tfTitle, tfDesc;
    engine::Ref<engine::RectTransform> ContentRectTransform;
    float depthInMatch = 0, depthBelowCalls = 0;  // below the screen's upper edge

    void OnShow(std::shared_ptr<NotificationData> data) override;
    void Signal_OnDismissRelease();
    void OnBackButtonAction() { Signal_OnDismissRelease(); }

    void OnFrame() override;

private:
    void Place(float share);  // goes so much of its way

    float depth_ = 0;
    bool wasInMenus_ = true;
};
