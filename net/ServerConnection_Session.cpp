// The session's state completes the login. Each part of it is passed to its feature; the order matters.
#include <algorithm>

#include "analytics/VazizoABTests.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/HeldMoney.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/PlayerData.h"
#include "app/StoredCredentials.h"
#include "career/CareerManager.h"
#include "career/tiers/UITiersPage.h"
#include "config/ConfigurationManager.h"
#include "config/KVMapHolderManager.h"
#include "core/native/PluginsUtils.h"
#include "customization/catalogue/CustomizationDownloadsManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/pages/UICustomizePage.h"
#include "economy/balls/BallsManager.h"
#include "economy/deals/DealsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "economy/goods/WelcomeBonusManager.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "events/league/UIWCEndRewardPage.h"
#include "events/league/WclManager.h"
#include "events/league/WclTopContributorItem.h"
#include "events/SpecialEventsManager.h"
#include "events/vip/VipTournamentHandler.h"
#include "match/ChatManager.h"
#include "match/GameplayManager.h"
#include "match/skills/SkillsManager.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/achievements/UIAchievementsMenu.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/store/VazizoStoreChanges.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "promotions/game/VazizoPromotions.h"
#include "protocol/bundles_status.h"
#include "protocol/career_status_data.h"
#include "protocol/configuration_changed.h"
#include "protocol/cup_event_status_data.h"
#include "protocol/cup_event_visible_data.h"
#include "protocol/cup_event_wrapped_data.h"
#include "protocol/leaderboard_award.h"
#include "protocol/leaderboard_result.h"
#include "protocol/leaderboard_result_info_list.h"
#include "protocol/lucky_shot.h"
#include "protocol/referral_reward_info.h"
#include "protocol/seasonal_leaderboard_registration.h"
#include "protocol/seasonal_leaderboard_result.h"
#include "protocol/session_state.h"
#include "protocol/setting.h"
#include "protocol/setting_value.h"
#include "protocol/subsystem_auth_token.h"
#include "protocol/tutorial_shown.h"
#include "protocol/update_settings_request.h"
#include "screens/menu/connection/UIWaitConnectionPanel.h"
#include "screens/menu/main/UIMainPage.h"
#include "services/ads/ZazivoDuradAri.h"
#include "services/notices/NotificationsManager.h"
#include "services/platform/VazizoNewsfeed.h"
#include "services/platform/VazizoRewardedLinks.h"
#include "services/platform/ZazudoVURO.h"
#include "services/platform/ZororuVuruRu.h"
#include "social/friends/FriendsRemoteNotifications.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/gifts/VazizoGifts.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

using engine::Settings;
using net::Kind;
using vazizo::session_state;

