// Sends requests, and has the table that assigns replies to their handlers.
#include <algorithm>
#include <stdexcept>

#include "app/GameManager.h"
#include "core/TaskExecutorScript.h"
#include "engine/base/Log.h"
#include "localbackend/match/FakeServer.h"
#include "localbackend/OfflineBackendService.h"
#include "match/GameplayManager.h"
#include "net/IConnectionStateListener.h"
#include "net/ServerConnection.h"
#include "net/ServerLink.h"
#include "net/Surroundings.h"
#include "protocol/envelope.h"
#include "protocol/Envelopes.h"
#include "protocol/game_starting.h"
#include "protocol/GameDTO.h"
#include "protocol/lucky_ball.h"
#include "protocol/purchase_other_result.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/gifts/OnGiftAction.h"

using net::Kind;
using vazizo::req;

namespace {

using Connection = ServerConnection;

enum class From { Anywhere, ServerOnly };

struct Route {
    Kind kind;
    From from;
    void (*handle)(Connection&, const req&);
};

// Passes the payload to the handler. Drops a reply without payload.
template <auto payload, auto handler>
void Hand(Connection& connection, const req& reply) {
    if (reply.*payload) (connection.*handler)(*(reply.*payload));
}

template <auto payload, auto handler>
void HandInMatch(Connection& connection, const req& reply) {
    if (connection.multiplayerMatchActive) Hand<payload, handler>(connection, reply);
}

void HandShot(Connection& connection, const req& reply) {
    if (!reply.shot_taken_data) return;
    if (connection.multiplayerMatchActive) {
        connection.OpponentShot(*reply.shot_taken_data, reply.rtt_data);
    } else if (connection.multiplayerMatchWillStart) {
        connection.pooledShot = reply.shot_taken_data;
        connection.pooledShotRtt = reply.rtt_data;
    }
}

void HandShotOutcome(Connection& connection, const req& reply) {
    if (reply.shot_outcome_data && (connection.multiplayerMatchActive || connection.state == ClientState::Playing))
        connection.OpponentShotOutcome(*reply.shot_outcome_data, reply.rtt_data);
}

void HandTurnStart(Connection& connection, const req& reply) {
    if (connection.state == ClientState::Playing)
        connection.StartTurnReceived(net::OrNone(reply.turn_start_data), reply.rtt_data, false);
}

void HandTurnTimeout(Connection& connection, const req& reply) {
    if (connection.multiplayerMatchActive) connection.TurnTimeoutReceived(net::OrNone(reply.turn_timeout_data));
}

void HandQueueResult(Connection& connection, const req& reply) {
    if (reply.enter_game_queue_response_data)
        connection.EnterGameQueueResultReceived(*reply.enter_game_queue_response_data, reply.user_info_request_data);
}

void HandGameStarting(Connection& connection, const req& reply) {
    if (reply.game_starting_data) connection.GameStartingReceived(*reply.game_starting_data, false);
}

void HandChat(Connection& connection, const req& reply) {
    if (reply.chat_message_notification_data) connection.OnChatReceived(*reply.chat_message_notification_data, false);
}

void HandLuckyBall(Connection& connection, const req& reply) {
    if (reply.lucky_ball_data) connection.LuckyBallEventReceived(reply.lucky_ball_data->is_player);
}

void HandFriends(Connection&, const req& reply) {
    if (PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance())
        friends->FriendsResponseReceived(reply.get_friend_response_data);
}

void HandGiftRequest(Connection&, const req& reply) {
    if (reply.gift_action_request_data) OnGiftAction::OnGiftActionRequestReceived(*reply.gift_action_request_data);
}

void HandGiftResponse(Connection&, const req& reply) {
    if (reply.gift_action_response_data) OnGiftAction::OnGiftActionResponseReceived(*reply.gift_action_response_data);
}

void HandShopUpdate(Connection& connection, const req& reply) {
    Hand<&req::shop_card_data, &Connection::ReceivedShopCardsUpdate>(connection, reply);
    Hand<&req::shop_deal_status_data, &Connection::ReceivedDailyDealsUpdate>(connection, reply);
}

#define PAYLOAD(field, handler) Hand<&req::field, &Connection::handler>
#define IN_MATCH(field, handler) HandInMatch<&req::field, &Connection::handler>
#define CALL(call) [](Connection& connection, [[maybe_unused]] const req& reply) { connection.call; }

// clang-format off
constexpr Route kRoutes[] = {
    {Kind::session_state, From::Anywhere, PAYLOAD(session_state_data, SessionStateReceived)},
    {Kind::game_starting, From::Anywhere, HandGameStarting},
    {Kind::game_started, From::Anywhere, PAYLOAD(game_started_data, GameStartedReceived)},
    {Kind::game_ended, From::ServerOnly, PAYLOAD(game_ended_data, GameEndedReceived)},
    {Kind::disconnect, From::ServerOnly, PAYLOAD(disconnect_data, ClientDisconnectReceived)},
    {Kind::shot_taken, From::ServerOnly, HandShot},
    {Kind::shot_outcome, From::ServerOnly, HandShotOutcome},
    {Kind::pang, From::Anywhere, PAYLOAD(pang_data, UpdateRTT)},
    {Kind::user_info_response, From::Anywhere, PAYLOAD(user_info_response_data, UserInfoReceived)},
    {Kind::configuration_changed, From::ServerOnly, PAYLOAD(configuration_changed_data, ConfigurationChangedReceived)},
    {Kind::enter_game_queue_response, From::Anywhere, HandQueueResult},
    {Kind::match_request, From::ServerOnly, PAYLOAD(match_request_data, MatchRequestReceived)},
    {Kind::get_friend_response, From::Anywhere, HandFriends},
    {Kind::chat_message_notification, From::ServerOnly, HandChat},
    {Kind::user_info_update, From::Anywhere, PAYLOAD(user_info_update_data, UserInfoUpdated)},
    {Kind::collect_free_coins_response, From::Anywhere,
     PAYLOAD(collect_free_coins_response_data, ReceiveFreeCoinsResponse)},
    {Kind::purchase_product_response, From::Anywhere,
     PAYLOAD(purchase_product_response_data, PurchaseProductResponse)},
    {Kind::upgrade_guest_response, From::Anywhere, PAYLOAD(upgrade_guest_response_data, UpgradeGuestResponse)},
    {Kind::match_request_declined, From::ServerOnly, PAYLOAD(match_request_declined_data, RematchDeclinedReceived)},
    {Kind::search_user_response, From::Anywhere, CALL(SearchUserResponseReceived(reply.search_user_response_data))},
    {Kind::spin_response, From::Anywhere, PAYLOAD(spin_response_data, SpinResponse)},
    {Kind::referee_request, From::ServerOnly, PAYLOAD(referee_request_data, RefereeRequestReceived)},
    {Kind::gift_action_request, From::ServerOnly, HandGiftRequest},
    {Kind::gift_action_response, From::Anywhere, HandGiftResponse},
    {Kind::turn_start, From::ServerOnly, HandTurnStart},
    {Kind::turn_timeout, From::ServerOnly, HandTurnTimeout},
    {Kind::extra_time_event, From::ServerOnly, IN_MATCH(extra_time_data, ExtraTimeReceived)},
    {Kind::bot_match_reward, From::Anywhere, PAYLOAD(bot_match_reward_data, BotMatchRewardResponse)},
    {Kind::time_out, From::ServerOnly, IN_MATCH(time_out_data, TimeOutReceived)},
    {Kind::bag_response, From::Anywhere, PAYLOAD(bag_response_data, ReceiveBagResponse)},
    {Kind::bot_match_start, From::Anywhere, PAYLOAD(bot_match_start_data, BotMatchStartResponse)},
    {Kind::trigger_daily_bonus, From::ServerOnly, CALL(DailyBonusTriggerEvent())},
    {Kind::minimize_game, From::ServerOnly, PAYLOAD(minimize_game_data, MinimizeGameReceived)},
    {Kind::get_leaderboard_response, From::Anywhere, PAYLOAD(get_leaderboard_response_data, LeaderboardReceived)},
    {Kind::update_state, From::ServerOnly, PAYLOAD(update_state_data, UpdateStateReceived)},
    {Kind::update_client_state, From::ServerOnly, PAYLOAD(update_client_state_data, UpdateClientStateReceived)},
    {Kind::goalkeeper_outcome, From::ServerOnly, PAYLOAD(goalkeeper_outcome_data, OpponentPlunge)},
    {Kind::lucky_ball, From::ServerOnly, HandLuckyBall},
    {Kind::career_status_update, From::Anywhere, PAYLOAD(career_status_update_data, CareerStatusUpdateReceived)},
    {Kind::career_reward, From::Anywhere, PAYLOAD(career_reward_data, CareerRewardReceived)},
    {Kind::career_friends_progress_response, From::Anywhere,
     PAYLOAD(career_friends_progress_data, CareerFriendProgressReceived)},
    {Kind::friend_online, From::ServerOnly, PAYLOAD(friend_online_data, FriendOnlineInfoReceived)},
    {Kind::friends_activity, From::ServerOnly, PAYLOAD(friends_activity_data, FriendsActivityReceived)},
    {Kind::purchase_other_response, From::Anywhere, PAYLOAD(purchase_other_response_data, PurchaseOtherResponse)},
    {Kind::open_timed_bag_for_product_response, From::Anywhere,
     PAYLOAD(open_timed_bag_for_product_response_field, ReceivedOpenWaitingTimedBagResponse)},
    {Kind::start_timed_bag_for_slot_response, From::Anywhere,
     PAYLOAD(start_timed_bag_for_slot_response_field, ReceivedStartTimedBagResponse)},
    {Kind::open_timed_bag_for_slot_response, From::Anywhere,
     PAYLOAD(open_timed_bag_for_slot_response_field, ReceivedOpenReadyTimedBagResponse)},
    {Kind::shop_cards, From::Anywhere, PAYLOAD(shop_card_data, ReceivedShopCardsUpdate)},
    {Kind::new_achievement_response, From::Anywhere,
     PAYLOAD(new_achievement_response_data, NewAchievementResponseReceived)},
    {Kind::achievement_reward_response, From::Anywhere,
     PAYLOAD(achievement_reward_response_data, RewardAchievementResponseReceived)},
    {Kind::referee_request_goalkeeper, From::ServerOnly,
     PAYLOAD(referee_request_goalkeeper_data, RefereeRequestGoalkeeperReceived)},
    {Kind::opponent_leave, From::ServerOnly, CALL(OpponentLeaveReceived())},
    {Kind::cup_event_status_update, From::Anywhere,
     CALL(OnSpecialEventUpdate(net::OrNone(reply.cup_event_status_update_data)))},
    {Kind::cup_event_reward, From::Anywhere, PAYLOAD(bag_response_data, OnSpecialEventReward)},
    {Kind::server_time_response, From::Anywhere, CALL(ServerTimeReceived(reply.server_timestamp))},
    {Kind::seasonal_leaderboard_response, From::Anywhere,
     PAYLOAD(seasonal_leaderboard_response_data, SeasonalLeaderboardResponse)},
    {Kind::seasonal_leaderboard_country_response, From::Anywhere,
     PAYLOAD(seasonal_leaderboard_country_response_data, SeasonalLeaderboardTopContributorsResponse)},
    {Kind::seasonal_leaderboard_award_response, From::Anywhere,
     PAYLOAD(seasonal_leaderboard_result_data, SpecialEventAwardResponse)},
    {Kind::video_ads_response, From::Anywhere, PAYLOAD(video_ads_response_data, OnVideoAdsResponse)},
    {Kind::video_ads_reset_progressive_response, From::Anywhere,
     PAYLOAD(video_ads_reset_progressive_response_data, OnVideoAdsResetProgressiveResponse)},
    {Kind::client_trigger_response, From::Anywhere, PAYLOAD(client_trigger_response_data, OnTriggerResponse)},
    {Kind::minigame_response, From::Anywhere, PAYLOAD(minigame_response_data, ReceiveMinigameResponse)},
    {Kind::lucky_shot_update_response, From::Anywhere,
     PAYLOAD(lucky_shot_update_response_data, ReceiveLuckyShotUpdateResponse)},
    {Kind::video_ads_token_response, From::Anywhere, PAYLOAD(video_ads_token_response_data, OnVideoAdsTokenResponse)},
    {Kind::lucky_shot_consolation_response, From::Anywhere,
     PAYLOAD(lucky_shot_consolation_data, ReceiveLSConsolationResponse)},
    {Kind::update_shop_cards, From::Anywhere, HandShopUpdate},
    {Kind::cup_event_vip_pass_response, From::ServerOnly,
     PAYLOAD(cup_event_vip_pass_response_data, ReceiveVipPassResponse)},
};
// clang-format on

#undef PAYLOAD
#undef IN_MATCH
#undef CALL

const Route* RouteOf(Kind kind) {
    const Route* route = std::ranges::find(kRoutes, kind, &Route::kind);
    return route == std::end(kRoutes) ? nullptr : route;
}

bool CarriesStatData(const req& reply) {
    return reply.stat_data != "none" && (reply.type == Kind::game_starting || reply.type == Kind::turn_start ||
                                         reply.type == Kind::bot_match_start || reply.type == Kind::game_timeout_event);
}

bool MayPassBeforeSession(Kind kind) {
    return kind == Kind::create_session ||
           (*Connection::UseOfflineBackend && (kind == Kind::shop_deal_status_request || kind == Kind::bundles_status));
}

}  // namespace

