// The profile, with the balls, skills and bags of the game's own configuration.
#include <gtest/gtest.h>
#include <sys/stat.h>

#include "app/HeldMoney.h"
#include "app/PlayerData.h"
#include "app/StoredCredentials.h"
#include "config/ConfigurationManager.h"
#include "economy/balls/BallsManager.h"
#include "economy/types.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "protocol/leaderboard_result_info_list.h"
#include "protocol/session_state.h"
#include "protocol/user_data.h"
#include "tests/support/FullDisk.h"

using namespace engine;
using UpdateType = PlayerData::UpdateType;

namespace {

class Profile : public ::testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(World::LoadSceneNow("preloader"));
        auto* configuration = World::FindFirst<ConfigurationManager>();
        for (int frame = 0; frame < 10 && !configuration->dataReady; ++frame) {
            Workers::WaitForAll();
            world.Run(0.02);
        }
        ASSERT_TRUE(configuration->dataReady);
        player = World::Create("Player")->AddComponent<PlayerData>();
    }

    vazizo::session_state SessionWith(std::vector<vazizo::product_info> products) {
        vazizo::session_state session;
        session.user_id = "77";
        session.user_display_name = "Sara~~~1209";
        session.user_coins = 300;
        session.user_bucks = 20;
        session.user_level = 3;
        session.products = std::move(products);
        return session;
    }

    TemporaryData data;
    TestWorld world;
    LogCapture log;
    PlayerData* player = nullptr;
};

}  // namespace

TEST_F(Profile, IsFilledBySessions) {
    vazizo::session_state session = SessionWith({{9000, 0},
                                                 {9500, 5},
                                                 {9001, 99},
                                                 {5003, 4},
                                                 {6003, 12},
                                                 {12, 1},
                                                 {12, 7},
                                                 {3001, 2},
                                                 {99990, 2},
                                                 {99991, 1},
                                                 {5'000'001, 3},
                                                 {5999, 5}});
    session.purchase_history = {{3001, 2}, {3001, 3}};
    session.tier_population = {{2, 700}};
    player->Initialize(session);

    EXPECT_TRUE(player->dataPlayerReady);
    EXPECT_EQ(player->userData.diplay_name, "Sara");
    EXPECT_EQ(player->userData.user_name, "Sara~~~1209");
    EXPECT_EQ(player->userData.prevSoftCurrency, 300u);
    EXPECT_EQ(player->userData.hardCurrency, 20u);
    EXPECT_EQ(PlayerData::GetPPUserDataId(), "77");
    EXPECT_EQ(player->GetPurchaseHistory(3001), 5);
    EXPECT_EQ(player->GetTierInfo(2).population, 700);
    EXPECT_EQ(player->GetTierInfo(9).population, 30);

    auto skill = [](int id) { return SkillsManager::Get()->GetSkill(id); };
    EXPECT_EQ(skill(9000)->Level, 1);
    EXPECT_EQ(skill(9000)->Quantity, 5);
    EXPECT_EQ(skill(9001)->Level, skill(9001)->skillData->MaxLevel());
    EXPECT_EQ(BallsManager::Get()->GetBall(5003)->Level, 4);
    EXPECT_EQ(BallsManager::Get()->GetBall(5003)->Quantity, 12);
    EXPECT_EQ(BallsManager::Get()->GetBall(5000)->Level, 0) << "a ball that nobody knows changes no other";

    EXPECT_EQ(player->GetProductInfo(12)->quantity, 1);
    EXPECT_EQ(player->GetBagsInfo(3001)->quantity, 2);
    EXPECT_EQ(player->GetPremiumLuckyShotOwned(), 1);
    player->UpdateDailySpinOwned(-5);
    EXPECT_EQ(player->GetDailySpinLeft(), 0);
    vazizo::user_data others = player->GetAsUser_data();
    ASSERT_EQ(others.cups.size(), 1u);
    EXPECT_EQ(others.cups[0].quantity, 3);

    session = SessionWith({});
    session.user_display_name = "Guest~~~1";
    player->Initialize(session);
    EXPECT_EQ(player->userData.diplay_name, "Guest~~~1");
    EXPECT_FALSE(player->OwnProduct(12));
    EXPECT_EQ(log.Lines(LogLevel::Warning), std::vector<std::string>());
}