namespace {

using SettingName = vazizo::setting::setting_enum;
using AwardType = vazizo::leaderboard_award::result_type;

void ApplyServerSettings(const session_state& data) {
    for (const vazizo::setting& setting : data.settings) {
        bool enabled = !(setting.value && setting.value->bool_value);
        if (setting.name == SettingName::hide_online_status) {
            *GameManager::SendMyOnlineStatusEnabled = enabled;
            Settings::Shared().SetInt("SendMyOnlineStatus", enabled);
        } else if (setting.name == SettingName::disable_online_notifications) {
            *GameManager::ReceiveFriendsOnlineStatusEnabled = enabled;
            Settings::Shared().SetInt("ReceiveFriendsOnlineStatus", enabled);
        }
    }
}

// In the first session with a new version, the game shows what is new in it, except to new players.
void CheckUpgradeInfo() {
    Settings& settings = Settings::Shared();
    const TutorialManager* tutorial = TutorialManager::Get();
    std::string version = PluginsUtils::GetVersionString();
    std::string firstTimeKey = (net::IsSocialLogin() ? "first_time_fb_" : "first_time_guest_") + version;
    bool isFirstTime = settings.GetInt(firstTimeKey, 1) == 1;
    bool mayShow = net::IsSocialLogin() ? *ServerConnection::tokenHasChanged
                                        : !tutorial || tutorial->GetStateDone(TutorialStates::ShootingRaceTutorial);
    *GameManager::ShowUpgradeInfoPanel = isFirstTime && mayShow && net::Configuration().IsUpgradeInfoPopupEnabled() &&
                                         settings.GetText("last_upgrade_info_shown") != version;
    settings.SetInt(firstTimeKey, 0);
    *ServerConnection::tokenHasChanged = true;
}

void ForgetEarlierSession() {
    if (SkillsManager* skills = SkillsManager::Get()) skills->ResetSkills();
    if (BallsManager* balls = BallsManager::Get()) balls->ResetBalls();
    if (auto* downloads = CustomizationDownloadsManager::Get()) downloads->SynchBundleIdsWithServer();
}

void ApplyCupEvents(const session_state& data) {
    SpecialEventsManager* events = SpecialEventsManager::Get();
    if (!events) return;
    const vazizo::cup_event_status_data *current = nullptr, *next = nullptr;
    for (const vazizo::cup_event_wrapped_data& entry : data.cup_event_status_list) {
        if (entry.cup_event_type == "current") current = net::OrNone(entry.cup_event_status);
        if (entry.cup_event_type == "next" && !next) next = net::OrNone(entry.cup_event_status);
    }
    if (current) {
        *VipTournamentHandler::dHandle = current->dhandle;
        events->SetActiveEvent(net::WithCounters(*current));
        if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnCupEventServerUpdate();
    } else {
        events->UnsetActiveEvent();
    }
    if (next)
        events->SetNextEvent(*next);
    else
        events->UnsetNextEvent();
    if (const auto& visible = data.cup_event_visibility)
        events->SetVisibleEvent(visible->visible_chapter_id, visible->secs_to_end_visibility);
    else
        events->UnsetVisibleEvent();
}

void ApplyEquipment(const session_state& data) {
    net::Configuration().InitializeCharacterCustomizationManager();
    if (auto* equipment = PlayerCustomizationDataHolder::Get()) equipment->ReadPlayerDataFromServer(data);
    if (UICustomizePage* page = net::Menus().CustomizePage) page->OnUserChanged();
    if (OtherUserDataStorage* opponents = OtherUserDataStorage::Get()) opponents->Clear();
}

void TellServices(const session_state& data) {
    using Token = vazizo::subsystem_auth_token;
    if (VazizoNewsfeed* news = VazizoNewsfeed::Instance()) news->SetPayingUser(data.is_paying_customer);
    if (ZazivoDuradAri* videos = ZazivoDuradAri::Instance())
        videos->OnDataFromSessionStateReceived(net::OrNone(data.video_ads_status));
    if (GDPRManager* consent = ZazudoVURO::Instance()) {
        const auto& tokens = data.subsystem_auth_token_data;
        auto token = std::ranges::find(tokens, Token::subsystem_type::quorvel, &Token::type);
        consent->Initialize(net::Player().userData.id, data.country_code,
                            token == tokens.end() ? "" : token->token.value_or(""));
    }
}

void ApplyTestGroups(const session_state& data) {
    VazizoABTests::Instance().TreatABTestData(data.user_abtests);
    if (KVMapHolderManager* values = KVMapHolderManager::Get()) values->RegisterKeyValues(data.user_kv_map);
    net::Career().SetupEndlessInfiniteMatches();
    net::Configuration().ParseABTestedTabs();
    ChatManager::RefreshActiveFlags();
}

void ApplyTimedBags(const session_state& data) {
    TimedBagManager* bags = TimedBagManager::Get();
    if (!bags) return;
    if (data.user_timed_bags.empty())
        bags->Initialize();
    else
        bags->Initialize(data.user_timed_bags);
}

// A prize that is shown later. The session's balance already includes it.
GameManager::Prize HoldBack(bool isCash, int amount) {
    return std::make_shared<HeldMoney>(isCash, amount, true);
}

GameManager::Prize HoldBack(const vazizo::leaderboard_award& award) {
    return HoldBack(award.type == AwardType::cash, static_cast<int>(std::min<uint32_t>(award.amount, INT32_MAX)));
}

bool IsBoardShown(const vazizo::leaderboard_result& result) {
    using Board = vazizo::leaderboard_result::result_type;
    if (result.type == Board::friends_t) return net::Configuration().IsLeaderboardFriendsEnabled();
    return result.type != Board::world_t || net::Configuration().IsLeaderboardWorldEnabled();
}

void ApplyCompetitionResults(const session_state& data) {
    *GameManager::CompetitionResultInfo = data.leaderboard_result_data;
    auto& awarded = *GameManager::CompetitionAwardResultList;
    awarded.reset();
    GameManager::CompetitionPrizes->clear();
    *GameManager::LeaguePromoIdx = -1;
    *GameManager::ShowLastCompetitionLeagueResult = false;
    if (!data.leaderboard_result_data) return;

    const vazizo::leaderboard_result_info_list& results = *data.leaderboard_result_data;
    for (const vazizo::leaderboard_result& result : results.leaderboards) {
        if (!IsBoardShown(result)) continue;
        auto award = net::Game().GetLeaderboardAward(&result);
        if (!award || award->amount == 0) continue;
        GameManager::CompetitionPrizes->push_back(HoldBack(*award));
        if (!awarded) awarded.emplace();
        awarded->push_back(result);
    }
    *GameManager::ShowLastCompetitionLeagueResult = results.winnings != 0 && !awarded;
    PlayerData::SaveCompetitionResult(data.competition_id, results);

    std::string leagueKey = net::Player().userData.id + "_current_league";
    int league = static_cast<int>(data.current_league);
    if (league != 0 && league > Settings::Shared().GetInt(leagueKey)) {
        Settings::Shared().SetInt(leagueKey, league);
        Settings::Shared().Save();
        *GameManager::LeaguePromoIdx = league;
    }
}

// The first Monday at 19:00 after the competition's end.
engine::DateTime CompetitionNoticeTime(uint32_t secondsToEnd) {
    constexpr int kMonday = 1, kHour = 19;
    engine::DateTime end = engine::DateTime::Now() + engine::TimeSpan::FromSeconds(secondsToEnd);
    engine::DateTime::Parts parts = end.GetParts();
    int days = (kMonday - parts.dayOfWeek + 7) % 7;
    if (days == 0 && parts.hour >= kHour) days = 7;
    return end.Date() + engine::TimeSpan::FromSeconds((days * 24 + kHour) * 3600);
}

void RaiseLoginEvents(const session_state& data) {
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_SESSION_STARTED);
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_USER_LOGGED_IN);
    if (net::IsSocialLogin())
        RaisePromotionEvent(VazizoPromoEventIds::EVENT_USER_LOGGED_IN_AS_FACEBOOK);
    else if (net::Player().loginData.realm == net::Realm::guest)
        RaisePromotionEvent(VazizoPromoEventIds::EVENT_USER_LOGGED_IN_AS_GUEST);
    RaisePromotionEvent(data.is_paying_customer ? VazizoPromoEventIds::EVENT_IS_PAYING_USER
                                                : VazizoPromoEventIds::EVENT_IS_NONPAYING_USER);
}

