#pragma once
// The interface that a platform's binding of the social network implements. Callbacks come on the main thread.
#include "services/platform/FacebookManager.h"

class FacebookSdk {
public:
    using Text = const std::string&;

    struct AppRequest {
        enum class Action { Invite, Send, AskFor };

        Action action = Action::Invite;
        std::string title, text, objectId;
        FacebookManager::Ids recipients;  // none: the player chooses them in the network's own list
        bool excludesPlayers = false;     // that list leaves out friends who have the game
    };

    virtual ~FacebookSdk() = default;

    virtual void Initialize(std::function<void()> done) = 0;
    // A failure with an empty error: the player has cancelled.
    virtual void LogIn(const std::vector<std::string>& permissions, std::function<void(bool, Text error)> done) = 0;
    virtual void LogOut() = 0;
    virtual std::string Token() const = 0;  // empty: not logged in
    virtual bool HasGranted(Text permission) const = 0;
    virtual void RefreshPermissions() = 0;

    virtual void GetInvitableFriends(std::function<void(const std::vector<FacebookUser>&)> done) = 0;
    virtual void GetAppRequests(std::function<void(const FacebookAppRequestResponse&)> done) = 0;
    virtual void SendAppRequest(const AppRequest& request, FacebookManager::Sent done) = 0;
    virtual void Share(Text url, Text title, Text description, Text photoUrl, std::function<void(bool)> done) = 0;
    virtual void LogPurchase(double amount, Text currency) = 0;
};
