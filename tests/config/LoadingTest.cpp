// Loading the configuration, with a server on this machine.
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <zip.h>

#include <csignal>
#include <map>

#include "app/LocalizationManager.h"
#include "config/BuildConfigurationHandling.h"
#include "config/BuiltInFiles.h"
#include "config/CompressedFileDownloader.h"
#include "config/ConfigurationDownloader.h"
#include "config/ConfigurationManager.h"
#include "core/TaskExecutorScript.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/scene/Routine.h"
#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "net/ServerConnection.h"
#include "promotions/game/panels/WhatsNewData.h"
#include "tests/engine/LoopbackServer.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"

using namespace engine;

namespace {

// Parses only a name; "unusable" makes it fail.
class NamedConfiguration : public ConfigurationManager {
public:
    void ProcessConfigFile() override {
        ParseGeneralList();
        ++parses;
        name = GetString("name");
        if (name == "unusable") throw ConfigError("is unusable", "name");
    }
    std::string name;
    int parses = 0;
};
DESCRIBE(NamedConfiguration, ConfigurationManager) {}

using FilesByName = std::map<std::string, std::string>;

FilesByName ConfigurationNamed(const std::string& name) {
    return {{"ValueMap.json", R"({"valueMap": {"shared": ")" + name + "\"}}"},
            {"GameConfiguration.json", R"({"gameConfig": {"generalList": [{"name": {"_key": "shared"}}]}})"},
            {"TreatABTestConfiguration.xml", "<plist/>"},
            {"translations.xml", "<texts/>"}};
}

std::string Zipped(const FilesByName& files) {
    std::string path = Files::DataPath("made.zip"), bytes;
    zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, content] : files)
        zip_file_add(zip, name.c_str(), zip_source_buffer(zip, content.data(), content.size(), 0), 0);
    zip_close(zip);
    Files::Read(path, bytes);
    Files::Delete(path);
    return bytes;
}

std::string Answer(const std::string& body, size_t announced) {
    return Str("HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: ", announced, "\r\n\r\n") + body;
}
std::string Answer(const std::string& body) {
    return Answer(body, body.size());
}

class Loading : public ::testing::Test {
protected:
    Loading() {
        std::string builtIn = Files::DataPath("built-in");
        for (const auto& [name, content] : ConfigurationNamed("built-in")) Files::Write(builtIn + "/" + name, content);
        BuiltInFiles::SetFolder(builtIn);
        Files::Write(Files::DataPath("offline_backend_state.json"), "the player's");

        World::Create("Queue")->AddComponent<TaskExecutorScript>();
        connection = World::Create("Connection")->AddComponent<ServerConnection>();
        connection->currentServerData.category = ServerCategory::Live;
        *ServerConnection::UseOfflineBackend = false;
        (*BuildConfigurationHandling::ConfigurationData)->SetCustomData(Str("http://localhost:", server.Port()));
    }
    ~Loading() override { BuiltInFiles::SetFolder({}); }

    void Start() {
        configuration = World::Create("Configuration")->AddComponent<NamedConfiguration>();
        RunUntilReady();
    }
    void RunUntilReady() {
        for (int i = 0; i < 100; ++i) {
            Workers::WaitForAll();
            world.Run(0.02);
        }
        EXPECT_TRUE(configuration->dataReady);
        EXPECT_FALSE(*ConfigurationManager::IsUploadingConfig);
        std::string saved;
        Files::Read(Files::DataPath("offline_backend_state.json"), saved);
        EXPECT_EQ(saved, "the player's");
    }
    int Version() const { return ConfigurationManager::GetUsedConfigurationVersion(); }

    TemporaryData data;
    TestWorld world;
    std::map<std::string, std::string> pages;  // complete HTTP responses, by path
    std::map<std::string, int> asked;
    LoopbackServer server{[this](LoopbackServer& s) {
        std::string head = s.ReadUntil("\r\n\r\n"), path = head.substr(4, head.find_first_of(" ?", 4) - 4);
        ++asked[path];
        auto page = pages.find(path);
        s.Write(page == pages.end() ? "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n" : page->second);
    }};
    ServerConnection* connection;
    NamedConfiguration* configuration = nullptr;
};

}  // namespace

TEST_F(Loading, TheLocalBackendPlaysWithTheBuiltInConfiguration) {
    *ServerConnection::UseOfflineBackend = true;
    Start();
    EXPECT_EQ(configuration->name, "built-in");
    EXPECT_EQ(Version(), ConfigurationManager::DEFAULT_LATEST);
    EXPECT_FALSE(ConfigurationManager::LoadFile("GameConfiguration.json").empty());
    EXPECT_TRUE(asked.empty());

    configuration->CheckConfigurationFile();  // nothing is read again
    RunUntilReady();
    EXPECT_EQ(configuration->parses, 1);
}

