#include "social/friends/UIPlayWithFriendsPanel.h"

#include <algorithm>

#include "app/GameManager.h"
#include "customization/pages/UICustomizePage.h"
#include "engine/scene/Type.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "screens/menu/main/MenuActions.h"
#include "social/friends/UIFriendsList.h"
#include "social/gifts/VazizoGifts.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIPlayWithFriendsPanel, UIWindow) {
    FIELDS(list, disactivablesElements);
    METHODS(UpdateFriendStatus, Signal_OnBackRelease, Signal_OnHomeRelease, Signal_OnCustomizeRelease,
            Signal_OnShopRelease, Signal_OnFriendRelease, OnShopPopupAppeared, OnStartRemoveShopPopup, OnForcedRemove);
}

void UIPlayWithFriendsPanel::OnShow() {
    coveringShops_ = 0;
    menus::ShowAll(disactivablesElements, true);
    list->Open(*ScrollerActualItemIdx);
    VazizoGifts::Instance()->UiRefreshRequestEvents().AddListener(this);
    UISound::Panel();
    TellPage("OnBigPanelAppearing");
    startRemoveMsgSent_ = false;
    Enter();
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_ENTER_PLAY_WITH_FRIENDS);
}

void UIPlayWithFriendsPanel::ClosePopupInternal() {
    if (!Close()) return;
    list->StopFill();
    startRemoveMsgSent_ = true;
    TellPage("OnStartRemoveBigPanel");
}

void UIPlayWithFriendsPanel::OnLeft() {
    OnForcedRemove();
    UIRoot::Instance()->RemovePlayWithFriendsPanel();
}

void UIPlayWithFriendsPanel::OnForcedRemove() {
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_LEAVE_PLAY_WITH_FRIENDS);
}

void UIPlayWithFriendsPanel::OnHide() {
    UIRoot::Instance()->RemoveUserInfoPanel(false);
    list->StopFill();
}

void UIPlayWithFriendsPanel::OnDisable() {
    if (VazizoGifts* gifts = VazizoGifts::Instance()) gifts->UiRefreshRequestEvents().RemoveListener(this);
    if (!startRemoveMsgSent_) TellPage("OnStartRemoveBigPanel");
    TellPage("OnBigPanelRemoved");
    if (list) list->RestoreSpriteCache();
}

// --- The list

void UIPlayWithFriendsPanel::UpdateFriendStatus(const vazizo::friend_info& info) {
    list->UpdateFriendStatus(info);
}

void UIPlayWithFriendsPanel::SaveScrollerActualItemIdx() {
    *ScrollerActualItemIdx = list->Position();
}

void UIPlayWithFriendsPanel::OnUiRefreshRequested() {
    list->RefreshFriends();
}

// --- Buttons and messages

void UIPlayWithFriendsPanel::Signal_OnBackRelease() {
    if (Press()) ClosePopupInternal();
}

void UIPlayWithFriendsPanel::Signal_OnHomeRelease() {
    if (Press()) LeaveFor("MainPage");
}

void UIPlayWithFriendsPanel::Signal_OnCustomizeRelease() {
    if (!Press()) return;
    *UICustomizePage::prevPage = "MainPage";
    LeaveFor("HubPage");
}

void UIPlayWithFriendsPanel::LeaveFor(const std::string& pageName) {
    UISound::Play("menu_side_panel");
    ClosePopupInternal();
    if (UIManager::Get()->ActivePageName() != pageName) GameManager::GoToPage(pageName);
}

void UIPlayWithFriendsPanel::OnShopPopupAppeared() {
    ++coveringShops_;
    menus::ShowAll(disactivablesElements, false);
}

void UIPlayWithFriendsPanel::OnStartRemoveShopPopup() {
    coveringShops_ = std::max(coveringShops_ - 1, 0);
    if (coveringShops_ == 0) menus::ShowAll(disactivablesElements, true);
}
