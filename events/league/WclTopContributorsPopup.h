#pragma once
// The best players of the player's country; his own row stays in sight.
#include "events/league/LeagueWidgets.h"
#include "ui/UIWindow.h"

class WclTopContributorItem;
namespace engine {
class Text;
}

class WclTopContributorsPopup : public UIWindow {
public:
    // Set by the scene
    engine::Ref<engine::Text> title;
    engine::Ref<UI::SmartScroller::SScrollerController> controller;
    engine::Ref<UI::SmartScroller::SScrollerItemFocus> footer;
    engine::Ref<engine::RectTransform> scrollerMask, scrollerContainer;
    engine::Ref<WclTopContributorItem> prefab;
    engine::Ref<engine::SceneObject> loading;
    engine::Ref<engine::UIImage> headerFlag;

    void OnShow() override;
    void OnHide() override;
    void Signal_OnCloseRelease() override { ClosePopupInternal(); }
    void ClosePopupInternal();

    void OnDataArrived();
    int GetPlayerIndex() const;  // -1: he isn't listed

private:
    void OnFooterStateChanged(league::PinState state, league::PinState prevState);
};
