#include "tests/server/ScriptedNetwork.h"

#include <utility>

#include "engine/base/Text.h"

void ScriptedNetwork::Serve() {
    if (mood == Mood::Silent) return;
    for (const auto& answer : std::exchange(answers_, {})) answer();
}

void ScriptedNetwork::Note(std::string verb, const std::vector<std::string>& words) {
    for (const std::string& word : words) verb += " " + word;
    posted.push_back(std::move(verb));
}

void ScriptedNetwork::LogIn(const std::vector<std::string>& permissions, std::function<void(bool, Text)> done) {
    Note("login", permissions);
    answers_.push_back([=, this] {
        if (mood == Mood::Refusing) return done(false, "");
        isLoggedIn = true;
        grantsFriends |= permissions == std::vector<std::string>{"user_friends"};
        done(true, "");
    });
}

void ScriptedNetwork::GetInvitableFriends(std::function<void(const std::vector<FacebookUser>&)> done) {
    answers_.push_back([=, this] { done(invitable); });
}

void ScriptedNetwork::GetAppRequests(std::function<void(const FacebookAppRequestResponse&)> done) {
    answers_.push_back([=, this] { done(std::exchange(pending, {})); });
}

void ScriptedNetwork::SendAppRequest(const AppRequest& request, FacebookManager::Sent done) {
    constexpr const char* kVerbs[] = {"invite", "gift", "askfor"};
    const FacebookManager::Ids to = request.recipients.empty() ? FacebookManager::Ids{"anybody"} : request.recipients;
    Note(kVerbs[static_cast<int>(request.action)], to);
    answers_.push_back([=, this] { mood == Mood::Refusing ? done(false, "", {}) : done(true, "request", to); });
}

void ScriptedNetwork::Share(Text, Text, Text description, Text, std::function<void(bool)> done) {
    Note("feed", {description});
    answers_.push_back([=, this] { done(mood != Mood::Refusing); });
}

void ScriptedNetwork::LogPurchase(double amount, Text currency) {
    Note("purchase", {engine::ToText(amount), currency});
}