// ==== Requests

bool ServerConnection::ClientIsConnectedSafe() const {
    return (*UseOfflineBackend && offlineConnected) || (link_ && link_->IsConnected());
}

void ServerConnection::SendRequest(const req& r, bool isBot, bool avoidFakeServer) {
    if (!sessionStateArrived && !MayPassBeforeSession(r.type)) return;
    if (!*UseOfflineBackend && (!ClientIsConnectedSafe() || exceptionCatched))
        return CatchExceptionEvent("Server connection lost", "sending");

    if (*GameManager::BotEnabled && !avoidFakeServer) {
        if (FakeServer* botServer = FakeServer::Instance()) botServer->ReceiveMessages(r, isBot);
    } else if (*UseOfflineBackend) {
        if (OfflineBackendService* backend = OfflineBackendService::EnsureInstance()) backend->HandleRequest(r);
    } else {
        // Errors are noticed by the thread that reads.
        vazizo::envelope envelope;
        std::string bytes, error;
        if (vazizo::AddEnvelope(r, envelope, &error) && vazizo::GameDTO::WriteWithLength(envelope, bytes, &error))
            link_->Write(bytes);
        else
            engine::Log::Warning("[ServerConnection] A request cannot be encoded: " + error);
    }
}

vazizo::envelope ServerConnection::AddEnvelope(const req& request) {
    vazizo::envelope envelope;
    if (std::string error; !vazizo::AddEnvelope(request, envelope, &error)) throw std::runtime_error(error);
    return envelope;
}

