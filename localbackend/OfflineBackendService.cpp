#include "localbackend/OfflineBackendService.h"

#include "app/PlayerData.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/economy/OfflineEconomyService.h"
#include "localbackend/economy/OfflineShopService.h"
#include "localbackend/economy/OfflineTimedBagRewardHelper.h"
#include "localbackend/match/OfflineMatchService.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineEventService.h"
#include "localbackend/OfflineLog.h"
#include "localbackend/profile/OfflineCareerHelper.h"
#include "localbackend/profile/OfflineDevCheatHelper.h"
#include "localbackend/profile/OfflineLeaderboardService.h"
#include "localbackend/profile/OfflineParityService.h"
#include "localbackend/profile/OfflineProfileService.h"
#include "localbackend/profile/OfflineSocialService.h"
#include "net/ServerConnection.h"
#include "protocol/bag_request.h"
#include "protocol/career_sp_end.h"
#include "protocol/client_trigger_request.h"
#include "protocol/create_session.h"
#include "protocol/enter_game_queue_request.h"
#include "protocol/gift_action.h"
#include "protocol/open_timed_bag_for_product_request.h"
#include "protocol/open_timed_bag_for_slot_request.h"
#include "protocol/purchase_other.h"
#include "protocol/purchase_product.h"
#include "protocol/req.h"
#include "protocol/start_timed_bag_for_slot_request.h"
#include "protocol/video_ads_response.h"
#include "protocol/video_ads_token_request.h"

using namespace engine;

DESCRIBE(OfflineBackendService, Component) {
    METHODS(GrantDevCheat, SavedCoins, SavedCash, SaveState);
}

struct OfflineBackendService::Services {
    explicit Services(Component* host) : match(state, host) {}

    OfflineBackendState state = OfflineBackendPersistence::Load();
    OfflineProfileService profile{state};
    OfflineEconomyService economy{state};
    OfflineLeaderboardService leaderboard{state};
    OfflineSocialService social{state};
    OfflineEventService events{state};
    OfflineMatchService match;
    OfflineShopService shop{state};
    OfflineParityService parity{state};
};

static PerRun<Ref<OfflineBackendService>> backendInstance;

OfflineBackendService::OfflineBackendService() = default;
OfflineBackendService::~OfflineBackendService() = default;

OfflineBackendService* OfflineBackendService::Instance() {
    return *backendInstance;
}

OfflineBackendService* OfflineBackendService::EnsureInstance() {
    if (!Instance()) World::Create("OfflineBackendService")->AddComponent<OfflineBackendService>();
    return Instance();
}

void OfflineBackendService::OnCreate() {
    if (Instance()) return Owner().Destroy();
    *backendInstance = this;
    World::Keep(Owner());
    services_ = std::make_unique<Services>(this);
    OfflineLog::Info("Service initialized. Save path: ", OfflineBackendPersistence::SavePath());
}

OfflineBackendState* OfflineBackendService::State() const {
    return services_ ? &services_->state : nullptr;
}

// ---- Requests

void OfflineBackendService::HandleRequest(const vazizo::req& r) {
    if (!services_) return;
    // Pings come every second, so a bag that is ready on the screen soon is ready in the file too.
    if (OfflineTimedBagRewardHelper::RefreshTimedBagStates(services_->state)) SaveState("timed-bag-ready", false);
    if (!Route(r)) LogUnsupportedOnce(std::string(NameOf(r.type)));
}

template <class Message>
static const Message* PayloadOrNone(const vazizo::Nested<Message>& payload) {
    return payload ? &*payload : nullptr;
}

template <class Message>
static Message PayloadOrEmpty(const vazizo::Nested<Message>& payload) {
    return payload ? *payload : Message{};
}

