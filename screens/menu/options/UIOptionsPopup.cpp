#include "screens/menu/options/UIOptionsPopup.h"

#include <string>
#include <string_view>
#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "app/settings/GameFeatureFlagsUI.h"
#include "app/sound/GameAudioManager.h"
#include "core/native/PluginsUtils.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "match/bot/PlayerAI.h"
#include "match/skills/SkillsManager.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "screens/menu/main/UIMainPage.h"
#include "services/platform/ZazudoVURO.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/UIDropDown.h"
#include "ui/widgets/UIToggleGameObjectSwapper.h"

using engine::Settings;

DESCRIBE(UIOptionsPopup, UIWindow) {
    FIELDS(accountPanelNotConnected, accountPanelLoggedIn, accountPanelNotLoggedIn, accountCommon, settingsPanel,
           infoPanel, debugPanel, scroller, languageRow, creditsRow);
    FIELDS(audioToggle, musicToggle, powerBarToggle, shootAndMoveToggle, strikerPositionToggle, receiveStatusToggle,
           sendMyStatusToggle, btBack, btTargetAdsAllow, btTargetAdsDontAllow, tfVersion, tfUserId);
    FIELDS(playerStatsGroup, playerAiGroup, showPlayerStats, showPlayerAi, tfPlayerStats, serverDropDown);
    METHODS(OnChangeLanguage, OnPlayerDataReceived, UpdateTargetAds, Signal_OnBackRelease, Signal_OnAudioSwitch,
            Signal_OnMusicSwitch, Signal_OnPowerBarSwitch, Signal_OnShootAndMoveSwitch, ToggleSetRightOrLeftPosition,
            ToggleReceiveFriendStatus, ToggleSendMyStatus, Signal_OnTargetAdsAllow, Signal_OnTargetAdsDontAllow);
    METHODS(Signal_Language, Signal_Credits, Signal_OnInfoRelease, Signal_OnPrivacyRelease,
            Signal_OnTermsAndConditionsRelease, Signal_MoreGames, Signal_Connect, Signal_LoginFacebook,
            Signal_LogoutFacebook, Signal_LogoutGuest, Signal_LoginTessaron, Signal_LogoutTessaron);
    METHODS(ShowDebugRows, TogglePlayerStats, TogglePlayerAi, SetPlayerAiLevel, ChangeStadium, ToggleInputLag,
            ToggleActivateServerTargetsLogic, Signal_Dropdown_ChooseServer);
}

// --- Showing and hiding

void UIOptionsPopup::OnShow() {
    if (std::exchange(isFirstTime_, false)) *ShowDebugOptions = false;
    ReEnableElementsForFPS();
    FillData();
    scroller->Get<engine::RectTransform>()->SetAnchoredPosition({});
    ReadSwitches();
    btBack->interactable = true;
    UISound::Play("menu_big_panel_open");
    startRemoveMsgSent_ = false;
    Enter();
    UpdateTargetAds();
    TellPage("OnBigPanelAppearing");
    VazizoAnalyticsEvents::Instance()->OnUIOptionsPopupEnter();
}

void UIOptionsPopup::FillData() {
    const PlayerData& player = *PlayerData::Instance();
    ShowAccount();
    Show(powerBarToggle->Owner().Parent(), false);
    Show(languageRow, *ShowLanguage);
    Show(creditsRow, *ShowCredits);
    Show(debugPanel, *ShowDebugOptions && PluginsUtils::IsDebugBuild());
    const bool isForDevelopers = PluginsUtils::IsDebugBuild();
    tfVersion->SetText(isForDevelopers ? GameManager::GetGameVersionString() : PluginsUtils::GetVersionString());
    tfUserId->SetText(player.dataPlayerReady ? player.userData.id : "");
    GameFeatureFlagsUI::ApplyOptions(this);
}

void UIOptionsPopup::ShowAccount() {
    using Realm = vazizo::create_session::realm_enum;
    const bool connected = ServerConnection::Instance()->IsConnected();
    const Realm realm = PlayerData::Instance()->loginData.realm;
    Show(accountPanelNotConnected, !connected);
    Show(accountPanelLoggedIn, connected && realm != Realm::guest);
    Show(accountPanelNotLoggedIn, connected && realm == Realm::guest);
    Show(accountPanelLoggedIn->FindChild("rowLogoutFB"), realm == Realm::facebook);
}

void UIOptionsPopup::ReadSwitches() {
    const Settings& settings = Settings::Shared();
    audioToggle->SetIsOn(GameAudioManager::Instance()->SoundsEnabled());
    musicToggle->SetIsOn(GameAudioManager::Instance()->MusicsEnabled());
    powerBarToggle->SetIsOn(settings.GetInt("PowerBarOnRight", 0) == 1);
    shootAndMoveToggle->SetIsOn(settings.GetInt("ShootAndMove", 0) == 1);
    strikerPositionToggle->SetIsOn(settings.GetInt("shot_pos", 0) == 0);
    receiveStatusToggle->SetIsOn(receivedStatusAtShow_ = *GameManager::ReceiveFriendsOnlineStatusEnabled);
    sendMyStatusToggle->SetIsOn(sentMyStatusAtShow_ = *GameManager::SendMyOnlineStatusEnabled);
}

