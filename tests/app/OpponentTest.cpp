#include <algorithm>
#include <set>

#include "app/opponent/AIPlayerDatabase.h"
#include "app/opponent/BotProfileCreator.h"
#include "app/opponent/LevelPerceptionManager.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/PlayerAvatars.h"
#include "career/tiers/TierData.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "protocol/user_data.h"
#include "tests/support/GameTest.h"

using namespace engine;

namespace {

class Opponent : public GameTest {};

class Perception : public testing::Test {
protected:
    LevelPerceptionManager& Make(int inRam = 30, int onDisk = 10) {
        auto* manager = World::Create("Perception")->AddComponent<LevelPerceptionManager>();
        manager->SetConfiguration({inRam, onDisk, 1000, 100, {{0, {{-8, -5}, {-3, -4}, {3, 2}, {6, 4}}}}});
        manager->LoadPlayerPref();
        return *manager;
    }

    TemporaryData data;
    TestWorld world;
};

}  // namespace

TEST(BotNames, AreAHundredInEachLanguageAndFallBackByItsId) {
    TestWorld world;
    for (const char* language : {"fa", "en"}) {
        const auto& names = AIPlayerDatabase::Current().GetNamesForLanguage(language);
        EXPECT_GE(std::set(names.begin(), names.end()).size(), 100u);
    }
    const AIPlayerDatabaseSO database{{"Any"}, {{"pt-br", {"Rio"}}, {"pt", {"Ana", "Bia"}}, {"de", {}}}};
    EXPECT_EQ(database.GetRandomName("PT_BR", "Rio"), "Rio");
    EXPECT_EQ(database.GetRandomName("pt_PT", "ANA"), "Bia");
    EXPECT_EQ(database.GetRandomName("de", ""), "Any");
}

TEST_F(Opponent, ABotsFaceAndFigureGoWithItsName) {
    constexpr int manStriker = 2, womanStriker = 4;
    AIPlayerDatabaseSO database = AIPlayerDatabase::Current();
    database.entries.clear();
    for (const auto& [name, isWoman] : {std::pair("Emma", true), {"Oscar", false}, {"سارا", true}}) {
        database.defaultNames = {name};
        AIPlayerDatabase::SetInstance(database);
        StartMatch();
        const std::string face =
            PlayerAvatars::Get(OtherUserDataStorage::Get()->GetCurrentOpponent()->BotAvatarIndex)->Name();
        EXPECT_EQ(std::ranges::count(database.womensAvatars, face.substr(face.find('/') + 1)), isWoman) << name;
        EXPECT_EQ(PlayerCustomizationDataHolder::Get()->GetBestFitSlotForOpponent({manStriker, womanStriker}),
                  isWoman ? womanStriker : manStriker)
            << name;
        Restart();
    }
}

TEST_F(Opponent, ABotHasANameALevelAFaceAndAfterTheMatchARecord) {
    OtherUserDataStorage& storage = *OtherUserDataStorage::Get();
    storage.SetBotOpponent("", "", 0, "bot", 0);
    EXPECT_FALSE(storage.GetOpponentDisplayName().empty());
    EXPECT_EQ(storage.GetOpponentLevel(), 1);
    EXPECT_EQ(storage.GetCurrentOpponent()->BotAiSkillLevel, AISkillLevel::medium);
    EXPECT_EQ(storage.GetOpponentIdForServer().size(), 36u);
    EXPECT_EQ(storage.GetOpponentIdForImage(), "");
    storage.DownloadUserSprite();
    EXPECT_TRUE(storage.GetUserSprite());

    storage.ComputeUserData();
    EXPECT_FALSE(storage.GetUserData());
    Game().CurrentTierId = 1;
    storage.MatchEnded();
    storage.ComputeUserData();
    ASSERT_TRUE(storage.GetUserData());
    EXPECT_EQ(storage.GetUserData()->display_name, storage.GetOpponentDisplayName());
}

TEST_F(Opponent, OnlyTheRecordThatWasAskedForIsTaken) {
    OtherUserDataStorage& storage = *OtherUserDataStorage::Get();
    storage.SetRealOpponent("7", "shown", "Real", "Shown", 4);
    EXPECT_EQ(storage.GetOpponentIdForServer(), "7");
    storage.ComputeUserData();
    vazizo::user_data record;
    for (const char* id : {"7", "shown"}) {
        EXPECT_FALSE(storage.GetUserData());
        record.user_id = id;
        storage.OnUserDataReceived(record);
    }
    EXPECT_TRUE(storage.GetUserData());
}

TEST_F(Opponent, MadeUpRecordsAddUp) {
    for (int seed = 0; seed < 2000; ++seed) {
        Random::Shared().Seed(seed);
        Player().userData.gamesPlayed = seed % 300;
        const bool botWon = seed % 2;
        const BotRequiredInformations bot{"Sam", 1 + seed % 70, AISkillLevel(seed % 6), "id", "IR", seed % 40, 5000};
        const auto record = BotProfileCreator::GenerateFakeUserData(bot, GameplayTypes::TargetRace, botWon, {});
        SCOPED_TRACE(vazizo::ToText(record));
        ASSERT_LE(record.games_won + !botWon, record.games_played);
        ASSERT_EQ(record.win_streak > 0, botWon);
        ASSERT_LE(record.win_streak, record.best_win_streak);
        ASSERT_LE(record.best_win_streak, record.games_won);
        ASSERT_GE(std::stoi(*record.best_shots), bot.botLastMatchScore);
        ASSERT_TRUE(record.career_stage >= 1 && record.equipped_ball_level >= 1 && record.equipped_ball_level <= 5);
    }
}

TEST_F(Perception, TheGapDecides) {
    LevelPerceptionManager& perception = Make();
    for (auto [gap, shown] : {std::pair(2, 20), {3, 22}, {7, 24}, {-3, 20}, {-4, 16}, {-9, 15}}) {
        EXPECT_EQ(perception.OnMatchWithPlayer(ToText(gap), 20, 20 - gap), shown != 20);
        EXPECT_EQ(perception.GetVisiblePlayerLevel(ToText(gap), 20), shown) << gap;
    }
}

TEST_F(Perception, ALoweredLevelComesBackAndOnlyTheLatestAreKept) {
    LevelPerceptionManager& perception = Make(2, 1);
    for (const char* id : {"a", "b", "c"}) {
        world.Run(2, 1);
        perception.OnMatchWithPlayer(id, 10, 14);
    }
    EXPECT_EQ(perception.GetVisiblePlayerLevel("a", 10), 10);
    EXPECT_EQ(perception.GetVisiblePlayerLevel("b", 10), 6);
    const LevelPerceptionManager& nextRun = Make();
    EXPECT_EQ(nextRun.GetVisiblePlayerLevel("b", 10), 10);
    world.Run(50, 1);
    EXPECT_EQ(nextRun.GetVisiblePlayerLevel("c", 10), 8);
    world.Run(60, 1);
    EXPECT_EQ(nextRun.GetVisiblePlayerLevel("c", 10), 10);
}
