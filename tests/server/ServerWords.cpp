// The driver's words for the server; README.md lists them.
#include <filesystem>

#include "app/settings/GameFeatureFlags.h"
#include "engine/base/Text.h"
#include "engine/program/Driver.h"
#include "engine/storage/Files.h"
#include "services/platform/VazizoRewardedLinks.h"
#include "tests/server/Hosts.h"
#include "tests/server/SocialWords.h"

using namespace engine;

namespace {

std::string BesideScript(const Driver& driver, const std::string& name) {
    const std::filesystem::path path = std::filesystem::path(driver.CurrentStep().file).parent_path() / name;
    if (!std::filesystem::exists(path)) throw StepFailure("there is no " + path.string());
    return path;
}

std::string BytesOf(const Driver& driver, const std::string& name) {
    std::string bytes;
    Files::Read(BesideScript(driver, name), bytes);
    return bytes;
}

const DriverStep serverStep("server", [](Driver&, Words& words) {
    GameHost& game = Hosts::running->game;
    const std::string verb = words.Next();
    if (verb == "send") return game.Send(words.Next());
    if (verb == "session") return game.AddToSession(words.Next());
    if (verb == "off") return game.StopAnswering(words.Next());
    if (verb == "nonsense") return game.SendNonsense();
    if (verb == "drop") return game.Drop();
    if (verb == "cup") {
        const bool sends = words.Take("send");
        game.ChangeCup(words.AtEnd() ? "" : words.Next());
        if (sends) game.SendCup();
    } else if (verb == "friends") {
        const int count = words.Count();
        game.StopAnswering("get_friend_request");
        game.Answer("get_friend_request", FriendsReply(count, words.AtEnd() ? 0 : words.Count()));
    } else if (verb == "delay") {
        game.delay = words.Seconds();
    } else if (verb == "silent" || verb == "awake") {
        game.isSilent = verb == "silent";
    } else if (verb == "on" || verb == "echo") {
        const std::string kind = words.Next(), text = words.AtEnd() ? "" : words.Next();
        verb == "on" ? game.Answer(kind, text) : game.SendBack(kind, text);
    } else {
        throw StepFailure("the server can't " + verb);
    }
});

const DriverStep publishStep("publish", [](Driver& driver, Words& words) {
    WebHost& web = Hosts::running->web;
    if (words.Take("configuration")) {
        const int version = words.Count();
        Json changes;
        if (std::string error; !ParseJson(BytesOf(driver, words.Next()), changes, &error)) throw StepFailure(error);
        std::map<std::string, std::string> others;
        while (!words.AtEnd()) {
            const std::filesystem::path file = words.Next();
            others[file.filename()] = BytesOf(driver, file);
        }
        web.PutConfiguration(version, changes, others);
    } else if (words.Take("faces")) {
        web.PutFaces(BesideScript(driver, words.Next()));
    } else if (words.Take("package")) {
        const std::string folder = BesideScript(driver, words.Next());
        web.PutPackage(words.AtEnd() ? "" : words.Next(), std::filesystem::path(folder).filename(), folder);
    } else {
        const std::string path = words.Next();
        web.Put(path, BytesOf(driver, words.Next()));
    }
});

const DriverStep eventsStep("events", [](Driver&, Words& words) {
    GameFeatureFlags::Current().specialEventsDisabled = words.Next() != "on";
});

const DriverStep linkStep("link", [](Driver&, Words& words) {
    VazizoRewardedLinks& links = *VazizoRewardedLinks::Instance();
    links.ENDPOINT_URL_DEVELOPMENT = links.ENDPOINT_URL_PRODUCTION = Hosts::running->web.Address() + "/v1/grant-reward";
    links.UseRewardToken(words.Next());
});

const DriverCondition requestCondition("request", [](Driver&, Words& words) -> Driver::Test {
    const std::string kind = words.Next(), part = words.NextIsQuoted() ? words.Next() : "";
    return [=](std::string& found) {
        found = "the server has heard" + Hosts::running->game.Untaken(kind);
        return Hosts::running->game.Take(kind, part);
    };
});

const DriverCondition heardCondition("heard", [](Driver&, Words& words) -> Driver::Test {
    return [kind = words.Next()](std::string& found) {
        found = "the server has heard" + Hosts::running->game.Untaken(kind);
        return Hosts::running->game.HasHeard(kind);
    };
});

const DriverCondition fetchedCondition("fetched", [](Driver&, Words& words) -> Driver::Test {
    return [path = words.Next()](std::string& found) {
        const int times = Hosts::running->web.Fetched(path);
        found = Str(path, " was asked for ", times, " times");
        return times > 0;
    };
});

}  // namespace
