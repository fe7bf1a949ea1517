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
    float depthInMatch = 0, depthBelowPurse = 0;  // distance from the screen's upper edge

    void OnShow(std::shared_ptr<NotificationData> data) override;
    void Signal_OnDismissRelease();
    void OnBackButtonAction() { Signal_OnDismissRelease(); }

    void OnFrame() override;
    void SyncLanguageLayout();  // also translates the texts again

private:
    void Place();
    void Stand();

    std::vector<std::shared_ptr<AchievementNotifData>> told_;
    bool inMenus_ = true, isLow_ = false;
    bool isBelowTaken_ = false;  // a button is where the low notice would be
};
