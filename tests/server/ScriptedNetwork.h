#pragma once
// A social network that does what a script says. It answers at the end of the frame.
#include <deque>

#include "services/platform/FacebookSdk.h"

class ScriptedNetwork : public FacebookSdk {
public:
    enum class Mood { Awake, Refusing, Silent };

    Mood mood = Mood::Awake;
    bool isLoggedIn = false, grantsFriends = true;
    std::vector<FacebookUser> invitable;
    FacebookAppRequestResponse pending;
    std::vector<std::string> posted;  // requests that it has received

    void Serve();  // once a frame

    void Initialize(std::function<void()> done) override { answers_.push_back(std::move(done)); }
    void LogIn(const std::vector<std::string>& permissions, std::function<void(bool, Text)> done) override;
    void LogOut() override { isLoggedIn = false; }
    std::string Token() const override { return isLoggedIn ? "scripted" : ""; }
    bool HasGranted(Text permission) const override { return grantsFriends || permission != "user_friends"; }
    void RefreshPermissions() override {}

    void GetInvitableFriends(std::function<void(const std::vector<FacebookUser>&)> done) override;
    void GetAppRequests(std::function<void(const FacebookAppRequestResponse&)> done) override;
    void SendAppRequest(const AppRequest& request, FacebookManager::Sent done) override;
    void Share(Text url, Text title, Text description, Text photoUrl, std::function<void(bool)> done) override;
    void LogPurchase(double amount, Text currency) override;

private:
    void Note(std::string verb, const std::vector<std::string>& words);

    std::deque<std::function<void()>> answers_;
};
