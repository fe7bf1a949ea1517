#pragma once
// The options: one scrolling column of account, settings and information. Its blocks and rows arrange themselves, so
// that whatever is hidden leaves no gap.

#include "engine/scene/PerRun.h"
#include "net/ServerData.h"
#include "ui/UIWindow.h"

class UIDropDown;
class UIToggleGameObjectSwapper;
namespace engine {
class Button;
class Text;
}  // namespace engine

class UIOptionsPopup : public UIWindow {
public:
    static inline engine::PerRun<bool> ShowCredits{true}, ShowLanguage{true};
    static inline engine::PerRun<bool> ShowDebugOptions;  // has an effect in development builds only

    // Set by the scene. The blocks from the top: one of the first three shows.
    engine::Ref<engine::SceneObject> accountPanelNotConnected, accountPanelLoggedIn, accountPanelNotLoggedIn;
    engine::Ref<engine::SceneObject> accountCommon, settingsPanel, infoPanel, debugPanel;
    engine::Ref<engine::SceneObject> scroller, languageRow, creditsRow;
    engine::Ref<UIToggleGameObjectSwapper> audioToggle, musicToggle, powerBarToggle, shootAndMoveToggle;
    engine::Ref<UIToggleGameObjectSwapper> strikerPositionToggle, receiveStatusToggle, sendMyStatusToggle;
    engine::Ref<engine::Button> btBack, btTargetAdsAllow, btTargetAdsDontAllow;
    engine::Ref<engine::Text> tfVersion, tfUserId;
    engine::Ref<engine::SceneObject> playerStatsGroup, playerAiGroup;
    engine::Ref<engine::Text> showPlayerStats, showPlayerAi, tfPlayerStats;
    engine::Ref<UIDropDown> serverDropDown;

    void OnShow() override;
    void OnHide() override;
    void OnChangeLanguage() { FillData(); }
    void OnPlayerDataReceived() { FillData(); }
    void UpdateTargetAds();
    void DisableElementsForFPS();  // while the credits cover it
    void ReEnableElementsForFPS();

    void Signal_OnBackRelease();
    void OnBackButtonAction() override { Signal_OnBackRelease(); }

    // ==== Settings
    void Signal_OnAudioSwitch(bool isOn);
    void Signal_OnMusicSwitch(bool isOn);
    void Signal_OnPowerBarSwitch(bool isOn);
    void Signal_OnShootAndMoveSwitch(bool isOn);
    void ToggleSetRightOrLeftPosition(bool isOn);
    void ToggleReceiveFriendStatus(bool isOn);
    void ToggleSendMyStatus(bool isOn);
    void Signal_OnTargetAdsAllow();
    void Signal_OnTargetAdsDontAllow();
    void Signal_Language();
    void Signal_Credits();

    // ==== The account and the maker's pages
    void Signal_OnInfoRelease();
    void Signal_OnPrivacyRelease();
    void Signal_OnTermsAndConditionsRelease();
    void Signal_MoreGames();
    void Signal_Connect();
    void Signal_LoginFacebook();
    void Signal_LogoutFacebook();
    void Signal_LogoutGuest();
    void Signal_LoginTessaron() { Press(); }
    void Signal_LogoutTessaron() { Press(); }

    // ==== For developers
    void ShowDebugRows();
    void TogglePlayerStats();
    void TogglePlayerAi();
    void SetPlayerAiLevel(int value);
    void ChangeStadium();
    void ToggleInputLag() { Press(Gate::None); }
    void ToggleActivateServerTargetsLogic() { Press(Gate::None); }
    void Signal_Dropdown_ChooseServer(int newValue);
    static ServerCategory IdxToServerCategory(int idx);
    static int ServerCategoryToIdx(ServerCategory category);

private:
    void OnEntered() override { TellPage("OnBigPanelAppeared"); }
    void FillData();
    void ShowAccount();
    void ReadSwitches();
    void SendFriendSwitches() const;
    bool PressAccountButton(bool needsSocialNetwork = false) const;
    void ClosePopupInternal();
    static void LeaveToLoginPage();  // before the connection closes: the popup still sends changed settings

    bool isFirstTime_ = true, startRemoveMsgSent_ = false;
    bool receivedStatusAtShow_ = false, sentMyStatusAtShow_ = false;
};
