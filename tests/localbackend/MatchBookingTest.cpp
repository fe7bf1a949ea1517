// From the queue to the saved result, in the leagues and in the career.
#include "engine/base/Random.h"
#include "localbackend/match/FakeServer.h"
#include "localbackend/match/OfflineBotProfile.h"
#include "protocol/bot_match_end.h"
#include "protocol/bot_match_reward.h"
#include "protocol/bot_match_start.h"
#include "protocol/career_reward.h"
#include "protocol/career_sp_end.h"
#include "protocol/career_status_data.h"
#include "protocol/enter_game_queue_request.h"
#include "protocol/timed_bag_info.h"
#include "protocol/user_data.h"
#include "tests/localbackend/BackendTest.h"

using namespace vazizo;

namespace {

class MatchBooking : public BackendTest {
protected:
    void Enter(int tier, int stage = -1) {
        Send(Type::enter_game_queue_request, &req::enter_game_queue_request_data,
             enter_game_queue_request{.tier_id = tier, .last_career_stage = stage});
    }
    timed_bag_info End(bot_match_end result) {
        if (result.tier_id == 0) result.tier_id = 1;
        return *Send(Type::bot_match_end, &req::bot_match_end_data, result).bot_match_reward_data->timed_bag_info;
    }
    career_status_data EndStage(int stage, int stars) {
        return *Send(Type::career_sp_end, &req::career_sp_end_data, career_sp_end{stars, stage})
                    .career_status_update_data;
    }
};

TEST_F(MatchBooking, TheFeeIsTakenOnceAndOnlyWhenTheBotComes) {
    Enter(1);
    world.Run(0.3);
    Send(Type::leave_game_queue);
    world.Run(1);
    EXPECT_TRUE(replies.empty());
    EXPECT_EQ(state->softCurrency, 1000u);

    Enter(1, 12);
    Enter(3);
    world.Run(1);
    ASSERT_EQ(ReplyTypes(), (std::vector{24, 98}));
    EXPECT_EQ(replies[1].bot_match_start_data->type, "medium");
    EXPECT_EQ(replies[1].bot_match_start_data->career_stage, -1);
    EXPECT_EQ(Saved().softCurrency, 550u);
}

TEST_F(MatchBooking, AWinPaysThePotAndALevelItsAwardAndItsBag) {
    End({.player_wins = 1, .player_points = 17, .pot = 120, .player_points_for_best = 15});
    EXPECT_EQ(ReplyTypes(), (std::vector{93, 34, 34}));
    EXPECT_EQ(replies.back().user_info_update_data->final_amount, 1120);
    EXPECT_EQ(player->userData.win_streak, 1);

    state->xp = 44 + 60;
    End({.player_points = 3, .pot = 120, .player_points_for_best = 3});
    ASSERT_EQ(ReplyTypes(), (std::vector{93, 34, 34, 34, 34}));
    EXPECT_EQ(replies.back().user_info_update_data->delta_amount, 2);
    OfflineBackendState saved = Saved();
    EXPECT_EQ(std::tuple(saved.level, saved.xp, saved.GetProductQuantity(3000)), std::tuple(3, 9, 1));
    EXPECT_EQ(saved.softCurrency, 1120u + configuration->GetLevelUpCashPrize(2));
    EXPECT_EQ(saved.hardCurrency, 20u + configuration->GetLevelUpGoldPrize(1));
    EXPECT_EQ(std::tuple(saved.gamesPlayed, saved.gamesWon, saved.goalsScored, saved.leaderboardScore),
              std::tuple(2, 1, 20, 125));
    EXPECT_EQ(std::tuple(saved.winStreak, saved.lossStreak, saved.bestWinStreak), std::tuple(0, 1, 1));
    EXPECT_EQ(saved.bestShots, "15");
}

TEST_F(MatchBooking, TheHighestLevelIsTheLast) {
    engine::LogCapture lines;
    for (int level : {50, 77}) {
        state->level = level;
        End({.player_wins = 1});
        EXPECT_EQ(state->level, level);
    }
    EXPECT_EQ(lines.Lines(engine::LogLevel::Warning), std::vector<std::string>());
}

TEST_F(MatchBooking, ThePlayersBallsAddExperienceAndGiveFeesBack) {
    state->level = 40;
    for (int ball : {5006, 5007, 5011, 5012}) state->SetProductQuantity(ball, 5);
    LogIn();
    End({.tier_id = 3});  // 15 % more than 19, and 15 % of 450
    EXPECT_EQ(state->xp, 22);
    EXPECT_EQ(state->softCurrency, 1068u);
}

TEST_F(MatchBooking, QuittingACareerMatchCostsFeeAndLifeButIsNoGame) {
    Enter(1, 8);
    world.Run(1);
    EXPECT_EQ(replies.back().bot_match_start_data->type, "bot");
    End({.quit_requested = true});
    EXPECT_EQ(ReplyTypes(), (std::vector{93, 115, 118}));
    OfflineBackendState saved = Saved();
    EXPECT_EQ(saved.softCurrency, 960u);
    EXPECT_EQ(std::tuple(saved.careerLives, saved.gamesPlayed, saved.xp), std::tuple(2, 0, 0));
}

TEST_F(MatchBooking, BagsComeAfterTheSecondMatchAndThenForEveryOtherWin) {
    *state = {};
    EXPECT_FALSE(End({}).new_user_timed_bag);
    EXPECT_FALSE(End({.quit_requested = true}).new_user_timed_bag);
    EXPECT_EQ(End({}).new_user_timed_bag->id, 3100u);
    EXPECT_EQ(state->tutorialIndex, 5);
    for (int win = 1; win <= 8; ++win) {
        timed_bag_info info = End({.player_wins = 1});
        EXPECT_EQ(bool(info.new_user_timed_bag), win % 2 == 0 && win < 8) << win;
        EXPECT_EQ(info.would_have_won_timed_bag, win == 8) << win;
    }
}

TEST_F(MatchBooking, AStageKeepsItsBestStarsAndPaysItsPrizeOnce) {
    EndStage(4, 2);
    EXPECT_EQ(replies[1].career_reward_data->prize.at(0).final_amount, 1150);
    EXPECT_EQ(EndStage(4, 1).stages[3].status, 2);
    EXPECT_TRUE(replies[1].career_reward_data->prize.empty());
    EndStage(8, 3);
    EndStage(1, 1);
    EXPECT_EQ(Saved().softCurrency, 1150u);
    EXPECT_EQ(Saved().hardCurrency, 30u);
    EXPECT_EQ(Saved().careerStageId, 2);
}

TEST_F(MatchBooking, LivesComeBackOneAtATime) {
    EXPECT_EQ(EndStage(1, 0).secs_to_next_free_life, 7200);
    Wait(100);
    EXPECT_NEAR(EndStage(1, 0).secs_to_next_free_life, 7100, 1);
    Wait(5 * 3600);
    career_status_data status = *Send(Type::career_status_request).career_status_update_data;
    EXPECT_EQ(status.lives, 2u);
    EXPECT_EQ(status.secs_to_next_free_life, 7200);

    Send(Type::career_infinite_match_request);
    Send(Type::career_infinite_match_request);
    status = EndStage(1, 0);
    EXPECT_EQ(status.lives, 2u);
    EXPECT_EQ(status.secs_to_infinite_match_end, 2 * 86'400);
    EXPECT_EQ(Send(Type::career_refill_request).career_status_update_data->lives, 3u);
}

TEST(BotServer, EndsFreeKicksWhenTheyAreDecided) {
    struct {
        int goals, kicks, botGoals, botKicks;
        bool ends;
    } cases[] = {{3, 4, 0, 4, true},  {2, 3, 0, 3, false}, {3, 3, 0, 2, false}, {0, 3, 3, 3, true}, {5, 5, 5, 5, false},
                 {4, 5, 4, 4, false}, {4, 5, 5, 5, true},  {6, 6, 5, 5, false}, {6, 6, 5, 6, true}, {3, 5, 4, 4, true}};
    for (auto [goals, kicks, botGoals, botKicks, ends] : cases)
        EXPECT_EQ(FakeServer::CheckPenaltyEnd(goals, kicks, botGoals, botKicks, 5), ends) << goals << ":" << botGoals;
}

TEST(BotServer, GivesALuckyBallNowAndThenButNeverTwiceInARow) {
    FakeServer::PlayerState side(false);
    int lucky = 0;
    for (int shot = 0, last = -2; shot < 5000; ++shot) {
        if (!side.DrawLuckyBall()) continue;
        EXPECT_GT(shot, last + 1);
        last = shot;
        ++lucky;
    }
    EXPECT_NEAR(lucky, 500, 80);
}

TEST(BotServer, MakesUpProfilesThatAddUp) {
    engine::Random random(3);
    for (int draw = 0; draw < 2000; ++draw) {
        int games = random.Range(0, 60);
        OfflineBotProfile facts{.level = random.Range(1, 9),
                                .isPlayerKnown = draw % 2 == 0,
                                .playerLevel = random.Range(1, 9),
                                .playerGames = games,
                                .playerWins = random.Range(0, games + 1),
                                .playerGoals = 8 * games,
                                .hasLost = draw % 3 == 0,
                                .wasFreeKicks = draw % 5 == 0,
                                .points = 14};
        user_data bot = facts.MakeUp(random);
        ASSERT_LE(bot.games_won + facts.hasLost, bot.games_played) << ToText(bot);
        ASSERT_LE(bot.win_streak, bot.best_win_streak) << ToText(bot);
        ASSERT_LE(bot.best_win_streak, bot.games_won) << ToText(bot);
        ASSERT_EQ(bot.loss_streak > 0, facts.hasLost) << ToText(bot);
    }
}

}  // namespace