void RemovePanelsOfLastSession() {
    UIRoot& menus = net::Menus();
    menus.RemoveNetworkErrorPanel();
    menus.RemoveWaitingMiniPanel();
    menus.RemoveFeedbackMessage();
    menus.RemoveSendGiftsPanel();
    menus.RemoveVideoAdsCareerRefillPanel();
}

void RemoveChallengeNotices() {
    if (NotificationsManager* notices = NotificationsManager::Instance())
        notices->RemoveNotificationsOfType(NotificationType::FriendChallange);
}

void ForgetEarlierUser() {
    if (UIMainPage* page = net::Menus().MainPage) page->ResetIsInitialized();
    *UITiersPage::FirstTimeInTiersPageAttackerDefender = *UITiersPage::FirstTimeInTiersPageShooting = true;
    RemoveChallengeNotices();
    if (PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance()) {
        friends->ClearFriendsList();
        friends->ResetPlayWithFriendsData();
    }
    net::Career().OnUserChanged();
}

void ApplyFriends(const session_state& data, bool followsAnotherUser) {
    *UIRoot::AvoidChallenges = *GameManager::ShowFacebookFriendsInvite = false;
    GameManager::FacebookInviteRewardList->clear();
    GameManager::FacebookInvitePrizes->clear();
    if (!net::IsSocialLogin()) return;

    if (PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance()) friends->SendFriendsRequest();
    RemoveChallengeNotices();
    if (VazizoGifts* gifts = VazizoGifts::Instance()) gifts->OnSessionStateReceived(data, followsAnotherUser);
    if (!net::Configuration().IsFacebookInvitePrizePopupEnabled()) return;
    for (const vazizo::referral_reward_info& reward : data.facebook_referral_rewards)
        GameManager::FacebookInvitePrizes->push_back(HoldBack(false, reward.coins));
    *GameManager::FacebookInviteRewardList = data.facebook_referral_rewards;
}

