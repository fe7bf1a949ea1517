// Requests of the menus, and replies that are only passed on to their features.
#include <algorithm>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "career/CareerManager.h"
#include "economy/deals/DealsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "economy/timedbags/TimedBagManager.h"
#include "events/league/UIWCEndRewardPage.h"
#include "events/league/WclManager.h"
#include "events/SpecialEventsManager.h"
#include "net/ClientTriggersManager.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "protocol/client_trigger_request.h"
#include "protocol/client_trigger_response.h"
#include "protocol/equipment_update.h"
#include "protocol/friend_challenge.h"
#include "protocol/friends_activity.h"
#include "protocol/lucky_shot_consolation.h"
#include "protocol/minigame_result.h"
#include "protocol/open_timed_bag_for_product_request.h"
#include "protocol/open_timed_bag_for_slot_request.h"
#include "protocol/purchase_other.h"
#include "protocol/purchase_product.h"
#include "protocol/start_timed_bag_for_slot_request.h"
#include "protocol/tutorial_shown.h"
#include "protocol/update_counter.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/leaderboards/UILeaderboardPopup.h"
#include "ui/UIRoot.h"

using net::Kind;
using net::Request;
using vazizo::req;

// ==== The player

void ServerConnection::GetUserInfo() {
    GetOpponentInfo(net::Player().userData.id, true);
}

void ServerConnection::SendTutorialShown(int index, const std::vector<int>& completedStates) {
    if (const TutorialManager* tutorial = TutorialManager::Get(); tutorial && !tutorial->IsCompleted()) return;
    req request = Request(Kind::tutorial_shown);
    request.tutorial_shown_data.Make().index = index;
    request.tutorial_shown_data->completed_states = completedStates;
    request.rtt_data = lastRTT_Raw;
    Ask(request);
}

void ServerConnection::SendAllSlotsData(const std::string& selectedSlots,
                                        const std::vector<vazizo::equipment_update>& equipmentUpdates) {
    req request = Request(Kind::equipment_update_request);
    request.equipment_selected_slots = selectedSlots;
    request.equipment_update_data = equipmentUpdates;
    Ask(request);
}

void ServerConnection::SendUpdateCounter(int CounterId, int Value) {
    vazizo::update_counter counter;
    counter.id = CounterId;
    counter.value = Value;
    Ask(Request(Kind::update_counter, &req::update_counter_data, counter));
}

void ServerConnection::SendClientTriggerRequest(int triggerId, int uid, bool isFresh) {
    vazizo::client_trigger_request report;
    report.uid = uid;
    report.id = triggerId;
    report.is_fresh = isFresh;
    Ask(Request(Kind::client_trigger_request, &req::client_trigger_request_data, report));
}

void ServerConnection::OnTriggerResponse(const vazizo::client_trigger_response& data) {
    if (ClientTriggersManager* triggers = ClientTriggersManager::Get()) triggers->ReceiveAckFromServer(data.uid);
}

void ServerConnection::SearchUserResponseReceived(const std::vector<vazizo::searched_user_info>& users) {
    DisplayNameChangeResponse.Invoke(users);
}

// ==== Friends and leaderboards

void ServerConnection::GetLeaderboardRequest() {
    req request = Request(Kind::get_leaderboard_request);
    request.user_info_request_data = net::Player().userData.id;
    SendRequest(request, false, false);
}

void ServerConnection::LeaderboardReceived(const vazizo::leaderboard& data) {
    if (UILeaderboardPopup* popup = net::Menus().leaderboardPopup) popup->LeaderboardDataResponse(data);
    net::Game().OnLeaderboardDataReceived(data);
}

void ServerConnection::FriendOnlineInfoReceived(const vazizo::friend_online& data) {
    if (PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance()) friends->FriendOnline(data, false);
}

void ServerConnection::FriendsActivityReceived(const vazizo::friends_activity& data) {
    FriendsActivityData = data;
    PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    if (!friends) return;
    for (const vazizo::friend_challenge& challenge : data.friend_challenge_activity_data)
        friends->PlayWithFriendReceived(challenge);
    friends->CheckForFriendRecentlyOnlineNotif();
    friends->SaveFriendsRecentlyOnlineByPlayerPrefs();
}

// ==== The shop and bonuses

void ServerConnection::PurchaseProduct(const std::string& productId, int quantity, bool isDeal) {
    vazizo::purchase_product purchase;
    purchase.purchase_id = productId;
    purchase.quantity = quantity;
    purchase.is_deal = isDeal;
    Ask(Request(Kind::purchase_product_request, &req::purchase_product_request_data, purchase));
}