bool OfflineBackendService::Route(const vazizo::req& r) {
    using Type = vazizo::req::type_enum;
    auto& [state, profile, economy, leaderboard, social, events, match, shop, parity] = *services_;
    // clang-format off
    switch (r.type) {
        case Type::create_session: profile.HandleCreateSession(PayloadOrEmpty(r.create_session_data)); break;
        case Type::change_locale_request: profile.HandleChangeLocale(); break;
        case Type::user_info_request: profile.HandleUserInfoRequest(r.user_info_request_data); break;
        case Type::tutorial_shown: profile.HandleTutorialShown(PayloadOrNone(r.tutorial_shown_data)); break;
        case Type::equipment_update_request:
            profile.HandleEquipmentUpdate(r.equipment_selected_slots, r.equipment_update_data); break;
        case Type::new_achievements: profile.HandleNewAchievement(r.achievement_id); break;
        case Type::achievement_reward_request: profile.HandleAchievementRewardRequest(r.achievement_id); break;

        case Type::enter_game_queue_request:
            match.HandleEnterGameQueue(PayloadOrEmpty(r.enter_game_queue_request_data)); break;
        case Type::leave_game_queue: match.HandleLeaveGameQueue(); break;
        case Type::bot_match_end: match.HandleBotMatchEnd(PayloadOrNone(r.bot_match_end_data)); break;

        case Type::collect_free_coins_request: economy.HandleCollectFreeCoins(); break;
        case Type::trigger_daily_bonus: economy.HandleCollectDailyBonus(); break;
        case Type::purchase_product_request:
            economy.HandlePurchaseProduct(PayloadOrEmpty(r.purchase_product_request_data)); break;
        case Type::purchase_other_request:
            economy.HandlePurchaseOther(PayloadOrEmpty(r.purchase_other_request_data)); break;
        case Type::spin_request: economy.HandleSpinRequest(); break;
        case Type::bag_request: economy.HandleBagRequest(PayloadOrEmpty(r.bag_request_data)); break;
        case Type::open_timed_bag_for_product_request:
            economy.HandleOpenTimedBagForProduct(PayloadOrEmpty(r.open_timed_bag_for_product_request_field).slot); break;
        case Type::start_timed_bag_for_slot_request:
            economy.HandleStartTimedBag(PayloadOrEmpty(r.start_timed_bag_for_slot_request_field).slot); break;
        case Type::open_timed_bag_for_slot_request:
            economy.HandleOpenTimedBag(PayloadOrEmpty(r.open_timed_bag_for_slot_request_field).slot); break;
        case Type::bundles_status: shop.HandleBundlesStatus(); break;
        case Type::shop_deal_status_request: shop.HandleShopDealStatusRequest(); break;

        case Type::request_match:
        case Type::decline_match_request: social.HandleMatchRequest(); break;
        case Type::gift_action_request: social.HandleGiftAction(PayloadOrEmpty(r.gift_action_request_data)); break;
        case Type::get_friend_request: social.HandleGetFriends(); break;
        case Type::search_user_request: social.HandleSearchUser(r.search_user_request_data); break;
        case Type::get_leaderboard_request: leaderboard.HandleGetLeaderboard(); break;
        case Type::seasonal_leaderboard_request: leaderboard.HandleSeasonalLeaderboard(); break;
        case Type::seasonal_leaderboard_country_request: leaderboard.HandleSeasonalLeaderboardCountry(); break;

        case Type::ping: events.HandlePing(r); break;
        case Type::server_time_request: events.HandleServerTimeRequest(); break;
        case Type::career_status_request: events.HandleCareerStatusRequest(); break;
        case Type::career_refill_request: events.HandleCareerRefill(); break;
        case Type::career_infinite_match_request: events.HandleCareerInfiniteMatch(); break;
        case Type::career_friends_progress_request: events.HandleCareerFriendsProgress(); break;
        case Type::career_sp_end: events.HandleCareerStageEnd(PayloadOrEmpty(r.career_sp_end_data)); break;
        case Type::video_ads_token_request:
            events.HandleVideoAdsToken(PayloadOrEmpty(r.video_ads_token_request_data)); break;
        case Type::video_ads_reset_progressive_request: events.HandleVideoAdsResetProgressive(); break;

        case Type::match_request:
        case Type::client_trigger_request:
            parity.HandleClientTrigger(PayloadOrEmpty(r.client_trigger_request_data).uid); break;
        case Type::upgrade_guest_request: parity.HandleUpgradeGuest(); break;
        case Type::lucky_shot_update_request: parity.HandleLuckyShotUpdate(); break;
        case Type::minigame_request: parity.HandleMinigameRequest(); break;
        case Type::minigame_result: parity.HandleMinigameResult(PayloadOrNone(r.minigame_result_data)); break;
        case Type::lucky_shot_consolation_request: parity.HandleLuckyShotConsolation(); break;
        default: return false;
    }
    // clang-format on
    return true;
}

void OfflineBackendService::LogUnsupportedOnce(const std::string& name) {
    if (loggedUnsupported_.insert(name).second) OfflineLog::Warning("Unsupported request (safe no-op): ", name);
}

void OfflineBackendService::CompleteVideoAdsReward(std::string_view placement, int timedBagSlot) {
    if (!services_) return OfflineLog::Error("CompleteVideoAdsReward called before service init.");
    vazizo::video_ads_response response = services_->events.CompleteVideoAdsEnd(placement, timedBagSlot);
    if (ServerConnection* connection = ServerConnection::Instance()) connection->DeliverVideoAdsResponse(response);
}

// ---- Saving

void OfflineBackendService::SaveState(std::string_view reason, bool force) {
    if (!State()) return;
    OfflineCareerHelper::TickFreeLifeRefill(*State(), OfflineCareerHelper::DefaultRefillLifeSeconds);
    OfflineCareerHelper::TickInfiniteMatch(*State());
    OfflineBackendPersistence::Save(*State(), reason, force);
}

void OfflineBackendService::OnApplicationPause(bool paused) {
    if (paused) SaveState("app-pause", false);
}

void OfflineBackendService::OnApplicationQuit() {
    SaveState("app-quit", false);
}

// ---- Money

void OfflineBackendService::SynchronizeCurrencyBalances() {
    if (OfflineBackendState* state = Instance() ? Instance()->State() : nullptr)
        OfflineCurrencyHelper::SynchronizeBalances(*state);
}

void OfflineBackendService::RefreshCurrencyUpdate(vazizo::user_info_update& update) const {
    const PlayerData* player = PlayerData::Instance();
    if (State() && player && player->userData.id == State()->userId)
        OfflineCurrencyHelper::RefreshCurrencyUpdate(*State(), update);
}

int OfflineBackendService::GrantDevCheat(std::string_view type, int amount, std::string_view itemId) {
    OfflineBackendState* state = State();
    if (amount <= 0 || !state) return 0;
    int result = OfflineDevCheatHelper::ApplyGrant(*state, type, amount, itemId);
    if (result > 0 || type == "level" || type == "progression") OfflineBackendPersistence::Save(*state, "dev-cheat");
    if (type == "progression") OfflineCurrencyHelper::DispatchLevelUpdates(*state, 0);
    return result;
}

int OfflineBackendService::GetProductQuantity(int productId) const {
    return State() ? State()->GetProductQuantity(productId) : 0;
}

int OfflineBackendService::SavedCoins() const {
    return State() ? State()->ReportedCoins() : 0;
}

int OfflineBackendService::SavedCash() const {
    return State() ? State()->ReportedCash() : 0;
}
