// Content packages from a server in the test.
#include <gtest/gtest.h>

#include <map>
#include <mutex>

#include "app/AssetBundleDownloadsManager.h"
#include "app/packages/AssetBundleDownloadSettings.h"
#include "app/packages/AssetBundleManager2.h"
#include "app/packages/AssetBundleManifest.h"
#include "app/packages/DynamicImageCacher.h"
#include "app/startup/UIPreloader.h"
#include "engine/base/Bytes.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/draw/Image.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/net/Http.h"
#include "engine/scene/Content.h"
#include "engine/storage/Files.h"
#include "engine/storage/TemporaryData.h"
#include "tests/support/Archive.h"

using namespace engine;
using AssetBundles2::AssetBundleManager2;
using PackState = AssetBundlePackState::State;

namespace {

class Packages : public testing::Test {
protected:
    void SetUp() override {
        Publish("cloth", {{"weave.txt", "plain"}});
        Publish("kit_7", {{"pictures/shirt.png", Image(8, 4, 0xFF0000FF).EncodePng()}}, {"cloth"});
        Http::SetTransport([this](const HttpRequest& request) -> HttpReply {
            const std::lock_guard lock(mutex);
            const std::string name = request.url.substr(request.url.rfind('/') + 1);
            ++requests[name];
            if (!files.contains(name)) return {.status = 403, .error = "HTTP status 403"};
            return {.status = 200, .body = files[name]};
        });
    }
    void TearDown() override {
        Workers::WaitForAll();
        Http::SetTransport(nullptr);
    }

    void Publish(const std::string& name, const std::map<std::string, std::string>& content, JsonList needs = {}) {
        files[name] = Archive(content);
        manifest[name] = JsonObject{{"hash", Md5Text(files[name])}, {"dependencies", needs}};
        files["Linux"] = Archive({{"AssetBundleManifest.json", Json(manifest).WriteCompact()}});
    }
    AssetBundleDownloadsManager& StartRun() {
        World::Clear();
        *AssetBundleDownloadSettings::SkipAllDownloads = false;
        AssetBundleManager2::SetSourceAssetBundleURL("https://packages.example/");
        AssetBundleDownloadsManager::ResumeAssetBundles();
        World::Create("Pictures")->AddComponent<DynamicImageCacher>();
        return *World::Create("Downloads")->AddComponent<AssetBundleDownloadsManager>();
    }
    void Run(double seconds) {
        for (int frame = 0; frame < seconds * 20; ++frame) {
            Workers::WaitForAll();
            world.Run(0.05, 0.05);
        }
    }

    TemporaryData data;
    TestWorld world;
    JsonObject manifest;
    std::map<std::string, std::string> files;
    std::map<std::string, int> requests;
    std::mutex mutex;
};

}  // namespace

TEST_F(Packages, AreIgnoredWhileDownloadsAreOff) {
    auto* downloads = World::Create("Downloads")->AddComponent<AssetBundleDownloadsManager>();
    AssetBundleDownloadsManager::ResumeAssetBundles();
    downloads->LoadRequest({"kit_7"});
    Run(1);
    EXPECT_TRUE(downloads->HasTimeouted() && !downloads->HasAssetBundles() && requests.empty());
}

TEST_F(Packages, ArriveOnceAndComeFromTheCacheNextTime) {
    for (int run = 1; run <= 2; ++run) {
        AssetBundleDownloadsManager& downloads = StartRun();
        downloads.LoadRequest({"kit_7", "cloth"});
        Run(2);
        EXPECT_EQ(downloads.GetState(), AssetBundleDownloadsManager::DownloadManagerState::Idle);
        ASSERT_TRUE(downloads.GetArePacksLoaded({"kit_7", "cloth"}));
        const PackageAsset& shirt = downloads.GetRequestLoadedAssets("kit_7")->at(0);
        EXPECT_EQ(shirt.name, "shirt");
        EXPECT_EQ(shirt.sprite->texture->Read().Pixels()[0], 0xFF0000FF);
        EXPECT_EQ(requests, (std::map<std::string, int>{{"Linux", run}, {"cloth", 1}, {"kit_7", 1}}));
    }
}