void UIOptionsPopup::UpdateTargetAds() {
    const ZazudoVURO* consent = ZazudoVURO::Instance();
    const bool given = consent && consent->TargetedAdsConsentIsGiven();
    btTargetAdsAllow->interactable = !given;
    btTargetAdsDontAllow->interactable = given;
}

void UIOptionsPopup::DisableElementsForFPS() {
    Show(scroller, false);
}

void UIOptionsPopup::ReEnableElementsForFPS() {
    Show(scroller, true);
}

void UIOptionsPopup::Signal_OnBackRelease() {
    if (!Press()) return;
    VazizoAnalyticsEvents::Instance()->OnUIMainPageEnter();
    btBack->interactable = false;
    ClosePopupInternal();
}

void UIOptionsPopup::ClosePopupInternal() {
    if (!Close()) return;
    TellPage("OnStartRemoveBigPanel");
    startRemoveMsgSent_ = true;
    UISound::Play("menu_big_panel_close");
}

void UIOptionsPopup::OnHide() {
    if (!std::exchange(startRemoveMsgSent_, true)) TellPage("OnStartRemoveBigPanel");
    TellPage("OnBigPanelRemoved");
    SendFriendSwitches();
    UIRoot::Instance()->RemoveCreditsPanel();
    UIRoot::Instance()->RemoveLanguagePanel();
}

void UIOptionsPopup::SendFriendSwitches() const {
    const bool receives = receiveStatusToggle->IsOn(), sends = sendMyStatusToggle->IsOn();
    if (receives == receivedStatusAtShow_ && sends == sentMyStatusAtShow_) return;
    ServerConnection::Instance()->SendUpdateSettings(!sends, !receives);
    PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    if (friends && !receives) friends->RemoveAllFriendOnlineNotices();
}

// --- Settings

void UIOptionsPopup::Signal_OnAudioSwitch(bool) {
    GameAudioManager& audio = *GameAudioManager::Instance();
    audio.SoundsEnabled() ? audio.DisableSounds() : audio.EnableSounds();
    UISound::Click();
}

void UIOptionsPopup::Signal_OnMusicSwitch(bool) {
    UISound::Click();
    GameAudioManager& audio = *GameAudioManager::Instance();
    audio.MusicsEnabled() ? audio.DisableMusics() : audio.EnableMusics();
    if (const UIScreenOf<UIMainPage>& page = UIRoot::Instance()->MainPage; page.IsActive()) page->UpdateSounds();
}

static void StoreSwitch(const char* key, bool isOn) {
    UISound::Click();
    Settings::Shared().SetInt(key, isOn);
}

void UIOptionsPopup::Signal_OnPowerBarSwitch(bool isOn) {
    StoreSwitch("PowerBarOnRight", isOn);
}

void UIOptionsPopup::Signal_OnShootAndMoveSwitch(bool isOn) {
    StoreSwitch("ShootAndMove", isOn);
}

void UIOptionsPopup::ToggleSetRightOrLeftPosition(bool isOn) {
    Settings::Shared().SetInt("shot_pos", isOn ? 0 : 1);
    strikerPositionToggle->SetIsOn(isOn);
}

void UIOptionsPopup::ToggleReceiveFriendStatus(bool isOn) {
    if (GameFeatureFlags::SettingsFriendOptionsDisabled()) return;
    *GameManager::ReceiveFriendsOnlineStatusEnabled = isOn;
    StoreSwitch("ReceiveFriendsOnlineStatus", isOn);
}

void UIOptionsPopup::ToggleSendMyStatus(bool isOn) {
    if (GameFeatureFlags::SettingsFriendOptionsDisabled()) return;
    *GameManager::SendMyOnlineStatusEnabled = isOn;
    StoreSwitch("SendMyOnlineStatus", isOn);
}

void UIOptionsPopup::Signal_OnTargetAdsAllow() {
    UISound::Play("lucky_ball_ready");
    if (ZazudoVURO* consent = ZazudoVURO::Instance()) consent->OnOptionsTargetedAdsAllowed();
    UpdateTargetAds();
}

void UIOptionsPopup::Signal_OnTargetAdsDontAllow() {
    UISound::Click();
    if (ZazudoVURO* consent = ZazudoVURO::Instance()) consent->OnOptionsTargetedAdsRevoked();
}

void UIOptionsPopup::Signal_Language() {
    if (Press()) UIRoot::Instance()->ShowLanguagePanel();
}

void UIOptionsPopup::Signal_Credits() {
    if (Press()) UIRoot::Instance()->ShowCreditsPanel();
}