TEST_F(Loading, ANewerPackageIsFoundAndUsed) {
    FilesByName package = ConfigurationNamed("newer");
    package["offline_backend_state.json"] = "cheated";
    package["settings.json"] = "{}";
    package["pictures/flag.txt"] = "flag";
    pages["/latest.txt"] = Answer("45\n");
    pages["/45/configuration.zip"] = Answer(Zipped(package));
    Files::Write(Files::DataPath("configuration_new/old.txt"), "left over");
    Start();
    EXPECT_EQ(configuration->name, "newer");
    EXPECT_EQ(Version(), 45);
    EXPECT_EQ((*WhatsNewData::configVersion)->newValue, 45);
    EXPECT_EQ(ConfigurationManager::LoadFile("pictures/flag.txt"), "flag");
    EXPECT_FALSE(Files::IsFile(Files::DataPath("old.txt")));
    EXPECT_FALSE(Files::IsFolder(Files::DataPath("configuration_new")));

    // The next start finds it up to date; without the network it is used all the same.
    for (const char* latest : {"45", "no number"}) {
        pages["/latest.txt"] = Answer(latest);
        configuration->Owner().DestroyNow();
        Start();
        EXPECT_EQ(configuration->name, "newer") << latest;
        EXPECT_EQ(Version(), 45) << latest;
    }
    EXPECT_EQ(asked["/45/configuration.zip"], 1);

    // A configuration that arrives during the game restarts it.
    auto* ui = World::Create("UI")->AddComponent<UIManager>();
    ui->AddPage(World::Create("MainPage")->AddComponent<UIPage>());
    pages["/latest.txt"] = Answer("46");
    pages["/46/configuration.zip"] = Answer(Zipped(ConfigurationNamed("newest")));
    configuration->CheckConfigurationFile();
    RunUntilReady();
    EXPECT_EQ(configuration->name, "newest");
    EXPECT_EQ(ui->ActivePageName(), "MainPage");
}

TEST_F(Loading, FilesThatTheBuiltInOnesReplaceAreNoLongerUsed) {
    pages["/latest.txt"] = Answer("45");
    pages["/45/configuration.zip"] = Answer(Zipped(ConfigurationNamed("newer")));
    Start();
    EXPECT_EQ(Version(), 45);
    *ServerConnection::UseOfflineBackend = true;
    configuration->CheckConfigurationFile();
    RunUntilReady();
    EXPECT_EQ(configuration->name, "built-in");
    EXPECT_EQ(Version(), ConfigurationManager::DEFAULT_LATEST);
}

TEST_F(Loading, WhateverFailsEndsInTheBuiltInConfiguration) {
    std::string good = Zipped(ConfigurationNamed("newer"));
    std::string bomb = good;  // claims to hold two gigabytes
    bomb.replace(bomb.find("PK\1\2") + 24, 4, "\xff\xff\xff\x7f");
    FilesByName climbing = ConfigurationNamed("newer"), incomplete = climbing;
    climbing["../offline_backend_state.json"] = "cheated";
    incomplete["GameConfiguration.json"] = R"({"other": {}})";
    const std::tuple<const char*, std::string, int> cases[] = {
        {"missing", "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n", 3},
        {"broken", Answer(good.substr(0, good.size() / 2)), 3},
        {"cut off", Answer(good.substr(0, good.size() / 2), good.size()), 3},
        {"climbing out", Answer(Zipped(climbing)), 3},
        {"a bomb", Answer(bomb), 3},
        {"incomplete", Answer(Zipped(incomplete)), 1},
        {"unusable", Answer(Zipped(ConfigurationNamed("unusable"))), 1},
    };
    pages["/latest.txt"] = Answer("45");
    for (const auto& [what, answer, attempts] : cases) {
        SCOPED_TRACE(what);
        LogCapture log;
        asked.clear();
        pages["/45/configuration.zip"] = answer;
        Start();
        EXPECT_EQ(configuration->name, "built-in");
        EXPECT_EQ(Version(), ConfigurationManager::DEFAULT_LATEST);
        EXPECT_EQ(asked["/45/configuration.zip"], attempts);
        EXPECT_FALSE(log.Lines(LogLevel::Warning).empty());
        configuration->Owner().DestroyNow();
    }
    LogCapture log;
    pages["/latest.txt"] = Answer("forty-five");
    Start();
    EXPECT_EQ(configuration->name, "built-in");
    EXPECT_EQ(asked["/45/configuration.zip"], 1);  // the request of the last case above; there is no new one
}

