#pragma once
// The banner that pops up when the server has confirmed a level of an achievement.
#include <vector>

#include "services/notices/SlidingNotice.h"

namespace engine {
class RectTransform;
class Text;
}  // namespace engine

class UIAchievementNotice : public SlidingNotice {
public:
    engine::Ref<engine::Text> tfTitle, tfDesc;
    engine::Ref<engine::RectTransform> ContentRectTransform;
    float depthInMatch = 0, depthBelowPurse = 0;  // below the screen's upper edge

    void OnShow(std::shared_ptr<NotificationData> data) override;
    void Signal_OnDismissRelease();
    void OnBackButtonAction() { Signal_OnDismissRelease(); }

    void OnFrame() override;
    void SyncLanguageLayout();  // the texts too

private:
    void Place();
    void Stand();

    std::vector<std::shared_ptr<AchievementNotifData>> told_;
    bool inMenus_ = true, isLow_ = false;
    bool isBelowTaken_ = false;  // by a button
};
