#include "localbackend/OfflineProtobufBuilders.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "localbackend/economy/OfflineBallSkillInventoryHelper.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/economy/OfflineShopDealsHelper.h"
#include "localbackend/economy/OfflineTimedBagRewardHelper.h"
#include "localbackend/OfflineBackendState.h"
#include "localbackend/OfflineVideoAdsHelper.h"
#include "localbackend/profile/OfflineCareerHelper.h"
#include "localbackend/profile/OfflineFakeUserFactory.h"
#include "localbackend/profile/OfflineLuckyShotHelper.h"
#include "net/ServerConnection.h"
#include "protocol/career_status_data.h"
#include "protocol/free_coins_bonus.h"
#include "protocol/leaderboard.h"
#include "protocol/lucky_shot.h"
#include "protocol/session_state.h"
#include "protocol/shop_cards.h"
#include "protocol/shop_deal_status.h"
#include "protocol/tutorial_shown.h"
#include "protocol/user_data.h"
#include "protocol/user_info_result.h"
#include "protocol/video_ads.h"

using namespace vazizo;

req OfflineProtobufBuilders::WrapResponse(Type type) {
    req response;
    response.type = type;
    return response;
}

void OfflineProtobufBuilders::Dispatch(req response) {
    if (*receiver)
        (*receiver)(std::move(response));
    else if (ServerConnection* connection = ServerConnection::Instance())
        connection->DispatchLocalResponse(std::move(response));
}

int64_t OfflineProtobufBuilders::CurrentServerTimestampMs() {
    return static_cast<int64_t>(PlayerData::currentServerUnixTimestamp());
}

// ---- The session

static void DescribeSessionPlayer(session_state& session, const OfflineBackendState& state) {
    session.user_id = state.userId;
    session.user_display_name = state.displayName;
    session.authentication_token = state.persistentAuthToken;
    session.alternate_token = state.alternateToken;
    session.country_code = state.countryCode;
    session.user_coins = state.softCurrency;
    session.user_bucks = state.hardCurrency;
    session.user_xp = state.xp;
    session.user_level = state.level;
    session.tutorial_data =
        tutorial_shown{.index = state.tutorialIndex, .completed_states = state.tutorialCompletedStatesList};
    session.achievements = state.claimedAchievements;
    session.achievements_to_collect = state.achievementsToCollect;
    session.equipment_selected_slots = state.equipmentSelectedSlots;
    for (int slot = 0; slot < OfflineBackendState::kEquipmentSlots; ++slot) {
        OfflineProtobufBuilders::AddEquippedItemsForSlot(session, slot + 1, state.equippedItemsSlot[slot]);
        OfflineProtobufBuilders::AddBackWritingForSlot(session, slot + 1, state.backWritingSlot[slot]);
    }
}

static void DescribeSessionServer(session_state& session) {
    session.session_id = session.server_timestamp = OfflineProtobufBuilders::CurrentServerTimestampMs();
    session.latest_configuration = 1;
    session.rate_it_enabled = true;
    session.daily_bonus_quantity = OfflineCurrencyHelper::GetDailyBonusAmount();
    session.daily_bonus_type = session_state::daily_bonus_enum::coins;
    session.current_league = 1;
    session.server_props = "{}";
    session.seconds_to_competition_end = 7 * 86'400;  // no week ever ends here
    session.competition_id = 1;
    for (int tier = 1; tier <= 6; ++tier)
        session.tier_population.push_back({.id = tier, .population = 100 + 10 * tier});
}

