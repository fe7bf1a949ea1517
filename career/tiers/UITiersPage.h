#pragma once
// Where the player chooses the league of his next match. He has chosen the kind of match on the main page.
#include <string>
#include <vector>

#include "engine/scene/PerRun.h"
#include "ui/UIMenuPage.h"

class UIFreeCashButton;
class UIShopButton;
class UITierItem;
class UITiersScroller;
class UIUserPanel;
namespace engine {
class Text;
}

class UITiersPage : public UIMenuPage {
public:
    static inline engine::PerRun<bool> GoneInPlaying;  // a card has started a match
    static inline engine::PerRun<bool> ShowMoreExpensiveTier;
    static inline engine::PerRun<bool> FirstTimeInTiersPageAttackerDefender,
        FirstTimeInTiersPageShooting;  // for this user

    // Set by the scene
    engine::Ref<engine::SceneObject> userPanelPrefab, userPanelPlaceholder, topBarGo;
    engine::Ref<UITiersScroller> tiersScroller;
    engine::Ref<UIFreeCashButton> btFreeCashButton;  // stays hidden: the user panel has one
    engine::Ref<engine::SceneObject> multiplayerAttackerDefenderIcon, multiplayerShotsIcon, friendsOnlineBadgeGo;
    engine::Ref<engine::Text> tfMultiplayerFreeKicks, tfMultiplayerShootingRace, tfFriendOnlineBadge;
    std::vector<engine::Ref<engine::SceneObject>> disactivablesElements;  // hidden while the shop covers the page

    engine::Ref<UIUserPanel> userPanel;    // created when the page shows, destroyed when it is left
    engine::Ref<UIShopButton> shopButton;  // the footer's

    void Signal_OnShow() override;
    void Signal_OnHide() override;

    void Signal_OnBackRelease();
    void Signal_OnMainPageRelease() { Signal_OnBackRelease(); }
    void Signal_OnCustomizeRelease();
    void Signal_OnShopRelease();
    void Signal_OnFreeCoinsRelease();
    void PlayWithFriendsClick();
    void LoginWithFacebookWithPrize();

    void OnShopPopupAppearing();
    void OnShopPopupAppeared() { ShowDisactivables(false); }
    void OnStartRemoveShopPopup() { ShowDisactivables(true); }
    void OnShopPopupRemoved();
    void OnLoadingPopupClose();
    void OnRefreshTiersDownloads();
    void OnUpdateUiForMcPromo() {}
    void UpdateInterface();
    void OnPlayerAvatarReceived();
    void Instance_OnAchievementLeveledUp();
    void UpdateFriendsOnlineBadge();
    bool ActualTiersInfoIsActive() const { return false; }
    UITierItem* GetActualTiers() const;

    void Setup() override;
    void OnHomeClick(FooterBar*) override { Signal_OnMainPageRelease(); }
    void OnFriendClick(FooterBar*) override { PlayWithFriendsClick(); }
    void OnCustomizeClick(FooterBar*) override { Signal_OnCustomizeRelease(); }
    void OnShopClick(FooterBar*) override { Signal_OnShopRelease(); }

private:
    void OnLeaving(const std::string& pageName) override;
    bool HasLeft() const override;
    std::optional<FooterBar::FooterStatus> FooterStatus() const override { return FooterBar::FooterStatus::otherPage; }
    void ShowTopBar();
    void ShowDisactivables(bool shown);

    bool subscribedToAchievements_ = false;
};
