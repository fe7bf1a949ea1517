#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>
#include <zip.h>

#include <chrono>
#include <cmath>
#include <csignal>
#include <future>
#include <limits>

#include "engine/base/Log.h"
#include "engine/base/LogListener.h"
#include "engine/base/Workers.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "engine/storage/Zip.h"

namespace engine {

static std::string Content(const std::string& path) {
    std::string bytes, error;
    EXPECT_TRUE(Files::Read(path, bytes, &error)) << error;
    return bytes;
}

TEST(Files, AnInterruptedWriteLeavesTheOldFileOrTheNewOne) {
    TemporaryData data;
    std::string path = Files::DataPath("save");
    std::string contents[] = {std::string(300000, 'a'), std::string(200000, 'b')};
    int progress[2];
    ASSERT_EQ(pipe(progress), 0);
    for (int round = 0; round < 40; ++round) {
        pid_t child = fork();
        for (int i = 0; child == 0; ++i) {
            Files::Write(path, contents[i % 2], nullptr, path + ".bak");
            if (write(progress[1], "", 1) != 1) _exit(1);
        }
        char written;
        ASSERT_EQ(read(progress[0], &written, 1), 1);
        usleep(round * 97 % 1500);  // somewhere in the next writes
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        for (const std::string& file : {path, path + ".bak"}) {
            std::string found = round == 0 && !Files::IsFile(file) ? contents[0] : Content(file);
            ASSERT_TRUE(found == contents[0] || found == contents[1]) << file << ": " << found.size() << " bytes";
        }
    }
    close(progress[0]);
    close(progress[1]);
}

TEST(Files, AFailedWriteTellsWhyAndKeepsTheOldFile) {
    TemporaryData data;
    std::string path = Files::DataPath("new/folder/save"), error;
    ASSERT_TRUE(Files::Write(path, "first"));
    ASSERT_TRUE(Files::Write(path, "old", nullptr, path + ".bak"));

    rlimit before, small;
    getrlimit(RLIMIT_FSIZE, &before);
    small = {1000, before.rlim_max};
    signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);
    bool written = Files::Write(path, std::string(5000, 'x'), &error, path + ".bak");
    setrlimit(RLIMIT_FSIZE, &before);

    EXPECT_FALSE(written);
    EXPECT_EQ(error, "can't write " + path + ": File too large");
    EXPECT_EQ(Content(path), "old");
    EXPECT_EQ(Content(path + ".bak"), "first");
    EXPECT_EQ(Files::ListFiles(Files::DataPath("new/folder")), (std::vector<std::string>{"save", "save.bak"}));
    struct stat mode;
    stat(path.c_str(), &mode);
    EXPECT_EQ(mode.st_mode & 0777, 0600u);
}

TEST(Files, DeletingATreeSparesWhatItLinksTo) {
    TemporaryData data;
    Files::Write(Files::DataPath("outside/kept"), "");
    Files::Write(Files::DataPath("tree/deep/down/file"), "");
    ASSERT_EQ(symlink(Files::DataPath("outside").c_str(), Files::DataPath("tree/link").c_str()), 0);
    Files::DeleteTree(Files::DataPath("tree"));
    EXPECT_EQ(Files::ListFolders(data.Folder()), std::vector<std::string>{"outside"});
    EXPECT_TRUE(Files::IsFile(Files::DataPath("outside/kept")));
}

TEST(Settings, ValuesKeepTheirKindThroughARestart) {
    TemporaryData data;
    float floats[] = {0.1f, 2.0f, -0.0f, std::numeric_limits<float>::max(), std::numeric_limits<float>::denorm_min()};
    for (float value : floats) Settings::Shared().SetFloat("float" + std::to_string(value), value);
    Settings::Shared().SetInt("whole", -7);
    Settings::Shared().SetText("text", "سلام \"you\"\n");
    Settings::Shared().SetText("empty", "");
    Settings::Shared().SetInt("gone", 1);
    Settings::Shared().Delete("gone");
    Settings::FlushShared();
    Workers::WaitForAll();
    EXPECT_FALSE(Files::IsFile(Files::DataPath("settings.json")));  // no save was requested yet
    Settings::FlushShared(true);
    Settings::RestartShared();

    const Settings& read = Settings::Shared();
    for (float value : floats) {
        float found = read.GetFloat("float" + std::to_string(value), 5);
        EXPECT_EQ(found, value);
        EXPECT_EQ(std::signbit(found), std::signbit(value));
    }
    EXPECT_EQ(read.GetInt("whole"), -7);
    EXPECT_EQ(read.GetText("text"), "سلام \"you\"\n");
    EXPECT_EQ(read.FindText("empty"), "");
    EXPECT_EQ(read.FindText("gone"), std::nullopt);
    EXPECT_EQ(read.GetInt("gone", 40), 40);
    EXPECT_EQ(read.GetFloat("whole", 3), 3);
    EXPECT_EQ(read.GetText("whole", "other"), "other");
}

