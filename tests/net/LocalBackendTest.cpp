// The whole game with its local backend, as it is shipped.
#include <gtest/gtest.h>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/device/DeviceProfile.h"
#include "engine/net/Http.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "engine/ui/CanvasGroup.h"
#include "match/bot/PlayerAI.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "net/Surroundings.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "progression/tutorial/TutorialManager.h"
#include "protocol/bag_response.h"
#include "protocol/enter_game_queue_result.h"
#include "protocol/item_won.h"
#include "protocol/purchase_product_result.h"
#include "protocol/shot_outcome.h"
#include "protocol/spin_result.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "tests/net/Wire.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;

namespace {

class LocalGame : public testing::Test {
protected:
    static constexpr int kRace = 1, kFreeKicks = 5;  // tiers

    LocalGame() {
        Http::SetTransport([](const HttpRequest& request) {
            ADD_FAILURE() << "nothing leaves the machine: " << request.url;
            return HttpReply{};
        });
    }
    ~LocalGame() override {
        Workers::WaitForAll();
        Http::SetTransport(nullptr);
        DeviceProfile::Current() = {};
        EXPECT_EQ(log.Lines(LogLevel::Error), std::vector<std::string>{});
    }

    void Start() {
        *TutorialManager::TUTORIAL = false;
        ASSERT_TRUE(World::LoadSceneNow("preloader"));
        connection = ServerConnection::Instance();
    }
    void LogIn() {
        Start();
        ASSERT_TRUE(Reaches("MainPage"));
    }
    void Play(int tier) {
        LogIn();
        net::Game().CurrentTierId = tier;
        net::Game().StartGameplay(net::Configuration().tiersData.Get(tier), tier);
        ASSERT_TRUE(Until([&] { return connection->multiplayerMatchActive; }));
    }

    template <class Condition>
    bool Until(Condition holds, int seconds = 30) {
        for (int frame = 0; frame < seconds * 60 && !holds(); ++frame) {
            Workers::WaitForAll();
            world.Run(1.0 / 60);
        }
        return holds();
    }
    bool Reaches(const char* page, int seconds = 30) {
        return Until([&] { return net::IsOnPage(page); }, seconds);
    }
    static uint64_t Coins() { return net::Player().userData.softCurrency; }
    static bool HasRecord() { return Settings::Shared().Has("bt_mt_dt_id"); }

    TemporaryData data;
    TestWorld world;
    LogCapture log;
    ServerConnection* connection = nullptr;
};

}  // namespace

TEST_F(LocalGame, TheGateOpensWithTheSession) {
    Start();
    int answers = 0;
    connection->DisplayNameChangeResponse.Add([&](const auto&) { ++answers; });
    connection->SendRequest(net::Request(net::Kind::search_user_request), false, true);
    ASSERT_TRUE(Reaches("MainPage"));
    EXPECT_FALSE(connection->SendSetDisplayNameRequest("   "));
    EXPECT_EQ(answers, 0);

    EXPECT_TRUE(connection->SendSetDisplayNameRequest(" Anna "));
    world.Run(30);
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(connection->exceptionCatched) << "pings are answered";
}

TEST_F(LocalGame, WithoutInternetThereIsNoLogin) {
    DeviceProfile::Current().reachability = Reachability::None;
    Start();
    EXPECT_TRUE(Reaches("LoginPage"));
    EXPECT_TRUE(net::Menus().networkErrorGo.IsActive());
    EXPECT_FALSE(connection->IsConnected());
}

TEST_F(LocalGame, GoodsReachTheProfile) {
    LogIn();
    connection->PurchaseProductTest("coins", 100, true);
    EXPECT_EQ(Coins(), 1100u);

    vazizo::user_info_update stale;
    stale.type = vazizo::user_info_update::type_enum::coins;
    stale.final_amount = 5;
    net::Player().userData.softCurrency = 0;
    connection->UserInfoUpdated(stale);
    EXPECT_EQ(Coins(), 1100u) << "the saved balance holds";

    vazizo::purchase_product_result bought;
    bought.product_updates = {{.type = stale.type, .delta_amount = 50}};
    connection->PurchaseProductResponse(bought);
    EXPECT_EQ(Coins(), 1100u) << "the new balance wasn't told";
    bought.product_updates = {{.type = stale.type, .delta_amount = -1100}};
    connection->PurchaseProductResponse(bought);
    EXPECT_EQ(Coins(), 0u) << "they were the last";

    vazizo::spin_result refusal;
    refusal.result = vazizo::spin_result::result_enum::not_eligible;
    refusal.spins_left = 3;
    connection->SpinResponse(refusal);
    EXPECT_EQ(net::Player().dailySpinOwned, 3);

    vazizo::bag_response cup;
    cup.items_won.resize(2);
    cup.items_won[0].items_id = 8000;
    cup.items_won[0].quantity = 500;
    cup.items_won[1].items_id = 2999;
    cup.items_won[1].quantity = 1;
    connection->OnSpecialEventReward(cup);
    EXPECT_TRUE(*GameManager::receivedSpecialEventReward);
    EXPECT_EQ(Coins(), 1100u);
    EXPECT_TRUE(net::Player().OwnProduct(2999));
}