void ServerConnection::PurchaseOtherProduct(const std::string& productId, const std::string& data) {
    vazizo::purchase_other purchase;
    purchase.id = productId;
    purchase.quantity = 1;
    if (!data.empty()) purchase.additional_data.push_back(data);
    Ask(Request(Kind::purchase_other_request, &req::purchase_other_request_data, purchase));
}

void ServerConnection::RequestShopCardsRefresh() {
    SendBundleStatus({0});
}

void ServerConnection::ReceivedShopCardsUpdate(const vazizo::shop_cards& data) {
    if (DealsManager* deals = DealsManager::Instance()) deals->SetupDeals(data);
}

void ServerConnection::RequestDailyDealsUpdate() {
    Ask(Request(Kind::shop_deal_status_request));
}

void ServerConnection::ReceivedDailyDealsUpdate(const vazizo::shop_deal_status& data) {
    if (auto* deals = RididizaDailyDealsManager::GetInstance()) deals->ReceivedDataFromServer(&data);
}

void ServerConnection::CollectDailyBonus() {
    *GameManager::FirstSessionGiftAvailable = false;
    Ask(Request(Kind::trigger_daily_bonus));
}

void ServerConnection::DailyBonusTriggerEvent() {
    *GameManager::FirstSessionGiftAvailable = true;
    net::TellScreens("UpdateInterface");
}

void ServerConnection::SpinRequest() {
    Ask(Request(Kind::spin_request));
}

// ==== Bags

void ServerConnection::SendBagRequest(vazizo::bag_request::bag_type type, vazizo::bag_request::page_type pageType) {
    vazizo::bag_request bag;
    bag.type = type;
    bag.page = pageType;
    Ask(Request(Kind::bag_request, &req::bag_request_data, bag));
}

void ServerConnection::SendPOMBagRequest(const std::string& pomId, const std::vector<int>& ids) {
    req request = Request(Kind::pom_prize_request);
    request.pom_id = pomId;
    request.pom_products_list = ids;
    Ask(request);
}

void ServerConnection::SendStartTimedBag(int SlotIndex) {
    req request = Request(Kind::start_timed_bag_for_slot_request);
    request.start_timed_bag_for_slot_request_field.Make().slot = SlotIndex;
    Ask(request);
}

void ServerConnection::ReceivedStartTimedBagResponse(const vazizo::start_timed_bag_for_slot_response& data) {
    if (TimedBagManager* bags = TimedBagManager::Get()) bags->receivedStartTimedBagResponse(data);
}

void ServerConnection::SendOpenWaitingTimedBag(int SlotIndex) {
    net::Menus().ShowWaitingPanel(Translate("feedback_please_wait"));
    req request = Request(Kind::open_timed_bag_for_product_request);
    request.open_timed_bag_for_product_request_field.Make().slot = SlotIndex;
    Ask(request);
}

void ServerConnection::SendOpenReadyTimedBag(int SlotIndex) {
    req request = Request(Kind::open_timed_bag_for_slot_request);
    request.open_timed_bag_for_slot_request_field.Make().slot = SlotIndex;
    Ask(request);
}

// ==== The career

static req CareerStatusRequest(Kind kind) {
    net::Career().WaitingUpdateStatus = true;
    return Request(kind);
}

void ServerConnection::SendCareerStatusRequest() {
    Ask(CareerStatusRequest(Kind::career_status_request));
}

void ServerConnection::SendCareerRefillRequest() {
    Ask(CareerStatusRequest(Kind::career_refill_request));
}

void ServerConnection::SendCareerInfiniteMatchesRequest() {
    Ask(CareerStatusRequest(Kind::career_infinite_match_request));
}

void ServerConnection::SendCareerFriendsProgressRequest() {
    Ask(Request(Kind::career_friends_progress_request));
}

void ServerConnection::CareerStatusUpdateReceived(const vazizo::career_status_data& data) {
    net::Career().CareerStatusUpdateReceived(data);
}

void ServerConnection::CareerRewardReceived(const vazizo::career_reward& data) {
    net::Career().CareerRewardReceived(data);
}

void ServerConnection::CareerFriendProgressReceived(const vazizo::career_friends_progress& data) {
    net::Career().OnCareerFriendsProgressReceived(&data);
}

// ==== Cup events and the championship league

void ServerConnection::SpecialEventStatusRequest() {
    Ask(Request(Kind::cup_event_status_request));
}

void ServerConnection::SpecialEventEntryRequest() {
    Ask(Request(Kind::cup_event_ticket_request));
}

