// The connection alone, without the rest of the game.
#include <gtest/gtest.h>

#include <cmath>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/StoredCredentials.h"
#include "core/TaskExecutorScript.h"
#include "engine/base/Bytes.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/draw/Image.h"
#include "engine/draw/Texture.h"
#include "engine/net/Http.h"
#include "engine/scene/Time.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "net/LoginManager.h"
#include "net/Surroundings.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"
#include "protocol/configuration_changed.h"
#include "protocol/pang.h"
#include "protocol/vector.h"
#include "tests/net/Wire.h"

using namespace engine;
using net::Kind;

namespace {

class Connection : public testing::Test {
protected:
    void SetUp() override {
        World::Create("Tasks")->AddComponent<TaskExecutorScript>();
        player = World::Create("Player")->AddComponent<PlayerData>();
        player->userData.id = "me/1";
        connection = World::Create("Connection")->AddComponent<ServerConnection>();
    }
    void TearDown() override {
        Workers::WaitForAll();
        Http::SetTransport(nullptr);
    }

    TemporaryData data;
    TestWorld world;
    LogCapture log;
    PlayerData* player;
    ServerConnection* connection;
};

}  // namespace

TEST_F(Connection, HandlesLocalRepliesLaterAndOnlyThoseThatMayBeLocal) {
    int answers = 0;
    connection->DisplayNameChangeResponse.Add([&](const auto&) { ++answers; });
    connection->DispatchLocalResponse(net::Request(Kind::search_user_response));
    EXPECT_EQ(answers, 0);

    vazizo::req news = net::Request(Kind::configuration_changed);
    news.configuration_changed_data.Make().new_configuration_version = 9999;
    connection->DispatchLocalResponse(news);
    connection->DispatchLocalResponse(net::Request(Kind::session_state));  // without its payload
    vazizo::req turn = net::Request(Kind::turn_start);
    turn.stat_data = "bc";
    player->userData.session_id = 1;
    connection->DispatchLocalResponse(turn);

    world.Run(0.1);
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(connection->configurationNeedUpdate);
    EXPECT_FALSE(connection->sessionStateArrived);
    EXPECT_EQ(connection->updatedStatData, Md5Text("1bc"));
}

TEST_F(Connection, MovesTheOldTokenToItsRealm) {
    for (auto [realm, key] : {std::pair("facebook", "token_fb_id"), std::pair("guest", "token_guest_id")}) {
        Settings::Shared().SetText("realm_id", realm);
        Settings::Shared().SetText("token_id", Str("of ", realm));
        World::Create("Again")->AddComponent<ServerConnection>();
        EXPECT_EQ(StoredCredentials::Get(key), Str("of ", realm));
        EXPECT_EQ(StoredCredentials::Get("token_id"), "");
    }
    *ServerConnection::UseOfflineBackend = false;
    Settings::Shared().SetText("realm_id", "nonsense");
    EXPECT_EQ(connection->CheckLastLoginCredentials(), ConnectionSituation::Guest);
    EXPECT_EQ(Settings::Shared().GetText("realm_id"), "guest");
}

TEST_F(Connection, KnowsTheNamesOfGuests) {
    int number = 0;
    EXPECT_TRUE(connection->TryGetGuestNameNumber("guest_12", number));
    EXPECT_EQ(number, 12);
    for (const char* name : {"Guest", "Player5", "", "Guest__1"})
        EXPECT_FALSE(connection->TryGetGuestNameNumber(name, number)) << name;
}

TEST_F(Connection, CountsThePlayersDays) {
    LoginManager* logins = World::Create("Logins")->AddComponent<LoginManager>();
    for (auto [hours, day] : {std::pair(0, 1), std::pair(5, 1), std::pair(20, 2), std::pair(100, 3)}) {
        world.Run(hours * 3600, 3600);
        logins->OnLogin();
        EXPECT_EQ(logins->DayOfGame, day);
    }
    EXPECT_EQ(static_cast<int>(logins->DaysFromFirstSession), 5);
    EXPECT_TRUE(LoginManager::IsInvariantCultureDouble("3.5"));
    EXPECT_FALSE(LoginManager::IsInvariantCultureDouble("3,5"));
    EXPECT_FALSE(LoginManager::IsInvariantCultureDouble("۳.۵"));
}

TEST_F(Connection, ReadsTheServersProperties) {
    connection->OnServerPropsReceived(R"({"server_id": 7, "pellaroads_new_flow": "enabled"})");
    EXPECT_EQ(connection->currentServerID, "7");
    connection->OnServerPropsReceived("not JSON");
    EXPECT_EQ(connection->currentServerID, "0");
    EXPECT_TRUE(connection->pellaroAdsNewFlowEnabled);
}