vazizo::Nested<req> ServerConnection::RemoveEnvelope(vazizo::envelope envelope) {
    vazizo::Nested<req> request;
    if (std::string error; !vazizo::RemoveEnvelope(std::move(envelope), request, &error))
        throw std::runtime_error(error);
    return request;
}

// ==== Replies

void ServerConnection::DispatchLocalResponse(req request) {
    if (!TaskExecutorScript::Instance()) return;
    engine::Ref<ServerConnection> self = this;
    if (CarriesStatData(request))
        TaskExecutorScript::ScheduleTask([self, text = request.stat_data] {
            if (self) self->UpdateStatData(text);
        });

    const Route* route = RouteOf(request.type);
    if (!route || route->from != From::Anywhere) return;
    bool isOfVideo = request.type == Kind::video_ads_response || request.type == Kind::video_ads_token_response;
    if (isOfVideo && *UseOfflineBackend) return route->handle(*this, request);
    TaskExecutorScript::ScheduleTask([self, route, reply = std::move(request)] {
        if (self) route->handle(*self, reply);
    });
}

// Runs as a task of the main thread, so it sees the match's state at the time when the reply is handled.
void ServerConnection::DispatchNetworkResponse(const req& reply) {
    if (CarriesStatData(reply)) UpdateStatData(reply.stat_data);
    if (const Route* route = RouteOf(reply.type)) route->handle(*this, reply);
}