// --- The account and the maker's pages

void UIOptionsPopup::Signal_OnInfoRelease() {
    if (Press()) PluginsUtils::ShowCorporateInfo();
}

void UIOptionsPopup::Signal_OnPrivacyRelease() {
    if (Press()) PluginsUtils::ShowPrivacyPolicy();
}

void UIOptionsPopup::Signal_OnTermsAndConditionsRelease() {
    if (Press()) PluginsUtils::ShowTermsAndConditions();
}

bool UIOptionsPopup::PressAccountButton(bool needsSocialNetwork) const {
    if (GameFeatureFlags::SettingsAccountSectionDisabled()) return false;
    if (!needsSocialNetwork) return Press();
    return !GameFeatureFlags::SettingsFacebookOptionsDisabled() && Press() && ZireriZadoruzi::Instance();
}

void UIOptionsPopup::LeaveToLoginPage() {
    UIManager::Get()->PopPopup();
    UIManager::Get()->GoToPage("LoginPage");
    GameManager::Instance()->OnChangingToPage("LoginPage", false);
}

void UIOptionsPopup::Signal_MoreGames() {
    if (PressAccountButton()) PluginsUtils::ShowMoreGames();
}

void UIOptionsPopup::Signal_Connect() {
    if (PressAccountButton()) LeaveToLoginPage();
}

void UIOptionsPopup::Signal_LoginFacebook() {
    if (!PressAccountButton(true)) return;
    LoginManager::Instance()->LoginWithFacebook(ConnectionSituation::FacebookFromOptions);
    UIRoot::Instance()->ShowWaitConnectionPanel(false);
}

void UIOptionsPopup::Signal_LogoutFacebook() {
    if (!PressAccountButton(true)) return;
    Settings::Shared().Delete("alternate_token_id");
    ZireriZadoruzi::Instance()->LogOut();
    *PlayerData::hasToResetLocalProduct = true;
    LeaveToLoginPage();
    ServerConnection::Instance()->CloseSSLStream();
}

void UIOptionsPopup::Signal_LogoutGuest() {
    if (!PressAccountButton()) return;
    LeaveToLoginPage();
    ServerConnection::Instance()->CloseSSLStream();
}

// --- For developers

void UIOptionsPopup::ShowDebugRows() {
    *ShowDebugOptions = true;
    FillData();
    serverDropDown->ClearItems();
    for (int idx = 0; idx <= static_cast<int>(ServerCategory::Dev_db_nv); ++idx)
        serverDropDown->AddItem(std::string(engine::NameOf(IdxToServerCategory(idx))), {});
    serverDropDown->SetValue(ServerCategoryToIdx(ServerConnection::Instance()->currentServerData.category));
}

static void FlipGroup(engine::SceneObject& group, engine::Text& label, std::string_view name) {
    label.SetText(engine::Str(group.IsActiveSelf() ? "Show " : "Hide ", name));
    group.SetActive(!group.IsActiveSelf());
}

void UIOptionsPopup::TogglePlayerStats() {
    tfPlayerStats->SetText(SkillsManager::Get()->printSkill());
    FlipGroup(*playerStatsGroup, *showPlayerStats, "Player Stats");
}

void UIOptionsPopup::TogglePlayerAi() {
    FlipGroup(*playerAiGroup, *showPlayerAi, "Player AI");
}

void UIOptionsPopup::SetPlayerAiLevel(int value) {
    const auto level = static_cast<AISkillLevel>(value);
    for (PlayerAI* striker : engine::World::FindAll<PlayerAI>(true)) striker->skillLevel = level;
    for (GoalkeeperAI* keeper : engine::World::FindAll<GoalkeeperAI>(true)) keeper->skillLevel = level;
}

void UIOptionsPopup::ChangeStadium() {
    Settings::Shared().SetInt("StadiumNumber", Settings::Shared().GetInt("StadiumNumber", 0) == 0);
}

ServerCategory UIOptionsPopup::IdxToServerCategory(int idx) {
    const bool listed = idx >= 1 && idx <= static_cast<int>(ServerCategory::Dev_db_nv);
    return listed ? static_cast<ServerCategory>(idx) : ServerCategory::Local;
}

int UIOptionsPopup::ServerCategoryToIdx(ServerCategory category) {
    return static_cast<int>(IdxToServerCategory(static_cast<int>(category)));
}

// Another server clears the stored login, which no player should be able to do.
void UIOptionsPopup::Signal_Dropdown_ChooseServer(int newValue) {
    if (!PluginsUtils::IsDebugBuild() || !Press(Gate::None)) return;
    ServerConnection& connection = *ServerConnection::Instance();
    if (IdxToServerCategory(newValue) == connection.currentServerData.category) return;
    LeaveToLoginPage();
    connection.ChangeHost(IdxToServerCategory(newValue));
}