void ServerConnection::RequestVipPassConsume(const std::string& dHandle) {
    req request = Request(Kind::cup_event_vip_pass_request);
    request.dhandle = dHandle;
    Ask(request);
}

void ServerConnection::ReceiveVipPassResponse(const vazizo::cup_event_vip_pass_response& data) {
    if (SpecialEventsManager* events = SpecialEventsManager::Get()) events->ReceiveVipPassResponse(data);
}

void ServerConnection::SeasonalLeaderboardRequest() {
    Ask(Request(Kind::seasonal_leaderboard_request));
}

void ServerConnection::SeasonalLeaderboardResponse(const vazizo::seasonal_leaderboard_response& data) {
    if (WclManager* league = WclManager::Get()) league->OnLeaderboardReceived(data);
}

void ServerConnection::SeasonalLeaderboardTopContributorsRequest(const std::string& countryCode) {
    req request = Request(Kind::seasonal_leaderboard_country_request);
    request.seasonal_leaderboard_country_code = countryCode;
    Ask(request);
}

void ServerConnection::SeasonalLeaderboardTopContributorsResponse(
    const vazizo::seasonal_leaderboard_country_result& data) {
    if (WclManager* league = WclManager::Get()) league->OnCountryLeaderboardReceived(data);
}

void ServerConnection::SpecialEventAwardRequest() {
    Ask(Request(Kind::seasonal_leaderboard_award_request));
}

void ServerConnection::SpecialEventAwardResponse(const vazizo::seasonal_leaderboard_result& data) {
    if (WclManager* league = WclManager::Get()) league->OnRewardReceived(data);
    if (auto* page = net::ActivePage<UIWCEndRewardPage>()) page->OnRewardResponse(data);
}

// ==== The lucky shot

void ServerConnection::SendMinigameRequest() {
    Ask(Request(Kind::minigame_request));
}

void ServerConnection::SendMinigameResult(int prizeWonIndex, int /*setupId*/, double light, double secondaryId) {
    vazizo::minigame_result result;
    result.result = prizeWonIndex;
    result.secondary_id = secondaryId;
    result.light_value = light;
    Ask(Request(Kind::minigame_result, &req::minigame_result_data, result));
}

void ServerConnection::ReceiveMinigameResponse(const vazizo::minigame_response& data) {
    if (LuckyShotManager* luckyShot = LuckyShotManager::Instance()) luckyShot->OnResultResponse(data);
}

void ServerConnection::SendMinigameUpdateRequest() {
    Ask(Request(Kind::lucky_shot_update_request));
}

void ServerConnection::ReceiveLuckyShotUpdateResponse(const vazizo::lucky_shot& data) {
    if (LuckyShotManager* luckyShot = LuckyShotManager::Instance()) luckyShot->OnNewData(data);
}

void ServerConnection::SendLSConsolationRequest() {
    Ask(Request(Kind::lucky_shot_consolation_request));
}

void ServerConnection::ReceiveLSConsolationResponse(const vazizo::lucky_shot_consolation& data) {
    if (data.result == vazizo::lucky_shot_consolation::result_enum::success)
        net::Game().OnConsolationPrizeReceived(net::OrNone(data.consolation_prize));
}

// ==== Achievements

void ServerConnection::AchievementLevelUpRequest(int achiLevelId) {
    req request = Request(Kind::new_achievements);
    request.achievement_id = achiLevelId;
    Ask(request);
}

void ServerConnection::AchievementLevelRewardCollectRequest(int achiLevelId) {
    req request = Request(Kind::achievement_reward_request);
    request.achievement_id = achiLevelId;
    Ask(request);
}

void ServerConnection::OnAchievementLevelUpRequest(const AchievementEventArgs& args) {
    AchievementLevelUpRequest(ResolveAchievementServerLevelId(&args));
}

void ServerConnection::OnAchievementLevelRewardCollectRequest(const AchievementEventArgs& args) {
    AchievementLevelRewardCollectRequest(ResolveAchievementServerLevelId(&args));
}

// The server knows only the ids of levels, so an achievement's own id is replaced by the id of its current level.
int ServerConnection::ResolveAchievementServerLevelId(const AchievementEventArgs* args) {
    if (!args) return 0;
    if (!args->achievement || args->achiLevelId != args->achievement->ID) return args->achiLevelId;
    const std::vector<int>& levels = args->achievement->LevelIds;
    if (levels.empty() || std::ranges::count(levels, args->achiLevelId)) return args->achiLevelId;
    return levels[std::clamp(args->achievement->GetLevel(), 0, static_cast<int>(levels.size()) - 1)];
}