TEST_F(LocalGame, ARefusalOrAPauseLeavesTheQueue) {
    LogIn();
    vazizo::enter_game_queue_result refusal;
    refusal.result = vazizo::enter_game_queue_result::result_enum::insufficient_funds;
    for (bool isRefused : {true, false}) {
        net::Game().StartGameplay(net::Configuration().tiersData.Get(kRace), kRace);
        ASSERT_EQ(connection->state, ClientState::Matching);
        if (isRefused) {
            connection->EnterGameQueueResultReceived(refusal);
        } else {
            World::NotifyPause(true);
            World::NotifyPause(false);
        }
        world.Run(3);
        EXPECT_TRUE(net::IsOnPage("MainPage"));
        EXPECT_EQ(connection->state, ClientState::Offgame);
        EXPECT_FALSE(HasRecord());
        EXPECT_EQ(Coins(), 1000u);
    }
}

TEST_F(LocalGame, APlayerWhoNeverShootsRunsOutOfTimeAndLoses) {
    Play(kFreeKicks);
    EXPECT_TRUE(HasRecord());
    EXPECT_TRUE(Until([&] { return connection->isTimeoutExpired && net::IsAttacking(); }, 60));
    int turn = connection->currentTurn;
    EXPECT_TRUE(Until([&] { return net::IsDefending(); }, 8));
    EXPECT_LE(connection->currentTurn, turn + 1);
    DeviceProfile::Current().reachability = Reachability::None;  // the match must still be counted, and only once

    EXPECT_TRUE(Reaches("RewardPage", 400));
    EXPECT_TRUE(connection->CurrentEndGameStatus.GetGameLost());
    EXPECT_EQ(connection->state, ClientState::Offgame);
    EXPECT_FALSE(HasRecord());
}

TEST_F(LocalGame, ATurnThatChangesBehindTheMenuDoesNotFadeIt) {
    Play(kFreeKicks);
    ASSERT_TRUE(Until([&] { return connection->turnEndSent; }, 60));
    world.Run(0.1);
    net::Pages().PushPopup("PausePopup");
    EXPECT_TRUE(Until([&] { return UIFader::IsActive() || !connection->turnEndSent; }));
    EXPECT_FALSE(UIFader::IsActive());
}

TEST_F(LocalGame, HoweverOftenARaceIsPutAwayTheBotHitsAsOftenAsWhenWatched) {
    Play(kRace);
    world.Run(4);
    net::MatchClock().SetTogheterTime(10'000);
    PlayerAI& bot = *net::MatchState().otherPlayerAI;
    const int& count = net::MatchState().otherBallPhysics->playerStats.targetHitCount;
    for (AISkillLevel level : {AISkillLevel::very_easy, AISkillLevel::ultra_hard}) {
        bot.skillLevel = level;
        bot.InitPlayerAI(GameType::Targets);
        const int start = count;
        world.Run(300);  // results for a third of this time would vary by half
        const int watched = count;
        bot.RestartBot(300);
        const int awayForLong = count;
        for (int i = 0; i < 150; ++i) {
            bot.RestartBot(0.5f);
            world.Run(1.5);
        }
        for (int hits : {awayForLong - watched, count - awayForLong})
            EXPECT_NEAR(hits, watched - start, 0.4 * (watched - start)) << engine::NameOf(level);
    }
}

TEST_F(LocalGame, ExtraTimeEndsAtTheSameMomentHoweverLateItIsAnnounced) {
    Play(kRace);
    world.Run(4);
    auto announce = [&](int secondsAhead) {
        vazizo::shot_outcome outcome;
        outcome.type = vazizo::shot_outcome::type_enum::extra_time;
        outcome.extra_time_start = static_cast<int64_t>(PlayerData::currentServerUnixTimestamp()) + secondsAhead * 1000;
        connection->OpponentShotOutcome(outcome, 0);
    };
    for (int secondsAhead : {4, 2}) {
        announce(secondsAhead);
        EXPECT_EQ(connection->extraTimeWindow, secondsAhead == 4);
        world.Run(secondsAhead + 1);
        EXPECT_NEAR(net::MatchClock().TogheterTime(), 9, 0.1) << secondsAhead;
    }
    const PlayerStats& bot = net::MatchState().otherBallPhysics->playerStats;
    const int before = bot.targetHitCount + bot.targetMissCount;
    announce(-9);  // the player was away, and the bot has begun
    EXPECT_GT(bot.targetHitCount + bot.targetMissCount, before);
}

TEST_F(LocalGame, NoBallIsPromisedWhenTimeIsUp) {
    Play(kRace);
    world.Run(4);
    UIIngamePage& display = net::Display();
    for (int hits : {0, 1}) {  // a draw, then a win in extra time
        display.SetPlayerHits(hits);
        net::MatchState().ballBonus->SetThunderProgress(100);
        net::MatchClock().SetTogheterTime(1);
        net::MatchState().otherPlayerAI->nextShotTimer = 10;
        ASSERT_TRUE(Until([&] { return hits ? connection->matchEnded : connection->extraTimeWindow; }));
        world.Run(0.5);
        EXPECT_EQ(display.SuperCharged->Get<CanvasGroup>()->Alpha(), 0) << hits;
        EXPECT_TRUE(Until([&] { return !connection->extraTimeWindow; }));
    }
}

TEST_F(LocalGame, ClosingTheWindowQuitsTheMatch) {
    Play(kRace);
    EXPECT_TRUE(HasRecord());
    World::Quit();
    EXPECT_FALSE(connection->multiplayerMatchActive);
    EXPECT_FALSE(HasRecord());
}