TEST_F(Profile, BalancesStayWithinTheirBounds) {
    PlayerData::UserData& user = player->userData;
    user.softCurrency = 100;
    user.hardCurrency = 10;
    player->AddSoftCurrency(50);
    player->SpendHardCurrency(4);
    EXPECT_EQ(user.prevSoftCurrency, 100u);
    EXPECT_EQ(user.softCurrency, 150u);
    EXPECT_EQ(user.hardCurrency, 6u);

    player->SpendSoftCurrency(151);
    player->AddHardCurrency(-7);
    EXPECT_EQ(user.softCurrency, 0u);
    EXPECT_EQ(user.hardCurrency, 0u);
    player->AddHardCurrency(INT32_MAX);
    player->AddHardCurrency(5);
    EXPECT_EQ(user.hardCurrency, uint64_t{INT32_MAX});
    user.softCurrency = UINT64_MAX - 1;
    player->AddSoftCurrency(5);
    EXPECT_EQ(user.softCurrency, UINT64_MAX);

    user.softCurrency = 500;
    user.hardCurrency = 20;
    EXPECT_TRUE(player->CanAfford(CurrencyType::SoftCurrency, 500));
    EXPECT_FALSE(player->CanAfford(CurrencyType::SoftCurrency, 501));
    EXPECT_TRUE(player->CanAfford(CurrencyType::HardCurrency, 20));
    EXPECT_FALSE(player->CanAfford(CurrencyType::HardCurrency, 21));
    EXPECT_FALSE(player->CanAfford(CurrencyType::SoftCurrency, -1));
    EXPECT_FALSE(player->CanAfford(CurrencyType::Matrix, 0));
    user.softCurrency = 2'000'000'001;
    EXPECT_TRUE(player->CanAfford(CurrencyType::SoftCurrency, INT32_MAX));
}

TEST_F(Profile, HeldMoneyComesWhenNobodyHoldsItAnyMore) {
    const PlayerData::UserData& user = player->userData;
    player->Initialize(SessionWith({}));
    {
        HeldMoney shown(false, 100, true), told(false, 40);
        EXPECT_EQ(user.softCurrency, 200u);
        player->TakeBalance(false, 340);
        EXPECT_EQ(user.softCurrency, 200u);
        for (int twice = 0; twice < 2; ++twice) shown.HandOver();
        EXPECT_EQ(user.softCurrency, 300u);
    }
    EXPECT_EQ(user.softCurrency, 340u);

    HeldMoney ofEarlierSession(true, 15, true);
    player->Initialize(SessionWith({}));
    HeldMoney ofThisSession(true, 5, true);
    ofEarlierSession.HandOver();
    EXPECT_EQ(user.hardCurrency, 15u) << "the new session shows the earlier one's";
}

TEST_F(Profile, TakesWhatTheServerReports) {
    player->Initialize(SessionWith({{5'000'001, 3}, {12, 1}, {5003, 2}, {6003, 4}}));
    player->OnCareerServerRewardReceived(false, 100);
    player->UpdateProduct("", UpdateType::coins, 500);
    EXPECT_EQ(player->userData.softCurrency, 400u);
    player->UpdateProduct("", UpdateType::coins, 0);
    EXPECT_EQ(player->userData.softCurrency, 400u);
    player->UpdateProduct("", UpdateType::coins, 60);
    EXPECT_EQ(player->userData.softCurrency, 0u) << "less than what is still to be collected";
    player->OnCareerClientRewardCollected(false, 150);
    EXPECT_EQ(player->CoinsRewardStillToBeCollected(), 0);

    player->UpdateProduct("5000001", UpdateType::product, 9);
    player->UpdateProduct("12", UpdateType::product, 9);
    player->UpdateProduct("13", UpdateType::product, 9);
    player->UpdateProduct("6003", UpdateType::product, 6);
    player->UpdateProduct("nonsense", UpdateType::product, 1);
    EXPECT_EQ(player->GetProductInfo(5'000'001)->quantity, 4);
    EXPECT_EQ(player->GetProductInfo(12)->quantity, 1);
    EXPECT_TRUE(player->GetProductInfo(13)->isNew);
    EXPECT_EQ(BallsManager::Get()->GetBall(5003)->Quantity, 10);

    player->OnNewItemReceived(5003, 1, false);
    player->OnNewItemReceived(9500, 3, false);
    player->OnNewItemReceived(3001, 5, false);
    player->OnNewItemReceived(8000, 70, true);
    player->OnNewItemReceived(8001, 5, false);
    EXPECT_EQ(BallsManager::Get()->GetBall(5003)->Quantity, 11);
    EXPECT_EQ(SkillsManager::Get()->GetSkill(9000)->Quantity, 3);
    EXPECT_EQ(player->GetBagsInfo(3001)->quantity, 1);
    EXPECT_EQ(player->userData.softCurrency, 0u);
    EXPECT_EQ(player->userData.hardCurrency, 25u);

    player->UpdateBagsOwned(3000, 2);
    player->UpdateBags({{3000, 7}, {3002, 1}});
    ASSERT_EQ(player->bagsOwned.size(), 1u);
    EXPECT_EQ(player->GetBagsInfo(3000)->quantity, 7);
}

