#pragma once
// All about the league, in three tabs: the prizes of its stages, its rules, and the awards for the countries' ranks.
#include <vector>

#include "events/vip/VipOffer.h"
#include "ui/UIWindow.h"

class ButtonStateSwapper;
class PoolingScroller;
class UIWcInfoTab;
namespace engine {
class RectTransform;
class UIImage;
}  // namespace engine

class UIWCInfoPopup : public UIWindow, public VipOffer {
public:
    // Set by the scene
    std::vector<engine::Ref<engine::SceneObject>> tabsList;
    std::vector<engine::Ref<ButtonStateSwapper>> buttons;
    engine::Ref<UIWcInfoTab> infoTab;
    engine::Ref<PoolingScroller> scroller;  // of the awards
    engine::Ref<engine::UIImage> ticketImg;
    engine::Ref<engine::RectTransform> root;  // taller while the VIP pass is on offer
    float vipHeight = 926, nonVipHeight = 770;

    void OnShow() override;
    void SetTabsForIndex(int index);
    void SetupPrizeScroller();
    void SetupInfo();
    void SetupVip();

    void Signal_OnTabRelease(int index);
    void Signal_OnVipPassRelease();
    void OnBackButtonAction() override { ClosePopupInternal(); }
    void ClosePopupInternal() { Close(); }

private:
    void OnLeft() override;

    int prevActiveTab_ = 0;
};