TEST_F(Connection, EvensOutRoundTripsAndWaitsForTheSlowerSide) {
    world.Run(3600, 60);
    connection->pingId_RTT = 3;
    connection->lastRTT_LERP = 100;
    auto answer = [&](int id, double age) {
        vazizo::pang pang;
        pang.id = id;
        pang.timestamp = Time::SinceStartup() * 1000 - age;
        connection->UpdateRTT(pang);
        return connection->GetRTT();
    };
    EXPECT_NEAR(answer(2, 200), 150, 0.01);
    EXPECT_NEAR(answer(3, 900), 150, 0.01) << "never asked";
    EXPECT_NEAR(answer(2, -900), 150, 0.01) << "from the future";
    EXPECT_NEAR(answer(2, NAN), 150, 0.01);
    EXPECT_NEAR(answer(2, 1800'000), 150, 0.01) << "the device slept";

    connection->lastRTT_LERP = 20;
    for (auto [opponent, wait] : {std::pair(0.0f, 0.49f), std::pair(800.0f, 0.79f)}) {
        connection->lastOpponentRTT_LERP = opponent;
        EXPECT_FLOAT_EQ(connection->ComputeSyncWaitTime(1), wait);
    }
}

TEST_F(Connection, SendsNoNumberThatIsNone) {
    EXPECT_EQ(ServerConnection::GetPBVector(NAN, 2).x, 0);
    EXPECT_EQ(ServerConnection::FloatToDoublePBClamped(NAN, 7), 7);
    EXPECT_EQ(ServerConnection::FloatToDoublePBClamped(-1, 7), 0);
    EXPECT_TRUE(std::isfinite(ServerConnection::FloatToDoublePBClamped(INFINITY, 0)));
}

TEST_F(Connection, NamesAchievementsByTheirLevels) {
    auto achievement = std::make_shared<Achievement>();
    achievement->ID = 3;
    AchievementEventArgs byLevel{achievement, 32}, byItself{achievement, 3};
    EXPECT_EQ(ServerConnection::ResolveAchievementServerLevelId(&byItself), 3) << "it has no levels";
    achievement->LevelIds = {31, 32};
    EXPECT_EQ(ServerConnection::ResolveAchievementServerLevelId(&byLevel), 32);
    EXPECT_EQ(ServerConnection::ResolveAchievementServerLevelId(&byItself), 31);
}

TEST_F(Connection, DownloadsOnePictureAtATime) {
    const std::string png = Image(12, 10).EncodePng();
    LoopbackServer server([&](LoopbackServer& line) {
        std::string head = line.ReadUntil("\r\n\r\n");
        auto whole = [](const std::string& body) { return Str("Content-Length: ", body.size(), "\r\n\r\n", body); };
        line.Write(head.starts_with("GET /v1/user/avatar/a%2Fb/size/128 ") ? "HTTP/1.1 200 OK\r\n" + whole(png)
                   : head.find("unmeasured") != head.npos                  ? "HTTP/1.0 200 OK\r\n\r\n" + png
                   : head.find("garbage") != head.npos                     ? "HTTP/1.1 200 OK\r\n" + whole("garbage")
                                                                           : "HTTP/1.1 404 No\r\n" + whole(png));
    });
    *ServerConnection::UseOfflineBackend = false;
    connection->currentServerData.local_port = server.Port();
    std::vector<std::string> results;
    auto ask = [&](std::string id) {
        int size = 0;
        std::string url = connection->GetAvatarUrl(id, size, ServerConnection::AvatarUrlSizeTier::Small);
        connection->RequestImage(
            url, size, [&, id](auto texture, const auto&) { results.push_back(Str(id, " ", texture->Width())); },
            [&, id](const auto&) { results.push_back(id + " failed"); });
    };
    for (const char* id : {"missing", "unmeasured", "garbage", "a/b"}) {
        ask(id);
        if (id == std::string_view("a/b")) ask("waited");  // without a configuration, no picture may wait
        RunUntil(world, [&] { return connection->currentUrl.empty(); });
    }
    EXPECT_EQ(results, (std::vector<std::string>{"missing failed", "unmeasured failed", "garbage failed", "a/b 12",
                                                 "waited failed"}));
}

TEST_F(Connection, TakesFacesFromTheGameWithoutAServer) {
    Http::SetTransport([](const HttpRequest&) { return ADD_FAILURE(), HttpReply{}; });
    std::vector<std::shared_ptr<Texture>> faces;
    int size = 0;
    for (const char* id : {"anna", "annb", "anna"})
        connection->RequestImage(connection->GetAvatarUrl(id, size, {}), size,
                                 [&](auto texture, const auto&) { faces.push_back(texture); }, {});
    world.Run(0.1);
    ASSERT_EQ(faces.size(), 3u);
    EXPECT_NE(faces[0]->Name(), faces[1]->Name());
    EXPECT_EQ(faces[0]->Name(), faces[2]->Name());
}

TEST_F(Connection, PostsGrantsInTurnAndAppliesWhatWasAskedFor) {
    World::Create("Game")->AddComponent<GameManager>();
    *ServerConnection::UseOfflineBackend = false;
    player->userData.id = "cash/1";
    std::vector<std::string> urls;
    Http::SetTransport([&](const HttpRequest& request) {
        urls.push_back(request.url);
        return urls.size() == 1 ? HttpReply{.error = "no way there"} : HttpReply{200, "1500"};
    });
    connection->PurchaseProductTest("products", "7", 2, true);
    connection->PurchaseProductTest("coins", 500, true);
    connection->AskForTimedBagCheat(0);
    EXPECT_TRUE(RunUntil(world, [&] { return connection->currentUrl.empty(); }));
    EXPECT_EQ(urls, (std::vector<std::string>{"http://127.0.0.1:18080/v1/user/products/cash%2F1/7/2",
                                              "http://127.0.0.1:18080/v1/user/coins/cash%2F1/500",
                                              "http://127.0.0.1:18080/v1/user/timed_bag_cheat/cash%2F1/0"}));
    EXPECT_EQ(player->userData.softCurrency, 1500u);
    EXPECT_EQ(player->userData.hardCurrency, 0u);
    EXPECT_FALSE(player->OwnProduct(7));
}
