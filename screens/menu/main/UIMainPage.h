#pragma once
// The first page of the menus, from which every way of playing starts. While it is shown, it opens the popups that wait
// for the player, one after another. Sources: UIMainPage (showing), _Buttons, _Badges, _Checks (each frame).
#include <string>
#include <vector>

#include "app/types.h"
#include "engine/scene/PerRun.h"
#include "ui/UIMenuPage.h"

class TutorialItem;
class UIShopButton;
class UISpecialEventBadgeBase;
class UIStartPageMenu;
class UITimedBagsBar;
class UIUserPanel;
namespace engine {
class Button;
class Text;
}  // namespace engine

class UIMainPage : public UIMenuPage {
public:
    static inline engine::PerRun<bool> allowChangeBackground;  // a match was shown: the next show calls InitSession()
    static inline engine::PerRun<bool> NoEnterAnim;

    // Set by the scene. The user panel and the bags' bar are made from their templates at the first show.
    engine::Ref<UIStartPageMenu> startPageMenu;
    engine::Ref<engine::SceneObject> userPanelTemplate, userPanelPlaceholder;
    engine::Ref<engine::SceneObject> timedBagsBarTemplate, timedBagsPlaceholder;
    engine::Ref<engine::SceneObject> spEventBadgePlaceHolder;
    engine::Ref<engine::Button> btMail, btConnectOffline;
    engine::Ref<engine::Text> tfPromoBtnLabel, tfConnectBtnLabel;
    engine::Ref<engine::SceneObject> topBar, weeklyCompetition, loadingBG;
    std::vector<engine::Ref<engine::SceneObject>> disactivablesElements;  // hidden while a big panel covers the page
    engine::Ref<TutorialItem> careerBtn;

    engine::Ref<UIUserPanel> userPanel;
    engine::Ref<UITimedBagsBar> timedBagsBar;
    engine::Ref<UISpecialEventBadgeBase> spEventBadge;
    engine::Ref<UIShopButton> shopButton;  // these three are the footer's
    engine::Ref<engine::Button> customizeButton, playWithFriendButton;

    // ==== Showing and updating

    void Signal_OnShow() override;
    void Signal_OnHide() override;
    void OnConnectionToServerDone() { Signal_OnShow(); }
    void PageInitialize();
    void ResetIsInitialized() { PageInitialize(); }  // for another player
    void RefreshButtons() { UpdateBtnsForConnectionState(); }
    void SetupElements() {}
    float HeaderHeight() const;
    void UpdateBtnsForConnectionState();
    void CheckPlayerLevelChanges(int newLevel);
    void DisableElementsForFPS();  // calls are counted: the elements return when the last big panel closes
    void ReEnableElementsForFPS(bool forced);

    // ==== Leaving

    bool TakesTouches() const override;  // also false while a timed bag's panel is open
    void GoToOpenBagPage(int slot);
    void OpenCustomizeImmediately();
    void ToggleLoading(bool value);
    bool IsPageEnterAnimDone() const;  // before that the back key does nothing

    // ==== Buttons

    void Signal_OnSpinAndWinRelease();
    void Signal_OnOptionsRelease();
    void Signal_OnMailRelease();
    void Signal_OnConnectOfflineRelease();
    void Signal_OnShopRelease();
    void Signal_OnPromotionsRelease();
    void Signal_OnPromotionsRelease(const std::string& name);
    void Signal_OnFreeCoinsRelease();
    void Signal_OnTimedBagsRelease();
    void Signal_OnCustomizeRelease();
    void Signal_OnFacebookClick() {}
    void Signal_OnPlayCareer();
    void OnSoftCurrencyPlusRelease();
    void OnHardCurrencyPlusRelease() { OnSoftCurrencyPlusRelease(); }
    void LoginWithFacebookWithPrize();
    void PlayWithFriendsClick();
    void OnGiftingRelease();
    void OnGiftingDisabledRelease();
    void PlayCareerClick();
    void PlayMultiplayerFreeKicks();
    void PlayMultiplayerShootingRace();
    void PlayMultiplayer1VS1Click();
    void PlayMinigamesClick();
    void PlayPracticeClick(GameplayTypes type = GameplayTypes::Practice);
    void OnSpinWinClick();
    void OnLuckyShot();

