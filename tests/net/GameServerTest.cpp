// The whole game against a server on this machine, over TLS.
#include <gtest/gtest.h>

#include <algorithm>
#include <mutex>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/StoredCredentials.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/net/Http.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "net/IConnectionStateListener.h"
#include "net/Surroundings.h"
#include "progression/tutorial/TutorialManager.h"
#include "protocol/bot_match_end.h"
#include "protocol/disconnect.h"
#include "protocol/game_ended.h"
#include "protocol/game_started.h"
#include "protocol/game_starting.h"
#include "protocol/leaderboard_award.h"
#include "protocol/pang.h"
#include "protocol/ping.h"
#include "protocol/seasonal_leaderboard_result.h"
#include "protocol/session_state.h"
#include "protocol/shot_outcome.h"
#include "protocol/turn_end.h"
#include "protocol/turn_start.h"
#include "protocol/user_data.h"
#include "protocol/user_info_result.h"
#include "tests/net/Wire.h"
#include "ui/UIRoot.h"

using namespace engine;
using net::Kind;
using vazizo::req;

namespace {

class GameServer : public testing::Test, public IConnectionStateListener {
protected:
    using Reason = vazizo::disconnect::reason_enum;

    GameServer() {
        session.current_game_state = vazizo::session_state::current_game_state_enum::not_started;
        session.daily_bonus_type = vazizo::session_state::daily_bonus_enum::coins;
        session.user_id = "u1";
        session.user_display_name = "Anna";
        session.user_level = 1;
        session.user_coins = 700;
        session.secs_until_next_free_bonus_spin = 120;
        session.authentication_token = "secret-token";
        Http::SetTransport([](const HttpRequest&) { return HttpReply{.error = "nobody answers"}; });
    }
    ~GameServer() override {
        Workers::WaitForAll();
        Http::SetTransport(nullptr);
        World::Clear();  // the server waits until the game closes the connection
    }

    void Start(int port) {
        *ServerConnection::UseOfflineBackend = *TutorialManager::TUTORIAL = false;
        *ServerConnection::localServer = {.url = "localhost", .server_port = port};
        ASSERT_TRUE(World::LoadSceneNow("preloader"));
        connection = ServerConnection::Instance();
        connection->Subscribe(this);
    }
    void LogIn() {
        Start(server.Port());
        ASSERT_TRUE(Reaches("MainPage"));
        // A new game counts as practice, in which a lost connection is ignored.
        auto nothing = std::make_shared<TierData>();
        nothing->gameplayType = GameplayTypes::None;
        net::Game().StartGameplay(nothing, 1);
    }
    bool Reaches(const char* page) {
        return RunUntil(world, [&] { return net::IsOnPage(page); });
    }
    bool Logins(size_t count) {
        return RunUntil(
            world, [&] { return Received(Kind::create_session).size() == count && connection->sessionStateArrived; });
    }

    // Sends the bytes together with the answer to the next ping.
    void Push(const std::string& bytes) {
        std::lock_guard guard(lock);
        outbox += bytes;
    }
    template <class Record>
    void Push(Kind kind, vazizo::Nested<Record> req::* field, const Record& payload) {
        Push(Framed(net::Request(kind, field, payload)));
    }
    bool Hears(Kind kind) {
        return RunUntil(world, [&] { return !Received(kind).empty(); });
    }
    void Disconnect(Reason reason) {
        Push(Kind::disconnect, &req::disconnect_data, {.reason = reason});
        EXPECT_TRUE(RunUntil(world, [&] { return !losses.empty(); }));
    }
    std::vector<req> Received(Kind kind) {
        std::lock_guard guard(lock);
        std::vector<req> found;
        std::ranges::copy_if(requests, std::back_inserter(found), [&](const req& one) { return one.type == kind; });
        return found;
    }

    void Serve(LoopbackServer& line) {
        while (std::optional<req> request = ReadRequest(line)) {
            std::lock_guard guard(lock);
            requests.push_back(*request);
            if (std::exchange(hangsUp, false)) return;
            if (request->type == Kind::create_session && std::exchange(refusesLogin, false)) {
                vazizo::disconnect refusal{.reason = Reason::incorrect_login};
                line.Write(Framed(net::Request(Kind::disconnect, &req::disconnect_data, refusal)));
            } else if (request->type == Kind::create_session) {
                isSilent = false;
                line.Write(Framed(net::Request(Kind::session_state, &req::session_state_data, session)));
            } else if (request->type == Kind::user_info_request) {
                req reply = net::Request(Kind::user_info_response);
                reply.user_info_response_data.Make().result = vazizo::user_info_result::result_enum::success;
                reply.user_info_response_data->user_data.Make().user_id = session.user_id;
                reply.user_info_response_data->user_data->level = 1;
                line.Write(Framed(reply));
            } else if (request->type == Kind::ping && !isSilent) {
                req reply = net::Request(Kind::pang);
                reply.pang_data.Make().id = request->ping_data->id;
                reply.pang_data->timestamp = request->ping_data->timestamp;
                line.Write(Framed(reply) + std::exchange(outbox, {}));
            }
        }
    }
    void Set(bool& habit, bool value = true) {
        std::lock_guard guard(lock);
        habit = value;
    }

