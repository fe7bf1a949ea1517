#pragma once
// The social network. While nobody is logged in, every callback is called at once, with a failure or an empty result.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"

class FacebookSdk;
namespace engine {
class Sprite;
}

struct FacebookUser {
    std::string id, name, pictureUrl;
    std::shared_ptr<const engine::Sprite> sprite;
};

// A gift, or a request for a gift, that waits on the network.
struct FacebookGiftObject {
    std::string FromUserId, FromUserName;
};

struct FacebookAppRequestResponse {
    std::vector<std::string> invites;  // the ids of the requests
    std::vector<FacebookGiftObject> gifts, giftRequests;
};

struct FacebookUtil {
    static std::string GetGraphApiPictureUrl(const std::string& facebookId, int pictureResolution);
};

class FacebookManager : public engine::Component {
public:
    using Text = const std::string&;
    using Ids = std::vector<std::string>;
    using Sent = std::function<void(bool success, Text requestId, const Ids& recipients)>;

    // Data that is not requested after a login.
    struct LoginOptions {
        bool skipUserData = false, skipUserPicture = false, skipFriends = false;
        bool skipInvitableFriends = false, skipInvitableFriendsPictures = false, skipBusinessToken = false;
    };

    // Installed before the game starts. Without one nobody can log in.
    static inline engine::PerRun<std::shared_ptr<FacebookSdk>> sdk;

    // Set by the scene
    std::vector<std::string> permissions;  // requested by a login
    std::string pictureHost;

    engine::OrderedMap<std::string, FacebookUser> InvitableFriendsById;

    static FacebookManager* Instance();

    void SetLoginOptions(LoginOptions options);
    void SetFeedOptions(Text url, Text title, Text photoUrl);
    void InitFacebook(int friendsPictures, int invitablePictures, int otherPictures);  // picture counts; not used
    bool IsInitialized() const;

    void LogIn(Text permission = {});  // answers in a later frame: callers show the waiting panel after this call
    void LogOut();
    bool IsLoggedIn() const;
    std::string Token() const;  // a secret
    bool CheckPermission(Text permission) const;
    void RefreshPermissionsDeclined();

    void Feed(Text description, std::function<void(bool)> callback);
    void InviteFriends(Text title, Text text, const Ids& ids, Sent callback);
    void InviteFriendsByNativeSelector(Text title, Text text, bool excludeFriends, Sent callback);
    void SendGiftFriends(Text title, Text text, Text objectId, const Ids& ids, Sent callback);
    void SendRequestGiftFriends(Text title, Text text, Text objectId, const Ids& ids, Sent callback);
    void AskForPendingApprequests(std::function<void(const FacebookAppRequestResponse&)> callback);
    void LogPurchase(double amount, Text currency);

    void OnCreate() override;

protected:
    virtual void Game_OnInitializationWithSuccessfulLoginCompleted() {}
    virtual void Game_OnInitalizationWithoutLoginCompleted() {}
    virtual void Game_OnLogInSuccess() {}
    virtual void Game_OnLogInFail() {}  // the player has cancelled
    virtual void Game_OnLogInFail(Text /*error*/) {}
    virtual void Game_OnInvitableFriendsParsingFinished() {}

private:
    engine::Routine LogInWith(std::vector<std::string> asked);
    void OnInitialized();
    void RequestInvitableFriends();

    LoginOptions loginOptions_;
    std::string feedUrl_, feedTitle_, feedPhotoUrl_;
    bool isStarted_ = false, isInitialized_ = false;
    int logins_ = 0;  // starts and ends of logins so far; shows whether an answer comes too late
};
