// The replies to all kinds of requests, and what they contain about the player and other players.
#include <algorithm>
#include <map>

#include "app/opponent/AIPlayerDatabase.h"
#include "economy/wheel/SpinPrize.h"
#include "engine/base/Random.h"
#include "engine/storage/Files.h"
#include "localbackend/profile/OfflineFakeUserFactory.h"
#include "protocol/achievement_reward_response.h"
#include "protocol/client_trigger_request.h"
#include "protocol/client_trigger_response.h"
#include "protocol/leaderboard.h"
#include "protocol/lucky_shot.h"
#include "protocol/minigame_response.h"
#include "protocol/minigame_result.h"
#include "protocol/new_achievement_response.h"
#include "protocol/user_data.h"
#include "protocol/user_info_result.h"
#include "protocol/video_ads.h"
#include "protocol/video_ads_reset_progressive_response.h"
#include "protocol/video_progressive.h"
#include "tests/localbackend/BackendTest.h"

using namespace vazizo;

namespace {

class BackendRequests : public BackendTest {};

TEST_F(BackendRequests, AreAnsweredInTheirOrderEvenWithoutAPayload) {
    const std::map<int, std::vector<int>> answers = {
        {1, {2}},          {3, {24}},    {4, {}},           {16, {17}},   {21, {22}},   {26, {75}},
        {27, {162}},       {29, {30}},   {35, {36}},        {39, {137}},  {40, {41}},   {42, {43}},
        {45, {75}},        {49, {50}},   {52, {53, 34}},    {74, {75}},   {95, {}},     {96, {97}},
        {99, {34}},        {101, {}},    {102, {103}},      {109, {}},    {116, {115}}, {117, {115, 118}},
        {119, {115, 118}}, {120, {121}}, {122, {115, 118}}, {125, {126}}, {127, {128}}, {129, {130}},
        {131, {132}},      {136, {133}}, {138, {139}},      {149, {150}}, {151, {152}}, {153, {154}},
        {159, {160}},      {161, {162}}, {163, {}},         {165, {164}}, {166, {167}}, {170, {}},
        {174, {175}},      {179, {176}}, {182, {}}};
    configuration->spinPrizesFree.clear();  // so that it pays coins
    for (int type = 0; type < 200; ++type) {
        engine::LogCapture lines;
        Send(static_cast<Type>(type));
        bool isTaken = answers.contains(type);
        EXPECT_EQ(ReplyTypes(), isTaken ? answers.at(type) : std::vector<int>()) << type;
        EXPECT_EQ(lines.Has("Unsupported request"), !isTaken) << type;
    }
    engine::LogCapture lines;
    Send(Type::add_friend);
    EXPECT_FALSE(lines.Has("Unsupported request"));
}

TEST_F(BackendRequests, WithTheSameSeedWriteTheSameFile) {
    auto play = [&] {
        *state = {};
        engine::Random::Shared().Seed(7);
        for (Type type : {Type::create_session, Type::spin_request, Type::user_info_request, Type::tutorial_shown})
            Send(type);
        std::string text;
        engine::Files::Read(OfflineBackendPersistence::SavePath(), text);
        return text;
    };
    EXPECT_EQ(play(), play());
}

TEST_F(BackendRequests, ASessionBringsBackWhatThePlayerChose) {
    EXPECT_TRUE(player->OwnProduct(600));  // the first shirt
    EXPECT_EQ(BallsManager::Get()->GetBall(5000)->Level, 1);
    EXPECT_TRUE(state->inventory.empty());

    req outfit{.equipment_update_data = {{2, "1,601", "Ali, 9"}, {3, "", ""}, {7, "1", "x"}},
               .equipment_selected_slots = "1,4,5"};
    Send(Type::equipment_update_request, outfit);
    *state = Saved();
    session_state session = LogIn();
    ASSERT_EQ(session.equipped_items.size(), 5u);
    EXPECT_EQ(session.equipped_items[1].equipped_items, "1,601");
    EXPECT_EQ(session.equipped_items[2].equipped_items, OfflineBackendState().equippedItemsSlot[2]);
    ASSERT_EQ(session.back_writing.size(), 1u);
    EXPECT_EQ(session.back_writing[0].slot_id, 2);
    EXPECT_EQ(session.equipment_selected_slots, "1,4,5");
}

TEST_F(BackendRequests, ANameIsThePlayersUnlessItIsTaken) {
    state->fakeUsers[3].displayName = "Taken";
    auto ownerOf = [&](const char* name) {
        auto found = Send(Type::search_user_request, &req::search_user_request_data, name).search_user_response_data;
        return found.empty() ? "" : *found[0].user_id;
    };
    EXPECT_EQ(ownerOf(" Mine "), state->userId);
    EXPECT_EQ(ownerOf(" tAKEN "), "fake_0004");
    EXPECT_EQ(ownerOf("  "), "");
    EXPECT_EQ(Saved().displayName, "Mine");
}

TEST_F(BackendRequests, MadeUpPlayersHaveNamesOfThePlayersLanguage) {
    state->fakeUsers[0].displayName = "آرش";
    state->fakeUsers[1].displayName = "Known by this";
    Send(Type::change_locale_request);
    EXPECT_NE(Saved().fakeUsers[0].displayName, "آرش");
    EXPECT_EQ(Saved().fakeUsers[1].displayName, "Known by this");
}

// The leaderboards keep the faces that they have shown.
TEST_F(BackendRequests, AMadeUpPlayerStaysAWomanOrAManUnderANewName) {
    auto women = [&] {
        std::vector<bool> are;
        for (const auto& user : state->fakeUsers) are.push_back(AIPlayerDatabase::IsWomansName(user.displayName));
        return are;
    };
    const std::vector<bool> before = women();
    for (int match = 0; match < 30; ++match) OfflineFakeUserFactory::PickOpponent(*state, 5);
    EXPECT_EQ(women(), before);
}

TEST_F(BackendRequests, WhoHasNeverWonHasNoRecordOfWins) {
    for (int won : {0, 1}) {
        state->gamesWon = won;
        EXPECT_EQ(OfflineFakeUserFactory::ToUserData(OfflineFakeUserFactory::ToFakeUser(*state)).best_win_streak, won);
    }
}

TEST_F(BackendRequests, TheBoardsRankThePlayerInHisLeagueAndCountry) {
    state->leaderboardScore = 9000;
    state->level = 25;
    leaderboard board = *Send(Type::get_leaderboard_request).get_leaderboard_response_data;
    EXPECT_EQ(board.top_world_leaderboard.size(), 31u);
    EXPECT_TRUE(std::ranges::is_sorted(board.top_world_leaderboard, std::greater(), &leaderboard_entry::winnings));
    ASSERT_EQ(board.top_country_leaderboard.size(), 4u);
    EXPECT_EQ(board.top_country_leaderboard[3].rank, 4u);
    EXPECT_EQ(board.top_friends_leaderboard.size(), 10u);
    EXPECT_EQ(board.user_league_leaderboard.at(0).rank, 1u);
    EXPECT_EQ(board.league, 2u);
    EXPECT_EQ(board.country, "US");

    auto levelOf = [&](std::string id) {
        return Send(Type::user_info_request, &req::user_info_request_data, id)
            .user_info_response_data->user_data->level;
    };
    EXPECT_EQ(levelOf(state->userId), 25);
    EXPECT_NEAR(levelOf("nobody"), 25, 2);
}

TEST_F(BackendRequests, ATriggerIsAcknowledgedByItsNumber) {
    req reply =
        Send(Type::client_trigger_request, &req::client_trigger_request_data, client_trigger_request{.uid = 41});
    EXPECT_EQ(reply.client_trigger_response_data->uid, 41);
}

TEST_F(BackendRequests, AnAchievementPaysOnceItIsReachedAndOnlyOnce) {
    auto reach = [&](int id) {
        return *Send(Type::new_achievements, &req::achievement_id, id).new_achievement_response_data;
    };
    auto collect = [&](int id) {
        Send(Type::achievement_reward_request, &req::achievement_id, id);
        return replies.back().achievement_reward_response_data->status;
    };
    using Collected = achievement_reward_response::status_type;
    EXPECT_EQ(collect(101), Collected::invalid_id);
    EXPECT_EQ(reach(101).status, new_achievement_response::status_type::success);
    EXPECT_EQ(collect(101), Collected::success);
    EXPECT_EQ(ReplyTypes(), (std::vector{34, 139}));
    EXPECT_EQ(collect(101), Collected::already_consumed);
    EXPECT_EQ(reach(101).status, new_achievement_response::status_type::invalid_id);

    EXPECT_EQ(reach(1).id, 102);  // the achievement stands for its next level
    EXPECT_EQ(collect(1), Collected::success);
    EXPECT_EQ(Saved().softCurrency, 1100u);
    EXPECT_EQ(Saved().hardCurrency, 35u);
}

TEST_F(BackendRequests, ALuckyShotIsFreeEachHourAndEachRingPaysOnce) {
    auto shoot = [&](int ring) {
        Send(Type::minigame_request);
        auto response =
            Send(Type::minigame_result, &req::minigame_result_data, minigame_result{ring}).minigame_response_data;
        return response->result == minigame_response::result_enum::success;
    };
    EXPECT_TRUE(shoot(0));
    EXPECT_EQ(player->userData.hardCurrency, 40u);
    Wait(59 * 60);
    EXPECT_FALSE(shoot(0));

    state->SetProductQuantity(99'991, 3);
    EXPECT_TRUE(shoot(1));
    EXPECT_EQ(replies[0].minigame_response_data->items_won.size(), 4u);
    EXPECT_FALSE(shoot(1));
    EXPECT_FALSE(shoot(-1));
    EXPECT_EQ(Saved().GetProductQuantity(99'991), 0);
    Wait(61);
    EXPECT_TRUE(shoot(1));
}

TEST_F(BackendRequests, VideosClimbTheLadderAndThenWaitFourHours) {
    auto reset = [&] {
        return Send(Type::video_ads_reset_progressive_request).video_ads_reset_progressive_response_data->result ==
               video_ads_reset_progressive_response::video_result_id::success;
    };
    for (int video = 0; video < 3; ++video) backend->CompleteVideoAdsReward("", 0);
    EXPECT_EQ(Saved().softCurrency, 2750u);
    EXPECT_FALSE(reset());
    backend->CompleteVideoAdsReward("progressiveReward", 0);
    EXPECT_FALSE(state->inventory.empty());

    uint64_t coins = state->softCurrency;
    backend->CompleteVideoAdsReward("progressiveReward", 0);
    EXPECT_EQ(LogIn().video_ads_status->video_progressive_reward_data->cooldown, 14'400);
    EXPECT_FALSE(reset());
    Wait(14'401);
    EXPECT_TRUE(reset());
    backend->CompleteVideoAdsReward("progressiveReward", 0);
    EXPECT_EQ(state->softCurrency, coins + 250);
}

TEST_F(BackendRequests, DevelopersHelpThemselves) {
    EXPECT_EQ(backend->GrantDevCheat("coins", 5, ""), 1005);
    EXPECT_EQ(backend->GrantDevCheat("products", 2, "3001"), 2);
    EXPECT_EQ(backend->GrantDevCheat("products", 2, "bag"), 0);
    EXPECT_EQ(backend->GrantDevCheat("progression", 50, ""), 5);
    EXPECT_EQ(replies.back().user_info_update_data->final_amount, 2);
    EXPECT_EQ(backend->GrantDevCheat("level", 10, ""), 10);
    EXPECT_EQ(Saved().xp, 5);
    EXPECT_EQ(Saved().GetProductQuantity(3001), 2);
}

}  // namespace