TEST_F(Loading, AFullDiskStopsNobody) {
    LogCapture log;
    FilesByName package = ConfigurationNamed("newer");
    package["large"] = std::string(100'000, 'x');
    pages["/latest.txt"] = Answer("45");
    pages["/45/configuration.zip"] = Answer(Zipped(package));
    Files::Write(Files::DataPath("GameConfiguration.json"), "an older version's");

    rlimit before, full;
    getrlimit(RLIMIT_FSIZE, &before);
    full = {20, before.rlim_max};
    auto handler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    Start();
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, handler);
    EXPECT_EQ(configuration->name, "built-in");
    EXPECT_FALSE(ConfigurationManager::CheckFileDownloaded("GameConfiguration.json"));
}

TEST_F(Loading, ABuiltInConfigurationThatCannotBeUsedIsTriedOnce) {
    LogCapture log;
    *ServerConnection::UseOfflineBackend = true;
    Files::Write(BuiltInFiles::Folder() + "/GameConfiguration.json", "{");
    configuration = World::Create("Configuration")->AddComponent<NamedConfiguration>();
    for (int i = 0; i < 20; ++i) Workers::WaitForAll(), world.Run(0.02);
    EXPECT_FALSE(configuration->dataReady);
    EXPECT_TRUE(log.Has("The built-in configuration can't be used", LogLevel::Error));
}

TEST_F(Loading, TheServerTellsThatItIsDown) {
    *ServerConnection::UseOfflineBackend = true;
    Start();
    *ServerConnection::UseOfflineBackend = false;  // else no server is asked
    auto notice = [&](const std::string& page) {
        pages["/ServerDownInfo.json"] = page;
        RoutineHandle fetching = configuration->StartRoutine(configuration->LoadServerDownInfoFile());
        while (fetching.IsRunning()) Workers::WaitForAll(), world.Run(0.02);
        return *configuration->serverDownInfo;
    };
    ServerDownInfo told = notice(Answer(R"({"title": {"en": "Down", "fa": "x"}, "settings": {"canRetry": false,
                                            "endTimestamp": 5000000000}})"));
    EXPECT_EQ(told.title, "Down");
    EXPECT_EQ(told.subtitle, "Please check your internet connection and try again.");
    EXPECT_FALSE(told.canRetry);
    EXPECT_TRUE(told.canContinue);
    EXPECT_EQ(told.endTimestamp, 5000000000);

    ServerDownInfo untold = notice(Answer(""));
    EXPECT_EQ(untold.title, "Can't connect");
    EXPECT_TRUE(untold.canRetry && untold.canContinue);
    EXPECT_EQ(untold.endTimestamp, -1);

    World::Create("Texts")->AddComponent<LocalizationManager>()->savedLangId = "system";
    told = notice(Answer(R"({"title": {"en": "Down", "fa": "as the game"}, "subtitle": {"en": ""}})"));
    EXPECT_EQ(told.title, "as the game");
}

TEST_F(Loading, DownloadsIntoOneFolderWaitForEachOther) {
    auto* downloader = World::Create("Downloader")->AddComponent<CompressedFileDownloader>();
    std::string folder = Files::DataPath("unpacked"), order;
    for (const char* name : {"a", "b"}) {
        pages[Str("/", name)] = Answer(Zipped({{name, "x"}}));
        downloader->DownloadZippedFiles(
            Str("http://localhost:", server.Port(), "/", name), folder,
            [&, name] { order += Str(name, asked["/b"], " "); }, [&](const std::string& message) { order += message; });
    }
    for (int i = 0; i < 20; ++i) Workers::WaitForAll(), world.Run(0.02);
    EXPECT_EQ(order, "a0 b1 ");  // b was asked for only then
    EXPECT_EQ(Files::ListFiles(folder), std::vector<std::string>{"b"});
}

TEST_F(Loading, PackagesMayBeKeptFromBringingFiles) {
    auto* downloader = World::Create("Downloader")->AddComponent<ConfigurationDownloader>();
    EXPECT_TRUE(downloader->PassesBlacklistControl("notes.bak"));
    downloader->blackListRules = {"REGEX \\.bak$", "CNT debug", "Readme.txt"};
    for (const char* name : {"notes.bak", "my_debug.json", "Readme.txt", "offline_backend_state.json.tmp",
                             "settings.json", "credentials.json", ""})
        EXPECT_FALSE(downloader->PassesBlacklistControl(name)) << name;
    for (const char* name : {"readme.txt", "notes.bak.json"})
        EXPECT_TRUE(downloader->PassesBlacklistControl(name)) << name;
}
