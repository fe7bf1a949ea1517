#pragma once
// Only the list of friends, as a window over any page.
#include <string>
#include <vector>

#include "engine/scene/PerRun.h"
#include "protocol/forward.h"
#include "social/gifts/types.h"
#include "ui/UIWindow.h"

class UIFriendsList;

class UIPlayWithFriendsPanel : public UIWindow, public gifts::UiRefreshRequestListener {
public:
    static inline engine::PerRun<int> ScrollerActualItemIdx{-1};  // at which the list opens

    // Set by the scene
    engine::Ref<UIFriendsList> list;
    std::vector<engine::Ref<engine::SceneObject>> disactivablesElements;  // hidden while the shop covers the panel

    void OnShow() override;
    void OnHide() override;
    void ClosePopupInternal();

    void UpdateFriendStatus(const vazizo::friend_info& info);
    void SaveScrollerActualItemIdx();
    void OnUiRefreshRequested() override;  // a row has sent a gift

    void Signal_OnBackRelease();
    void OnBackButtonAction() override { Signal_OnBackRelease(); }
    void Signal_OnHomeRelease();
    void Signal_OnCustomizeRelease();
    void Signal_OnShopRelease() {}
    void Signal_OnFriendRelease() {}

    void OnShopPopupAppeared();
    void OnStartRemoveShopPopup();
    void OnForcedRemove();

    void OnDisable() override;

private:
    void OnEntered() override { TellPage("OnBigPanelAppeared"); }
    void OnLeft() override;
    void LeaveFor(const std::string& pageName);

    int coveringShops_ = 0;
    bool startRemoveMsgSent_ = false;
};
