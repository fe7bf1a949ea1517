// `fuzz KIND 5000`: passes 5000 damaged inputs to one of the functions that read external data. They may refuse an
// input and log that; they must not crash or hang.
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "app/packages/AssetBundleManifest.h"
#include "app/packages/ContentPackage.h"
#include "app/packages/PackageCache.h"
#include "engine/base/Random.h"
#include "engine/draw/Image.h"
#include "engine/program/Driver.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/achievements/ComputationDefinition.h"
#include "promotions/engine/config/PropertyList.h"
#include "promotions/game/delegates/PList.h"
#include "tests/support/Archive.h"
#include "tests/support/Damage.h"

namespace {

using engine::Random;

// Damage to the archive itself, or to one of its files or their names.
void FuzzPackage(Random& random) {
    static const std::map<std::string, std::string> sound{
        {"pictures/shirt.png", engine::Image(8, 4, 0xFF0000FF).EncodePng()},
        {"AssetBundleManifest.json",
         R"({"kit_7": {"hash": "0a1b", "dependencies": ["cloth"]}, "cloth.hd": {"hash": "2c"}})"}};
    const int target = random.Range(0, 3);
    std::map<std::string, std::string> files;
    for (const auto& [name, bytes] : sound)
        files[target == 0 ? Damaged(name, random, {"../", "/", "."}) : name] =
            target == 1 ? Damaged(bytes, random) : bytes;
    const std::string archive = target == 2 ? Damaged(Archive(files), random) : Archive(files);

    const std::string url = "https://packages.example/kit", hash = engine::ToText(random.Next());
    if (!PackageCache::Store(url, hash, archive)) return;
    for (const PackageAsset& asset : ContentPackage("kit", PackageCache::FolderOf(url, hash)).LoadAllAssets())
        AssetBundleManifest::Parse(asset.text);
}

void FuzzScript(Random& random) {
    static const std::vector<std::string> words{"CHECK(", "UPDATE(", "SET(",  "lVAR(",      "VALUE()",
                                                "sPREF(", "gPREF(",  ")",     "/0",         "%0",
                                                "1e99",   "'",       " and ", "-2147483648"};
    const engine::JsonObject event{{"win", 0}, {"score", 7}, {"iScore", 3}, {"bWon", true}, {"kind", "lVAR(kind)"}};
    AchievementsManager& manager = *AchievementsManager::Instance();
    const auto goals = manager.GetAchievementsListCopy(true);
    Achievement& goal = *goals[static_cast<size_t>(random.Range(0, static_cast<int>(goals.size())))];
    const std::string sound = std::exchange(goal.ActionData, Damaged(goal.ActionData, random, words));
    manager.AchievementEvent(goal.ActionType, event);
    goal.ActionData = sound;

    ComputationDefinition definition;
    definition.Configure(Damaged("[iScore >= 3 && (bWon || fTime < 2.5)] iScore", random, {"(", ")", "&&", "[", "]"}));
    definition.Compute(event);
}

void FuzzPropertyList(Random& random) {
    static const std::vector<std::string> words{"<array>", "</dict>", "<key/>",    "<date>0000-99",
                                                "&#x0;",   "-",       "9999999999"};
    const std::string text = Damaged(
        "<plist><dict><key>offers</key><array><dict><key>end</key><date>2030-01-31T23:59:59Z</date><key>count</key>"
        "<integer>3</integer></dict><real>2.5</real><true/><string>a &amp; b</string></array></dict></plist>",
        random, words);
    Data::PList(text).Find("offers");
    try {
        tessaron::promotionsystem::PropertyList::Read(text);
    } catch (const std::exception&) {  // that is how it refuses
    }
}

const engine::DriverStep fuzzStep("fuzz", [](engine::Driver& driver, engine::Words& words) {
    static const std::map<std::string, std::function<void(Random&)>> readers{
        {"packages", &FuzzPackage}, {"lists", &FuzzPropertyList}, {"scripts", &FuzzScript}};
    const auto reader = readers.find(words.Next());
    if (reader == readers.end()) throw engine::StepFailure("there is no such reader");
    Random random(Random::Shared().Next());
    for (int left = words.Count(); left > 0; --left) {
        reader->second(random);
        if (left % 100 == 0) driver.Frame();
    }
});

}  // namespace