void ApplySeason(const session_state& data) {
    *UIWCEndRewardPage::AwardConsumed = false;
    WclManager* league = WclManager::Get();
    if (const auto& registration = data.seasonal_leaderboard_registration_data; registration && league)
        league->serverScoreboard = registration->seasonal_leaderboard_id.value_or("");
    if (const auto& result = data.seasonal_leaderboard_result_data; result && league)
        league->OnLeaderboardsEnded(*result);
}

void ApplyOffers(const session_state& data) {
    const vazizo::lucky_shot* status = net::OrNone(data.lucky_shot_status);
    if (LuckyShotManager* luckyShot = LuckyShotManager::Instance()) luckyShot->SetConfigurationData(status);
    *GameManager::CanShowLuckyShotAvailable = status && status->secs_until_next_free_lucky_shot < 1 &&
                                              net::Configuration().GetGeneralParameter("LSImmediatePopupActive", true);
    if (WelcomeBonusManager* bonus = WelcomeBonusManager::Get())
        bonus->Initialize(net::OrNone(data.welcome_bonus_data));
    if (auto* deals = RididizaDailyDealsManager::GetInstance())
        deals->ReceivedDataFromServer(net::OrNone(data.new_shop_deal_status));
}

std::string PropertyText(const engine::Json& value) {
    return value.IsText() ? value.Text() : value.IsNull() ? "" : value.WriteCompact();
}

}  // namespace

void ServerConnection::SessionStateReceived(const session_state& data) {
    if (!threadLooping_ && !*UseOfflineBackend) return;
    if (DealsManager* deals = DealsManager::Instance(); deals && data.shop_card_data)
        deals->SetupDeals(*data.shop_card_data);
    if (GameplayManager* match = GameplayManager::Get()) match->SessionStateReceived();
    if (!*disableServerConnectionTimeout) StopSessionStateCheck();
    sessionStateArrived = true;
    *resumeFromPause = false;
    if (!data.using_alternate_token && !data.alternate_token.empty())
        StoredCredentials::Set(alternateTokenID, data.alternate_token);
    if (LoginManager* logins = LoginManager::Instance(); logins && logins->isLoggingingFacebook)
        return LoginWithCredentials(net::Realm::facebook, true);

    ApplyServerSettings(data);
    RestartPingLoop();
    net::Game().ResetUserInfoUpdateDelayed();
    std::string userId = data.user_id.value_or("");
    const Arrival arrival{.endsLogin = isLoggingIn, .isNewUser = userId != prevUserId_, .isFirst = prevUserId_.empty()};
    prevUserId_ = userId;

    EndLogin(data, arrival);
    FillProfile(data, arrival);
    ApplyBonuses(data);
    net::Career().SetupCareerStatus(net::OrNone(data.career_status));
    CompetitionId = data.competition_id;
    ApplyCompetitionResults(data);
    BeginSession(data, arrival);
    OpenMenus(arrival);

    ApplyFriends(data, arrival.isNewUser && !arrival.isFirst);
    if (VazizoRewardedLinks* links = VazizoRewardedLinks::Instance()) links->OnSessionStateReceived();
    if (VazizoStoreChanges* store = VazizoStoreChanges::Instance()) store->RefreshReplacements();
    ServerTimeReceived(data.server_timestamp);
    if (net::IsOnPage("MatchMakingPage")) LeaveGameQueue("MainPage", true);
    if (!refereeBall_) refereeBall_ = engine::World::FindWithTag("BallReferee");
    if (refereeBall_) refereeBall_->SetActive(false);
    ApplySeason(data);
    ApplyOffers(data);
}