    void Setup() override;
    void ReSetupFooterBar() { Setup(); }
    void OnFriendClick(FooterBar*) override { PlayWithFriendsClick(); }
    void OnCustomizeClick(FooterBar*) override { Signal_OnCustomizeRelease(); }
    void OnShopClick(FooterBar*) override { Signal_OnShopRelease(); }

    // ==== News, events and new kits

    void UpdateNewsfeedButton();
    bool CheckNewsFeedUrgent(bool checkUIElements);  // whether it opened the board
    void IgnoreNewsFeedUrgent() {}
    void ConfigureSpecialEventBadge(bool update);  // `update`: offline, the badge plays its exit animation
    void SetupFooterOfficialkits();

    // ==== Messages

    void UpdateInterface();
    void Instance_OnAchievementLeveledUp();
    void OnPlayerDataReceived();
    void OnPlayerAvatarReceived();
    void UpdateBagBadges();
    void UpdateOnPromoPurchase() { UpdateBagBadges(); }
    void OnUpdateUiForJuskPromo() {}
    void OnGiftReceived() {}
    void OnChangeLanguage();
    void UpdateSounds();
    void OnShopPopupAppearing();
    void OnShopPopupAppeared();
    void OnStartRemoveShopPopup();
    void OnShopPopupRemoved();
    void OnBigPanelAppeared() { DisableElementsForFPS(); }
    void OnWheelPanelAppeared();
    void OnMinigamesPanelAppeared() { DisableElementsForFPS(); }
    void OnStartRemoveBigPanel() { ReEnableElementsForFPS(false); }
    void OnStartRemoveWheelPanel();
    void OnStartRemoveMinigamesPanel() { ReEnableElementsForFPS(false); }
    void OnWheelPanelRemoved();
    void OnMinigamesPanelRemoved() { OnWheelPanelRemoved(); }
    void OnMinigamesPanelAppearing();
    void OnLeaderboardPopupAppeared() { HideFigures(); }
    void OnChangingPanelOnPage();
    void OnCreditsPanelAppeared();
    void OnStartRemoveCreditsPanel();

    void OnFrame() override;

private:
    // Values of `pageToGo_`
    static constexpr const char* kMap = "Career3DPage";
    static constexpr const char* kPractice = "PracticeFake";  // not a page: practice starts once the stadium has loaded

    std::optional<FooterBar::FooterStatus> FooterStatus() const override { return FooterBar::FooterStatus::main; }

    void OnLeaving(const std::string& pageName) override;
    bool HasLeft() const override;

    bool RestartsForReconnectionTest();
    void LeaveSpecialEvent();
    void MendTutorial();
    void ReturnToMenus();
    bool RetriesConnection();
    void ShowPlayer();
    void ShowTimedBags();
    void ShowButtons();
    void BeginEntry();
    void SetupLabels();
    void SetupShopButton();
    void ShowDisactivables(bool shown);
    void AnnounceLevel(int level);
    static engine::SceneObject* PresentedStriker();

    bool IsInNewsWindow() const;
    bool PressButton(Gate gate, std::string_view sound = "click") const;  // not right after a press on the news
    void ChooseTier(GameplayTypes type, int tierId);

    void HideSpecialEventBadge(bool animated);

    void DriveFreeKicksUnlock();
    void RunChecks();
    void StartPracticeWhenLoaded();

    int disableElementsCounter_ = 0;
    double lastNewsClickTimer_ = -1;  // game time
    int lastPlayerLevel_ = 0;
    bool isOffline_ = false;
    bool pageInitialized_ = false;
    bool isFirstTime_ = true;
    bool subscribedToAchievements_ = false;
    int connectionCount_ = 0;
    double upTimer_ = -1;      // game time of the last round of checks
    double isCoveredAt_ = -1;  // game time at which the map's loader hides the page
};
