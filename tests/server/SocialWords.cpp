// The driver's words for the social network; README.md lists them.
#include "tests/server/SocialWords.h"

#include <algorithm>

#include "app/settings/GameFeatureFlags.h"
#include "engine/base/Text.h"
#include "engine/program/Driver.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"
#include "social/friends/FriendsRemoteNotifications.h"
#include "tests/server/Hosts.h"
#include "tests/server/ScriptedNetwork.h"

using namespace engine;

namespace {

std::string NameOfPerson(int index) {
    constexpr const char* kFirst[] = {"Sara", "Ben",  "نیلوفر", "Amara", "آرش",   "Jonas",
                                      "Mei",  "کیان", "Lucía",  "Omar",  "شیرین", "Tom"};
    constexpr const char* kLast[] = {"Ahmadi", "Baker", "Costa", "Diallo", "Eriksen", "Farahani", "Gupta"};
    return Str(kFirst[index % std::size(kFirst)], " ", kLast[index % std::size(kLast)]);
}

ScriptedNetwork* Installed() {
    return static_cast<ScriptedNetwork*>(FacebookManager::sdk->get());
}

ScriptedNetwork& Network() {
    if (!Installed()) throw StepFailure("there is no network before `network on`");
    return *Installed();
}

void Install() {
    *FacebookManager::sdk = std::make_shared<ScriptedNetwork>();
    GameFeatureFlagsSO& flags = GameFeatureFlags::Current();
    flags.friendsNavButtonDisabled = flags.mainMenuGiftButtonDisabled = flags.facebookInviteLoginPanelDisabled = false;
    flags.settingsAccountSectionDisabled = flags.settingsFacebookOptionsDisabled = false;
    flags.settingsFriendOptionsDisabled = false;
}

void OfferInvitables(int count) {
    for (int i = 1; i <= count; ++i)
        Network().invitable.push_back(
            {Str("guest", i), NameOfPerson(i + 2), Str(Hosts::running->web.Address(), "/faces/guest", i), {}});
}

void AddPending(Words& words) {
    const std::string kind = words.Next(), id = words.Next();
    FacebookAppRequestResponse& pending = Network().pending;
    if (kind == "invite") return pending.invites.push_back(id);
    (kind == "gift" ? pending.gifts : pending.giftRequests).push_back({id, words.Next()});
}

// Simulates a push message that has opened the game.
void ReceivePush(Words& words) {
    using Push = FriendsRemoteNotifications;
    *Push::DidReceiveNotification = true;
    *Push::ReceivedType = words.Next() == "challenge" ? Push::Type::Challenge : Push::Type::FriendOnline;
    *Push::SenderUserId = words.Next();
    if (*Push::ReceivedType != Push::Type::Challenge) return;
    *Push::SenderDisplayName = words.Next();
    *Push::ReceivedTierId = words.Count();
}

// The game's own logins don't ask for friends who could be invited. If a story has some, they do.
const AtPhase serveNetwork(Phase::End, 0, [] {
    if (!Installed()) return;
    if (FacebookManager* manager = Installed()->invitable.empty() ? nullptr : FacebookManager::Instance())
        manager->SetLoginOptions({});
    Installed()->Serve();
});

const DriverStep networkStep("network", [](Driver&, Words& words) {
    using Mood = ScriptedNetwork::Mood;
    const std::string verb = words.Next();
    if (verb == "on") return Install();
    if (verb == "invitable") return OfferInvitables(words.Count());
    if (verb == "pushes") return ReceivePush(words);
    if (verb == "pending") return AddPending(words);
    if (verb == "remembers") {
        Install();
        Network().isLoggedIn = true;
        Settings::Shared().SetText(ServerConnection::realmID, "facebook");
    } else if (verb == "withholds") {
        Network().grantsFriends = false;
    } else if (verb == "awake" || verb == "refuses" || verb == "silent") {
        Network().mood = verb == "awake" ? Mood::Awake : verb == "refuses" ? Mood::Refusing : Mood::Silent;
    } else {
        throw StepFailure("the network can't " + verb);
    }
});

const DriverCondition postedCondition("posted", [](Driver&, Words& words) -> Driver::Test {
    return [wanted = words.Next()](std::string& found) {
        std::vector<std::string>& posted = Network().posted;
        found = "the network has heard";
        for (const std::string& post : posted) found += " [" + post + "]";
        const auto post = std::ranges::find(posted, wanted);
        if (post == posted.end()) return false;
        posted.erase(post);
        return true;
    };
});

}  // namespace

std::string FriendsReply(int count, int online) {
    constexpr const char* kCountries[] = {"IR", "GB", "IR", "NG", "IR", "DE", "JP", "IR", "ES", "EG", "IR", "US"};
    std::string reply = "type: get_friend_response";
    for (int i = 1; i <= count; ++i)
        reply += Str(" get_friend_response_data { user_id: 'f", i, "' facebook_id: 'fb", i, "' display_name: '",
                     NameOfPerson(i - 1), "' level: ", 3 + i * 7 % 40, " total_winnings: ", 1'260'000 / i,
                     " challengeable: ", i % 7 != 0, " is_online: ", i > count - online, " country_code: '",
                     kCountries[(i - 1) % std::size(kCountries)], "' }");
    return reply;
}