TEST_F(Profile, TokensLieApartFromTheSettings) {
    Settings::Shared().SetText("token_guest_id", "from-before");
    EXPECT_EQ(StoredCredentials::Get("token_guest_id"), "from-before");

    vazizo::session_state session = SessionWith({});
    session.authentication_token = "very-secret";
    player->Initialize(session);
    player->Initialize(SessionWith({}));  // one without a token changes nothing,
    session.authentication_token = "nobody's";
    session.user_id = "";
    player->Initialize(session);  // nor does one without a player
    EXPECT_EQ(StoredCredentials::Get("token_guest_id"), "very-secret");
    EXPECT_EQ(player->loginData.authentication_token, "very-secret");
    EXPECT_EQ(Settings::Shared().GetText("realm_id"), "guest");

    Settings::FlushShared(true);
    for (const std::string& name : Files::ListFiles(data.Folder())) {
        std::string text;
        ASSERT_TRUE(Files::Read(data.Folder() + "/" + name, text));
        bool isTheirs = name == "credentials.json";
        EXPECT_EQ(text.find("very-secret") != std::string::npos, isTheirs) << name;
        EXPECT_EQ(text.find("from-before"), std::string::npos) << name;
        struct stat file;
        stat((data.Folder() + "/" + name).c_str(), &file);
        EXPECT_EQ(file.st_mode & 077, 0u) << name;
    }
}

TEST_F(Profile, ItsTokenOutlivesAFullDisk) {
    Settings::Shared().SetText("token_guest_id", "from-before");
    Settings::FlushShared(true);
    {
        FullDisk full;
        EXPECT_EQ(StoredCredentials::Get("token_guest_id"), "from-before");
        StoredCredentials::Set("token_guest_id", "new");
        EXPECT_EQ(StoredCredentials::Get("token_guest_id"), "new");
    }
    Settings::RestartShared();
    EXPECT_EQ(Settings::Shared().GetText("token_guest_id"), "from-before");  // the only one on the disk
    StoredCredentials::SaveAgain();
    EXPECT_EQ(Settings(Files::DataPath("credentials.json")).GetText("token_guest_id"), "new");
    StoredCredentials::Set("token_guest_id", "new");
    EXPECT_EQ(Settings::Shared().GetText("token_guest_id"), "");
}

TEST(PlayerData, FollowsTheServersClock) {
    struct : ManualClock {
        int64_t setBack = 0;
        int64_t UnixMicroseconds() override { return ManualClock::UnixMicroseconds() - setBack; }
    } device;
    TestWorld world;
    Time::UseClock(&device);
    PlayerData* player = World::Create("Player")->AddComponent<PlayerData>();
    player->SyncClientAndServerTime(5'000'000);
    player->SyncClientAndServerTime(uint64_t{1} << 63);  // nonsense
    device.Advance(2);
    device.setBack = 3'600'000'000;
    EXPECT_NEAR(PlayerData::currentServerUnixTimestamp(), 5'002'000, 50);
}

TEST_F(Profile, KeepsTheLastCompetition) {
    using Type = vazizo::leaderboard_result::result_type;
    vazizo::leaderboard_result country;
    country.type = Type::country_t;
    country.country = "IR";
    for (const char* name : {"Sara", "a|b", "|##|", "##", "x|##", ""})
        country.top_players.push_back(
            {.user_id = "7", .display_name = name, .rank = 4, .winnings = 9'000'000'000, .country_code = "IR"});
    PlayerData::SaveCompetitionResult(12, {.leaderboards = {country}});

    std::vector<vazizo::leaderboard_entry> players;
    std::string where;
    EXPECT_FALSE(PlayerData::GetCompetitionResult(12, static_cast<int>(Type::country_t), players, where));
    ASSERT_TRUE(PlayerData::GetCompetitionResult(11, static_cast<int>(Type::country_t), players, where));
    EXPECT_EQ(where, "IR");
    ASSERT_EQ(players.size(), country.top_players.size());
    EXPECT_EQ(players[0].display_name, "Sara");
    EXPECT_EQ(players[1].display_name, "a|b");
    for (const vazizo::leaderboard_entry& player : players) {
        EXPECT_EQ(player.user_id, "7");
        EXPECT_EQ(player.rank, 4u);
        EXPECT_EQ(player.winnings, 9'000'000'000u);
    }
}