session_state OfflineProtobufBuilders::BuildSessionState(OfflineBackendState& state) {
    state.EnsureDefaults(false);
    OfflineFakeUserFactory::EnsureFakeUsers(state);
    OfflineBallSkillInventoryHelper::EnsureCatalogManagersReady();

    session_state session;
    DescribeSessionPlayer(session, state);
    DescribeSessionServer(session);
    session.secs_until_next_free_bonus_spin = OfflineCurrencyHelper::GetSecsUntilNextFreeBonusSpin(state);
    session.free_coins_bonus = OfflineCurrencyHelper::BuildFreeCoinsBonus(state);
    session.video_ads_status = OfflineVideoAdsHelper::BuildVideoAdsStatus(state);
    session.career_status = OfflineCareerHelper::BuildCareerStatusData(state);
    OfflineBallSkillInventoryHelper::AppendSessionProducts(session, state);
    session.shop_card_data = OfflineShopDealsHelper::BuildShopCards(state);
    session.new_shop_deal_status = OfflineShopDealsHelper::BuildShopDealStatus(state);
    session.lucky_shot_status = OfflineLuckyShotHelper::BuildStatus(state);
    OfflineTimedBagRewardHelper::EnsureTutorialIndexForOccupiedBag(state);
    OfflineTimedBagRewardHelper::AppendSessionTimedBags(session, state);
    return session;
}

void OfflineProtobufBuilders::AddEquippedItemsForSlot(session_state& sessionState, int slotId,
                                                      const std::string& equippedItemsCsv) {
    sessionState.equipped_items.push_back({.slot_id = slotId, .equipped_items = equippedItemsCsv});
}

void OfflineProtobufBuilders::AddBackWritingForSlot(session_state& sessionState, int slotId,
                                                    const std::string& writingCsv) {
    if (!writingCsv.empty()) sessionState.back_writing.push_back({.slot_id = slotId, .equipped_items = writingCsv});
}

// ---- Other players

user_info_result OfflineProtobufBuilders::BuildUserInfoResult(OfflineBackendState& state,
                                                              const std::string& requestedUserId) {
    std::optional<OfflineFakeUserData> user = OfflineFakeUserFactory::FindById(state, requestedUserId);
    if (!user) user = OfflineFakeUserFactory::PickOpponent(state, state.level);
    return {.result = user_info_result::result_enum::success, .user_data = OfflineFakeUserFactory::ToUserData(*user)};
}

static leaderboard_entry LeaderboardRow(const OfflineFakeUserData& user) {
    return {.user_id = user.userId,
            .display_name = user.displayName,
            .level = user.level,
            .winnings = static_cast<uint64_t>(std::max(user.leaderboardScore, 0)),
            .country_code = user.countryCode,
            .league = 1};
}

leaderboard OfflineProtobufBuilders::BuildLeaderboard(OfflineBackendState& state) {
    constexpr size_t kRows = 50;
    constexpr uint32_t kFriends = 10;
    OfflineFakeUserFactory::EnsureFakeUsers(state);
    std::vector<leaderboard_entry> rows{LeaderboardRow(OfflineFakeUserFactory::ToFakeUser(state))};
    for (const OfflineFakeUserData& user : state.fakeUsers)
        if (rows.size() < kRows) rows.push_back(LeaderboardRow(user));
    std::ranges::stable_sort(rows, std::greater(), &leaderboard_entry::winnings);

    leaderboard board;
    for (uint32_t rank = 0; leaderboard_entry & row : rows) {
        row.rank = ++rank;
        if (row.rank <= kFriends) board.top_friends_leaderboard.push_back(row);
        if (row.country_code != state.countryCode) continue;
        board.top_country_leaderboard.push_back(row);
        board.top_country_leaderboard.back().rank = static_cast<uint32_t>(board.top_country_leaderboard.size());
    }
    auto own = [&](const std::vector<leaderboard_entry>& list) {
        return std::vector{*std::ranges::find(list, state.userId, &leaderboard_entry::user_id)};
    };
    board.top_world_leaderboard = board.top_league_leaderboard = rows;
    board.user_world_leaderboard = board.user_league_leaderboard = board.user_friends_leaderboard = own(rows);
    board.user_country_leaderboard = own(board.top_country_leaderboard);
    board.country = state.countryCode;
    if (const ConfigurationManager* configuration = ConfigurationManager::Instance())
        board.league = configuration->GetLeagueIdFromLevel(state.level);
    return board;
}
