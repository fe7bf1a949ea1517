#pragma once
// The social network. With nobody logged in every callback runs at once, with a failure or with nothing.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"

namespace engine {
class Sprite;
}

struct FacebookUser {
    std::string id, name, pictureUrl;
    std::shared_ptr<const engine::Sprite> sprite;
};

// A gift, a request for one or an invitation that waits on the network.
struct FacebookGiftObject {
    std::string FromUserId, FromUserName;
};

struct FacebookAppRequestResponse {
    std::vector<FacebookGiftObject> invites, gifts, giftRequests;
};

struct FacebookUtil {
    static std::string GetGraphApiPictureUrl(const std::string& facebookId, int pictureResolution);
};

class FacebookManager : public engine::Component {
public:
    using Text = const std::string&;
    using Ids = std::vector<std::string>;
    using Sent = std::function<void(bool success, Text requestId, const Ids& recipients)>;

    // What a login leaves unasked.
    struct LoginOptions {
        bool skipUserData = false, skipUserPicture = false, skipFriends = false;
        bool skipInvitableFriends = false, skipInvitableFriendsPictures = false, skipBusinessToken = false;
    };

    engine::OrderedMap<std::string, FacebookUser> InvitableFriendsById;

    void SetLoginOptions(LoginOptions options);
    void SetFeedOptions(Text url, Text title, Text photoUrl);
    void InitFacebook(int friendsPictures, int invitablePictures, int otherPictures);  // so many are kept
    bool IsInitialized() const;

    void LogIn(Text permission = {});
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

protected:
    virtual void Game_OnInitializationWithSuccessfulLoginCompleted() {}
    virtual void Game_OnInitalizationWithoutLoginCompleted() {}
    virtual void Game_OnLogInSuccess() {}
    virtual void Game_OnLogInFail(Text /*error*/) {}
    virtual void Game_OnInvitableFriendsParsingFinished() {}
};