void ServerConnection::EndLogin(const session_state& data, const Arrival& arrival) {
    if (VazizoPromotions* promotions = VazizoPromotions::Instance(); promotions && arrival.isNewUser)
        promotions->DeferPromotionEventsToInitializationEnd();
    if (ZororuVuruRu* rating = ZororuVuruRu::Instance()) rating->rateIsEnabledOnServer = data.rate_it_enabled;
    if (arrival.endsLogin) {
        if (UIWaitConnectionPanel* panel = net::WaitPanel()) panel->OnConnectionToServerDone();
        isLoggingIn = false;
        if (UIPopup* popup = net::Pages().FrontPopup()) popup->Owner().Send("LoginCallback", true);
    }
    if (DownloadConfigFilesActive && ConfigurationManager::GetUsedConfigurationVersion() < data.latest_configuration)
        net::Configuration().CheckConfigurationFile();
    net::Career().SetupEndlessInfiniteMatches();
    CheckUpgradeInfo();
    if (ZireriZadoruzi* network = ZireriZadoruzi::Instance(); network && network->IsLoggedIn())
        network->RefreshPermissionsDeclined();
}

void ServerConnection::FillProfile(const session_state& data, const Arrival& arrival) {
    freeCoinsBonusData = data.free_coins_bonus;
    freeCoinsBonusDataReceiveTime = net::DeviceTime();
    if (!arrival.isFirst) ForgetEarlierSession();
    // Prizes of the previous user.
    if (arrival.isNewUser) *GameManager::FacebookLoginPrize = *GameManager::UpgradeGamePrize = nullptr;
    net::Player().Initialize(data);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) {
        analytics->OnSessionStateReceived();
        analytics->OnPayingCustomerInfo(data.is_paying_customer);
    }
    ApplyCupEvents(data);
    *AchievementsManager::completedAchiesLevels = data.achievements;
    *AchievementsManager::achiLevelsToCollect = data.achievements_to_collect;
    *ConfigurationManager::achievementsManagerInitialized = false;  // the lists above belong to this user
    ConfigurationManager::TryInitializeAchievementsManager();
    ApplyEquipment(data);
    TellServices(data);
    ApplyTestGroups(data);
    ApplyTimedBags(data);
    FriendsRemoteNotifications::Analyze();
}

// What the main page offers when the session begins. The free spin is offered only if there is no other news.
void ServerConnection::ApplyBonuses(const session_state& data) {
    for (GameManager::Prize* prize : {&*GameManager::FacebookLoginPrize, &*GameManager::UpgradeGamePrize})
        if (*prize) *prize = HoldBack(true, (*prize)->Amount());  // not shown in an earlier session
    if (net::IsSocialLogin() && data.facebook_bonus && data.facebook_bonus->delta_amount > 0) {
        if (ZireriZadoruzi* network = ZireriZadoruzi::Instance()) network->DisableLikeForFirstSessionAfterFirstLogin();
        *GameManager::FacebookLoginPrize = HoldBack(true, data.facebook_bonus->delta_amount);
        *GameManager::FacebookLoginName = true;
        canShowWelcomeBackBonus = false;
    }
    if (data.upgrade_bonus) {
        *GameManager::UpgradeGamePrize = HoldBack(true, data.upgrade_bonus->delta_amount);
        canShowWelcomeBackBonus = false;
        if (net::Configuration().IsUpgradeInfoPopupEnabled()) *GameManager::ShowUpgradeInfoPanel = true;
    }
    if (data.is_client_update_available) {
        canShowWelcomeBackBonus = false;
        *GameManager::UpgradeGameInvite = true;
    }
    OnServerPropsReceived(data.server_props.value_or(""));

    *GameManager::FirstSessionGiftAvailable = false;
    *GameManager::DailyBonusQuantity = data.daily_bonus_quantity;
    *GameManager::DailyBonusType = data.daily_bonus_type;

    int64_t untilSpin = data.secs_until_next_free_bonus_spin;
    freeSpinDataReceiveTime = net::DeviceTime();
    freeSpinSecsUntilNext = static_cast<float>(untilSpin);
    *GameManager::FreeSpinAvailable = untilSpin == 0 || untilSpin == -1;
    *GameManager::CanShowFreeSpinAvailable = untilSpin == 0 && canShowWelcomeBackBonus && !net::IsInTutorial();
    if (*GameManager::CanShowFreeSpinAvailable) canShowWelcomeBackBonus = false;
}