TEST(Settings, WhatFramesSaveIsWrittenBesideThemAndNothingGetsLost) {
    TemporaryData data;
    const std::string path = Files::DataPath("settings.json");
    auto save = [](int coins) {
        Settings::Shared().SetInt("coins", coins);
        Settings::Shared().Save();
        Settings::FlushShared();
    };
    for (int coins = 1; coins <= 50; ++coins) save(coins);
    Workers::WaitForAll();
    Settings::FlushShared();  // as in the next frame, if the last write was still running
    Workers::WaitForAll();
    EXPECT_EQ(Content(path), "{\n  \"coins\": 50\n}\n");

    Files::MakeFolder(path + ".tmp");  // now nothing can be written
    LogCapture log;
    std::promise<void> frame;
    const std::future<void> end = frame.get_future();
    const LogListener failure([&](LogLevel, std::string_view, bool) {
        EXPECT_EQ(end.wait_for(std::chrono::seconds(5)), std::future_status::ready) << "the frame waits for the disk";
    });
    save(51);
    save(52);  // while the other is still being written
    frame.set_value();
    Workers::WaitForAll();
    EXPECT_TRUE(log.Has("not saved", LogLevel::Error));
    Files::DeleteTree(path + ".tmp");
    Settings::FlushShared(true);
    EXPECT_EQ(Content(path), "{\n  \"coins\": 52\n}\n");
}

TEST(Settings, DamagedFilesAreReportedAndKept) {
    TemporaryData data;
    std::string path = Files::DataPath("settings.json");
    for (const char* damaged : {"{\"coins\": 5", "[]"}) {
        Files::Write(path, damaged);
        LogCapture log;
        Settings settings(path);
        EXPECT_EQ(settings.GetInt("coins"), 0);
        EXPECT_TRUE(log.Has("damaged", LogLevel::Error));
        settings.SetInt("coins", 1);
        settings.Save();
    }
    EXPECT_EQ(Content(path + ".damaged"), "{\"coins\": 5");
    EXPECT_EQ(Content(path + ".damaged2"), "[]");
    EXPECT_EQ(Content(path), "{\n  \"coins\": 1\n}\n");
}

TEST(Settings, FilesThatCannotBeReadEndTheProgram) {
    TemporaryData data;
    std::string path = Files::DataPath("settings.json");
    Files::MakeFolder(path);  // which nobody can read as a file, not even root
    EXPECT_EXIT({ Settings settings(path); }, testing::ExitedWithCode(1), "can't read " + path + ": Is a directory");
    EXPECT_EQ(Files::ListFolders(data.Folder()), std::vector<std::string>{"settings.json"});
}

// An archive with one file of that name.
static std::string Archive(const char* name, std::string_view content) {
    std::string path = Files::DataPath("made.zip");
    zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    zip_file_add(zip, name, zip_source_buffer(zip, content.data(), content.size(), 0), 0);
    zip_close(zip);
    return Content(path);
}

TEST(Zip, UnpacksOnlyIntoItsFolder) {
    TemporaryData data;
    std::string folder = Files::DataPath("unpacked"), error;
    std::string good = Archive("sub/file.txt", "hello hello hello hello");
    EXPECT_TRUE(Unzip(good, folder, &error)) << error;
    EXPECT_EQ(Content(folder + "/sub/file.txt"), "hello hello hello hello");

    EXPECT_FALSE(Unzip(Archive("sub/../../escaped", "x"), folder, &error));
    EXPECT_FALSE(Files::IsFile(Files::DataPath("escaped")));
    EXPECT_FALSE(Unzip(good.substr(0, good.size() / 2), folder, &error));
    good[45] ^= 1;  // within the packed data
    EXPECT_FALSE(Unzip(good, folder, &error));
    EXPECT_EQ(error, "can't unpack sub/file.txt");
}

}  // namespace engine