// ==== Loss of the connection

void ServerConnection::Subscribe(IConnectionStateListener* connectionStateListener) {
    if (!std::ranges::count(listeners_, connectionStateListener)) listeners_.push_back(connectionStateListener);
}

void ServerConnection::Unsubscribe(IConnectionStateListener* connectionStateListener) {
    std::erase(listeners_, connectionStateListener);
}

void ServerConnection::TellConnectionLost(bool requested) {
    for (IConnectionStateListener* listener : std::vector(listeners_.rbegin(), listeners_.rend()))
        if (std::ranges::count(listeners_, listener)) listener->OnConnectionLost(requested);
}

void ServerConnection::CatchExceptionEvent(std::string_view reason, std::string_view /*messageType*/) {
    if (exceptionCatched || net::IsOfflineLogin()) return;
    if (!*readExceptionOccurred && (net::IsOnPage("LoginPage") || !canLoginToServer)) return;

    if (net::Game().IsInPracticeGameplay()) retryConnection = true;
    pingResponseNotArrived = 0;
    exceptionCatched = true;
    sessionStateArrived = false;
    GameplayManager* match = GameplayManager::Get();
    if (state == ClientState::Playing) {
        if (*GameManager::BotEnabled) {
            // Stores the current score. If the match has been reported already, there is no record to update.
            if (IsMatchPending(PendingMatch::Bot)) SetPendingMatch(PendingMatch::Bot);
        } else if (match && match->GetStateData().gameType == GameType::MiniGame) {
            SetPendingMatch(PendingMatch::Minigame);
        }
    }
    results_.Stop();
    net::Game().OnConnectionLost(false, true);
    if (match) match->OnDisconnected();
    matchingTimeout_.Stop();
    motivation = reason;
}