    void OnConnectionAcquired() override {}
    void OnConnectionLost(bool requested) override { losses.push_back(requested); }

    TemporaryData data;
    TestWorld world;
    LogCapture log;
    ServerConnection* connection = nullptr;
    std::vector<bool> losses;

    vazizo::session_state session;  // set it before the login
    std::mutex lock;                // for the members below
    std::vector<req> requests;
    std::string outbox;
    bool hangsUp = false, isSilent = false, refusesLogin = false;
    LoopbackServer server{[this](LoopbackServer& line) { Serve(line); }, data.Folder()};
    Trust trust{data.Folder()};
};

}  // namespace

TEST_F(GameServer, TheGameLogsInAndAgainWhenTheLineDrops) {
    LogIn();
    EXPECT_EQ(net::Player().userData.softCurrency, 700u);
    EXPECT_EQ(connection->state, ClientState::Offgame);
    vazizo::create_session first = *Received(Kind::create_session).at(0).create_session_data;
    EXPECT_EQ(first.device_name, "Android+Computer+Linux");
    EXPECT_EQ(first.client_version, 40);
    EXPECT_EQ(first.authentication_token, "");

    Set(hangsUp);
    ASSERT_TRUE(Logins(2));
    EXPECT_EQ(Received(Kind::create_session)[1].create_session_data->authentication_token, "secret-token");
    EXPECT_FALSE(log.Has("secret-token"));
    EXPECT_EQ(log.Lines(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(GameServer, SilenceAndNonsenseEndInANewLogin) {
    LogIn();
    Set(isSilent);
    ASSERT_TRUE(Logins(2));
    EXPECT_TRUE(connection->motivation.starts_with("PING : ")) << connection->motivation;
    Push("\xff\xff\xff\xff");
    ASSERT_TRUE(Logins(3));
    EXPECT_TRUE(connection->motivation.starts_with("2 -> message")) << connection->motivation;
}

TEST_F(GameServer, AClosedPortIsTriedFiveTimes) {
    Start(LoopbackServer([](LoopbackServer&) {}).Port());
    EXPECT_TRUE(Reaches("LoginPage"));
    world.Run(3);
    EXPECT_EQ(std::ranges::count_if(log.Lines(), [](auto& line) { return line.find("Connect failed") != line.npos; }),
              5);
    EXPECT_TRUE(connection->IsOffline());
}

TEST_F(GameServer, ALoginElsewhereLeadsToTheLoginPage) {
    LogIn();
    Disconnect(Reason::login_elsewhere);
    EXPECT_EQ(losses, std::vector{true});
    EXPECT_TRUE(net::IsOnPage("LoginPage"));
    EXPECT_TRUE(net::Menus().feedbackMessageGo.IsActive());
    EXPECT_EQ(connection->state, ClientState::Offline);
}

TEST_F(GameServer, OnlyARefusedLoginCostsTheToken) {
    LogIn();
    Disconnect(Reason::incorrect_login);  // in the middle of the session
    ASSERT_TRUE(Logins(2));
    Set(refusesLogin);
    Set(hangsUp);
    ASSERT_TRUE(Logins(4));
    std::vector<std::string> tokens;
    for (const req& login : Received(Kind::create_session))
        tokens.push_back(login.create_session_data->authentication_token);
    EXPECT_EQ(tokens, (std::vector<std::string>{"", "secret-token", "secret-token", ""}));
}

TEST_F(GameServer, AnyOtherDisconnectShowsTheErrorAndWaitsForThePlayer) {
    LogIn();
    Disconnect(Reason::game_crashed);
    RunUntil(world, [] { return false; }, 3);
    EXPECT_TRUE(net::IsOnPage("LoginPage"));
    EXPECT_TRUE(net::Menus().networkErrorGo.IsActive());
    EXPECT_FALSE(connection->IsConnected());
    EXPECT_EQ(Received(Kind::create_session).size(), 1u);
}

TEST_F(GameServer, OnlyALongPauseForcesANewLogin) {
    LogIn();
    auto pause = [&](double seconds) {
        World::NotifyPause(true);
        world.Run(seconds, seconds);
        World::NotifyPause(false);
    };
    pause(2);
    EXPECT_TRUE(connection->IsConnected());
    EXPECT_FALSE(connection->canShowWelcomeBackBonus);
    pause(301);
    EXPECT_TRUE(connection->canShowWelcomeBackBonus);
    EXPECT_TRUE(Logins(2));
}

TEST_F(GameServer, TheSessionHoldsPrizesBackAndReportsTheMatchThatWasLeft) {
    Settings::Shared().SetText("bt_mt_dt_id", "3,4,3,2,1,-1,match,7");
    Settings::Shared().SetText("mg_dt_id", "no number");
    vazizo::leaderboard_award& award = session.seasonal_leaderboard_result_data.Make().award.Make();
    award.type = vazizo::leaderboard_award::result_type::coins;
    award.amount = 500;
    session.seconds_to_competition_end = 6 * 86400;
    LogIn();

    int fee = net::Configuration().tiersData.Get(1)->entryFee;
    EXPECT_EQ(net::Player().userData.softCurrency, 700u - 500 - fee);
    vazizo::bot_match_end report = *Received(Kind::bot_match_end).at(0).bot_match_end_data;
    EXPECT_TRUE(report.quit_requested);
    EXPECT_EQ(report.opponent_points, 4);
    EXPECT_EQ(report.match_id, "match,7");
    EXPECT_TRUE(Received(Kind::career_sp_end).empty());
    EXPECT_FALSE(Settings::Shared().Has("bt_mt_dt_id") || Settings::Shared().Has("mg_dt_id"));

    DateTime notice = *GameManager::CompetitionNotifDateTime;
    EXPECT_EQ(notice.GetParts().dayOfWeek, 1);
    EXPECT_EQ(notice.GetParts().hour, 19);
    EXPECT_NEAR((notice - DateTime::Now()).TotalDays(), 9.5, 3.5);
}

TEST_F(GameServer, InFreeKicksTurnsAndScoreAreTheServers) {
    constexpr int kFreeKicks = 5;
    LogIn();
    net::Game().StartGameplay(net::Configuration().tiersData.Get(kFreeKicks), kFreeKicks);
    ASSERT_TRUE(Hears(Kind::enter_game_queue_request));
    Push(Kind::game_starting, &req::game_starting_data, {.opponent_id = "u2", .opponent_display_name = "Ben"});
    ASSERT_TRUE(Hears(Kind::field_ready));
    EXPECT_EQ(net::MatchClock().opponentName, "Ben");

    Push(Kind::game_started, &req::game_started_data,
         {.starting_player_id = "u1", .countdown = 3000, .turn_timeout = 2000});
    ASSERT_TRUE(Hears(Kind::turn_end));
    EXPECT_EQ(Received(Kind::turn_end)[0].turn_end_data->type, vazizo::turn_end::turn_end_type::timeout);
    Push(Kind::turn_start, &req::turn_start_data,
         {.swap_roles = true,
          .role = vazizo::turn_start::role_type::defender,
          .turn_timeout = 60'000,
          .opponent_points = 2});
    ASSERT_TRUE(RunUntil(world, net::IsDefending));
    EXPECT_EQ(net::MatchState().score.hitShotOpp, 2);

    Set(isSilent);
    EXPECT_TRUE(RunUntil(world, [&] { return connection->problemsWithNetwork; }));
    EXPECT_TRUE(net::Menus().IsWaitingMiniPanelActive());
    Set(isSilent, false);
    EXPECT_TRUE(RunUntil(world, [&] { return !connection->problemsWithNetwork; }));

    Push(Kind::shot_outcome, &req::shot_outcome_data,
         {.type = vazizo::shot_outcome::type_enum::game_over,
          .winner_id = "u1",
          .final_player_points = 3,
          .final_opponent_points = 2});
    Push(Kind::game_ended, &req::game_ended_data, {.type = vazizo::game_ended::type_enum::normal});
    EXPECT_TRUE(Reaches("RewardPage"));
    EXPECT_EQ(connection->CurrentEndGameStatus.ToString(), "Winner playerPoints=3, opponentPoints=2");
    EXPECT_EQ(Received(Kind::turn_end).size(), 1u);
    EXPECT_EQ(log.Lines(LogLevel::Error), std::vector<std::string>{});
}