TEST_F(Packages, LeaveTheMemoryAfterAWhileAndComeBack) {
    AssetBundleDownloadsManager& downloads = StartRun();
    downloads.LoadRequest({"kit_7"});
    Run(6);
    downloads.SetRequestLoadInRam("kit_7", false);
    Run(1);
    EXPECT_EQ(downloads.GetRequestCurrentState("kit_7"), PackState::Unloading);
    Run(2);
    EXPECT_FALSE(downloads.GetIsPackLoaded("kit_7"));
    downloads.SetRequestLoadInRam("kit_7", true);
    Run(1);
    EXPECT_TRUE(downloads.GetRequestLoadedAssets("kit_7"));
    EXPECT_EQ(requests["kit_7"], 1);
}

TEST_F(Packages, ThoseThatAreWrongAreRefusedAndForbiddenOnesGivenUp) {
    Publish("climber", {{"../../../outside.txt", "x"}});
    Publish("secret", {{"a.txt", "x"}});
    files.erase("secret");
    files["kit_7"] = Archive({{"other.txt", "x"}});
    for (const std::string name : {"kit_7", "climber", "secret"}) {
        AssetBundleDownloadsManager& downloads = StartRun();
        downloads.LoadRequest({name});
        Run(15);
        EXPECT_FALSE(downloads.GetIsRequestInCache(name) || AssetBundleManager2::IsAssetBundleInCache("Linux", name));
    }
    EXPECT_EQ(requests["secret"], 10);
    EXPECT_GT(requests["kit_7"], 10);
    EXPECT_FALSE(AssetBundleManifest::Parse(Json(JsonObject{{"../up", manifest["cloth"]}}).WriteCompact()));
    EXPECT_FALSE(AssetBundleManifest::Parse(R"({"a": {"hash": "../../../../../../../../../../.."}})"));
    EXPECT_EQ(AssetBundleManager2::GetManifestLocalFileName("../up"), "");
}

TEST_F(Packages, AreWaitedForOnlySoLongWhereTheServerIsSilent) {
    std::unique_lock silence(mutex);
    AssetBundleDownloadsManager& downloads = StartRun();
    downloads.LoadRequest({"kit_7"});
    world.Run(26, 0.05);
    EXPECT_TRUE(downloads.HasTimeouted());
    silence.unlock();
    Run(2);
    EXPECT_TRUE(downloads.GetIsPackLoaded("kit_7"));
}

TEST_F(Packages, BringScenesAndVariantsAndAFailedSceneIsDropped) {
    Publish("stage", {{"scenes/FromAPackage.xml", R"(<scene><object name="Arrived"/></scene>)"}});
    Publish("grass.sd", {{"a.txt", "small"}});
    Publish("grass.hd", {{"a.txt", "large"}});
    StartRun();
    Run(1);
    *AssetBundleManager2::ActiveVariants = {"hd", "sd"};
    const auto asset = AssetBundleManager2::LoadAssetAsync("Linux", "grass", "a");
    const auto level = AssetBundleManager2::LoadLevelAsync("Linux", "stage", "FromAPackage", true);
    const auto unknown = AssetBundleManager2::LoadLevelAsync("Linux", "unknown", "Nowhere", true);
    Run(1);
    EXPECT_EQ(asset->GetAsset()->text, "large");
    EXPECT_TRUE(level->IsDone() && unknown->IsDone() && World::Find("Arrived"));
    EXPECT_EQ(AssetBundleManager2::GetInProgressOperationsCount(), 0);
    EXPECT_EQ(UIPreloader::AssetBundleManager2_overrideDownloadingURL("Linux_kits", "a"),
              "https://packages.example/Linux_kits/a");
}

TEST_F(Packages, AManifestsCopyServesWithoutTheServer) {
    std::vector<bool> changes;
    for (int run = 0; run < 2; ++run) {
        StartRun();
        AssetBundleManager2::SetCacheManifestsLocally(true);
        AssetBundleManager2::OnManifestChanged->Add([&](const std::string&, bool first) { changes.push_back(first); });
        Run(1);
    }
    EXPECT_EQ(changes, std::vector{true});
    StartRun().CanInitializeManager = false;
    AssetBundleManager2::SetCacheManifestsLocally(true);
    AssetBundleManager2::InitializeOffline("Linux");
    Run(1);
    EXPECT_TRUE(AssetBundleManager2::BundleBelongsToManifest("Linux", "kit_7"));
    EXPECT_EQ(requests["Linux"], 2);
}
