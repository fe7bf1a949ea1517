// The saved profile on the disk, whatever happens to the program or to the file.
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/TemporaryData.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineStateFile.h"
#include "localbackend/profile/OfflineFakeUserFactory.h"
#include "progression/tutorial/TutorialManager.h"
#include "tests/support/FullDisk.h"

using namespace engine;

namespace {

class SaveFile : public ::testing::Test {
protected:
    using Persistence = OfflineBackendPersistence;

    // Saves twice: the file has 2 coins, and its backup 1.
    OfflineBackendState SaveTwice() {
        OfflineBackendState state = Persistence::Load();
        OfflineFakeUserFactory::EnsureFakeUsers(state);
        for (state.softCurrency = 0; state.softCurrency < 2;) {
            ++state.softCurrency;
            Persistence::Save(state, "test");
        }
        return state;
    }

    std::string Text(const std::string& suffix = "") const {
        std::string text;
        Files::Read(path + suffix, text);
        return text;
    }
    std::string SetAside() const {
        for (const std::string& name : Files::ListFiles(data.Folder()))
            if (size_t at = name.find(".corrupt."); at != name.npos) return Text(name.substr(at));
        return "nothing";
    }

    LogCapture log;
    TemporaryData data;
    TestWorld world;
    std::string path = Persistence::SavePath();
};

TEST_F(SaveFile, BeginsAsAGuestsProfileThatOnlyItsOwnerReads) {
    OfflineBackendState state = Persistence::Load();
    EXPECT_EQ(state.userId.size(), 16u);
    EXPECT_TRUE(state.displayName.starts_with("Guest") && state.displayName.size() == 11) << state.displayName;
    EXPECT_EQ(Files::ListFiles(data.Folder()), std::vector<std::string>{"offline_backend_state.json"});

    Json saved;
    ASSERT_TRUE(ParseJson(Text(), saved));
    EXPECT_EQ(saved.Object().size(), 65u);
    EXPECT_TRUE(Text().starts_with("{\n  \"nextDailyBonusUnixSecs\": 0,\n"));
    EXPECT_EQ(saved["softCurrency"], Json(1000));
    EXPECT_EQ(saved["equippedItemsSlot4"], Json("7,235,600,800,1102,902"));

    Persistence::Save(state, "test");
    for (const char* suffix : {"", ".bak"}) {
        struct stat file;
        ASSERT_EQ(stat((path + suffix).c_str(), &file), 0);
        EXPECT_EQ(file.st_mode & 0777, 0600u);
    }
    for (const char* token : {"pat_", "atk_", "alt_"}) EXPECT_FALSE(log.Has(token));
}

TEST_F(SaveFile, ComesBackAsItWasWritten) {
    OfflineBackendState state = SaveTwice();
    state.displayName = "آرش \"\\\n";
    state.hardCurrency = 9'007'199'254'740'993;
    state.careerSecsToNextFreeLife = 7199.3f;
    state.backWritingSlot[4] = "A, 9";
    state.timedBags = {{2, 3105, "waiting", "premium", 1, 1'790'000'123}};
    state.careerStageStars = {{1, 3}};
    state.SetProductQuantity(3000, 0);
    Persistence::Save(state, "test");
    EXPECT_EQ(Persistence::Load(), state);
}

TEST_F(SaveFile, WaitsForTheTutorialsEnd) {
    World::Create("Tutorial")->AddComponent<TutorialManager>();
    if (TutorialManager::Get()->IsCompleted()) GTEST_SKIP() << "the tutorial is switched off";
    OfflineBackendState state = SaveTwice();
    EXPECT_EQ(Persistence::Load().softCurrency, 1000u);
    Persistence::Save(state, "tutorials-complete", true);
    EXPECT_EQ(Persistence::Load().softCurrency, 2u);
}

TEST_F(SaveFile, WhenDamagedIsSetAsideForTheSaveBefore) {
    std::string userId = SaveTwice().userId, whole = Text();
    for (const std::string& damaged :
         {std::string(), whole.substr(0, whole.size() / 2), std::string(4096, '\0'), std::string(100'000, '['),
          std::string("null"), std::string("{}"), Replace(whole, "\"softCurrency\": 2", "\"softCurrency\": -2"),
          Replace(whole, "\"inventory\": []", "\"inventory\": [7]")}) {
        SaveTwice();
        Files::Write(path, damaged);
        LogCapture lines;
        OfflineBackendState state = Persistence::Load();
        EXPECT_EQ(state.userId, userId);
        EXPECT_EQ(state.softCurrency, 1u);
        EXPECT_EQ(SetAside(), damaged);
        EXPECT_EQ(lines.Lines(LogLevel::Warning).size(), 1u);
        EXPECT_NE(Text(".bak").find(userId), std::string::npos);
    }
}

TEST_F(SaveFile, WhenItCannotBeReadEndsTheProgramAndLeavesAllAsItIs) {
    SaveTwice();
    const std::string backup = Text(".bak");
    Files::Delete(path);
    Files::MakeFolder(path);  // which nobody can read as a file, not even root
    EXPECT_EXIT(Persistence::Load(), testing::ExitedWithCode(1), "can't read " + path + ": Is a directory");
    EXPECT_EQ(Files::ListFiles(data.Folder()), std::vector<std::string>{"offline_backend_state.json.bak"});
    EXPECT_EQ(Text(".bak"), backup);
}

TEST_F(SaveFile, KeepsWhatALaterVersionHasAdded) {
    Files::Write(path, R"({"userId": "me", "stadiumsOwned": [3, 4],
                           "inventory": [{"productId": 9000, "quantity": 1, "shine": 2}]})");
    OfflineBackendState state = Persistence::Load();
    Persistence::Save(state, "test");
    Json saved;
    ASSERT_TRUE(ParseJson(Text(), saved));
    EXPECT_EQ(saved["stadiumsOwned"], Json(JsonList{3, 4}));
    EXPECT_EQ(saved["inventory"].List().at(0)["shine"], Json(2));
}

TEST_F(SaveFile, WithoutABackupKeepsWhatCanBeRead) {
    Files::Write(path, R"({"userId": "me", "level": 2000000000, "xp": "many", "softCurrency": 77, "gamesWon": -4,
                           "lastFreeCoinsUnixMs": -9223372036854775807})");
    OfflineBackendState state = Persistence::Load();
    EXPECT_TRUE(log.Has("'xp' has an impossible value", LogLevel::Warning));
    EXPECT_EQ(state.softCurrency, 77u);
    EXPECT_EQ(state.level, 1000);
    EXPECT_EQ(state.totalWinnings, 0u);
    EXPECT_EQ(state.lastFreeCoinsUnixMs, -1'000'000'000'000'000);

    Files::Write(path, "{\"userId\": ");
    Files::Delete(path + ".bak");
    EXPECT_NE(Persistence::Load().userId, "me");
    EXPECT_TRUE(log.Has("Corrupt save — backing up and creating new profile: ", LogLevel::Warning));
}

TEST_F(SaveFile, OnAFullDiskLosesNothing) {
    OfflineBackendState state = SaveTwice();
    std::string file = Text(), backup = Text(".bak");
    state.softCurrency = 3;
    {
        FullDisk full;
        Persistence::Save(state, "test");
    }
    EXPECT_TRUE(log.Has("Save failed (test): ", LogLevel::Warning));
    EXPECT_EQ(Text(), file);
    EXPECT_EQ(Text(".bak"), backup);
    EXPECT_EQ(Files::ListFiles(data.Folder()).size(), 2u);

    // Nothing is lost either if the file is damaged as well.
    Files::Write(path, file.substr(100));
    {
        FullDisk full;
        EXPECT_EQ(Persistence::Load().softCurrency, 1u);
    }
    EXPECT_EQ(Text(), backup);
    EXPECT_EQ(SetAside(), file.substr(100));

    // Nor if there is no backup.
    Files::Delete(path + ".bak");
    Files::Write(path, R"({"userId": "me", "xp": "many", "softCurrency": 77})");
    {
        FullDisk full;
        Persistence::Load();
    }
    EXPECT_EQ(Persistence::Load().softCurrency, 77u);
}

// With --gtest_repeat=40, the program is killed a thousand times.
TEST_F(SaveFile, IsWholeWheneverTheProgramIsKilled) {
    OfflineBackendState state = SaveTwice();
    std::random_device chance;
    for (int kills = 0; kills < 25; ++kills) {
        pid_t child = fork();
        ASSERT_GE(child, 0);
        for (; child == 0; Persistence::Save(state, "test")) state.hardCurrency = ++state.softCurrency + 18;
        usleep(chance() % 8000);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);

        OfflineBackendState found = Persistence::Load();
        ASSERT_EQ(log.Lines(LogLevel::Warning), std::vector<std::string>());
        ASSERT_GE(found.softCurrency, state.softCurrency);
        ASSERT_EQ(found.hardCurrency, found.softCurrency + 18);
        ASSERT_EQ(found.fakeUsers, state.fakeUsers);
        state = found;
    }
}

TEST_F(SaveFile, OfTheDrivenTestsIsReadWhole) {
    std::string folder = Content::Folder() + "/../tests/whole/profiles/";
    ASSERT_FALSE(Files::ListFiles(folder).empty());
    for (const std::string& name : Files::ListFiles(folder)) {
        std::string text, problem;
        OfflineBackendState state;
        Files::ReadText(folder + name, text);
        EXPECT_EQ(OfflineStateFile::Read(text, state, problem), OfflineStateFile::Found::Whole) << name << problem;
    }
}

}  // namespace