void ServerConnection::BeginSession(const session_state& data, const Arrival& arrival) {
    state = ClientState::Offgame;
    connectedToServer = true;
    tryingConnecting = waitingForResults = false;
    if (TutorialManager* tutorial = TutorialManager::Get()) {
        vazizo::tutorial_shown progress = net::OrEmpty(data.tutorial_data);
        tutorial->SessionStart(progress.index, progress.completed_states);
    }
    if (VazizoPromotions* promotions = VazizoPromotions::Instance()) {
        if (arrival.isNewUser) promotions->OnSessionStateReceived(arrival.isFirst);
        if (arrival.isNewUser && arrival.endsLogin) {
            waitingLoginCountryCode = true;
            RaiseLoginEvents(data);
        }
        promotions->OnAbTestData(data.user_abtests);
    }
    competitionDataReceiveTime = net::DeviceTime();
    competitionSecsUntilNext = static_cast<float>(data.seconds_to_competition_end);
    *GameManager::CompetitionNotifDateTime = CompetitionNoticeTime(data.seconds_to_competition_end);
}

void ServerConnection::OpenMenus(const Arrival& arrival) {
    RemovePanelsOfLastSession();
    if (arrival.isNewUser) ForgetEarlierUser();
    if (auto* achievements = net::ComponentOf<UIAchievementsMenu>(net::Menus().AchievementsPanel.Object()))
        achievements->InvalidateAchievementsUI();
    if (LoginManager* logins = LoginManager::Instance()) logins->OnLogin();
    matchingTimeout_.Stop();

    bool isUpgradePending = *retryUpgrade || isUpdatingGuest;
    if (*initPlayerDataArrived && !*initSessionStateArrived && !isUpgradePending) net::GoToPage("MainPage");
    *initSessionStateArrived = true;
    *initPlayerDataArrived = false;
    CheckForPendingMatch(PendingMatch::Bot);
    CheckForPendingMatch(PendingMatch::Minigame);
    if (isUpgradePending)
        SendUpgradeGuestRequest(retryFbToken_);
    else if (UIMainPage* page = net::ActivePage<UIMainPage>())
        page->RefreshButtons();
}

void ServerConnection::OnServerPropsReceived(std::string_view serverProps) {
    engine::Json properties;
    engine::ParseJson(serverProps, properties);
    engine::Parse(PropertyText(properties["scoreboard_max_rank"]), *WclTopContributorItem::MAX_VISUALIZABLE_RANK);
    if (std::string flow = PropertyText(properties["pellaroads_new_flow"]); !flow.empty())
        pellaroAdsNewFlowEnabled = flow == "enabled";
    if (std::string flow = PropertyText(properties["luckyshot_and_spin_flow"]); !flow.empty())
        *LuckyShotManager::MainMoreComplexFlow = flow == "enabled";
    currentServerID = PropertyText(properties["server_id"]);
    if (currentServerID.empty()) currentServerID = "0";
}

// ==== Other messages of the session

void ServerConnection::SendServerTimeRequest() {
    if (IsConnected()) Ask(net::Request(Kind::server_time_request));
}

void ServerConnection::ServerTimeReceived(uint64_t server_timestamp) {
    if (server_timestamp != 0) net::Player().SyncClientAndServerTime(server_timestamp);
}

void ServerConnection::ConfigurationChangedReceived(const vazizo::configuration_changed& data) {
    if (ConfigurationManager::GetUsedConfigurationVersion() < data.new_configuration_version)
        configurationNeedUpdate = true;
}

void ServerConnection::SendBundleStatus(const std::vector<int>& bundlesData) {
    vazizo::req request = net::Request(Kind::bundles_status);
    request.bundles_status_data.Make().downloaded = bundlesData;
    Ask(request);
}

void ServerConnection::SendUpdateSettings(bool hideOnlineStatus, bool disableOnlineNotifications) {
    vazizo::req request = net::Request(Kind::update_settings);
    for (auto [name, value] : {std::pair(SettingName::hide_online_status, hideOnlineStatus),
                               std::pair(SettingName::disable_online_notifications, disableOnlineNotifications)}) {
        vazizo::setting& setting = request.update_settings_request_data.Make().settings.emplace_back();
        setting.name = name;
        setting.value.Make().bool_value = value;
    }
    Ask(request);
}
