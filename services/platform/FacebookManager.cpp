#include "services/platform/FacebookManager.h"

#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "services/platform/FacebookSdk.h"

DESCRIBE(FacebookManager) {
    FIELDS(permissions, pictureHost);
    METHODS(IsLoggedIn);
}

std::string FacebookUtil::GetGraphApiPictureUrl(const std::string& facebookId, int pictureResolution) {
    const FacebookManager* network = FacebookManager::Instance();
    return engine::Str(network ? network->pictureHost : "", "/", facebookId, "/picture?width=", pictureResolution,
                       "&height=", pictureResolution);
}

FacebookManager* FacebookManager::Instance() {
    return *engine::instanceOf<FacebookManager>;
}

void FacebookManager::OnCreate() {
    *engine::instanceOf<FacebookManager> = this;
    engine::World::Keep(Owner());
}

void FacebookManager::SetLoginOptions(LoginOptions options) {
    loginOptions_ = options;
}

void FacebookManager::SetFeedOptions(Text url, Text title, Text photoUrl) {
    feedUrl_ = url;
    feedTitle_ = title;
    feedPhotoUrl_ = photoUrl;
}

// The game has a picture cache of its own, so the numbers aren't needed.
void FacebookManager::InitFacebook(int /*friendsPictures*/, int /*invitablePictures*/, int /*otherPictures*/) {
    if (!*sdk || std::exchange(isStarted_, true)) return;
    (*sdk)->Initialize([self = engine::Ref<FacebookManager>(this)] {
        if (self) self->OnInitialized();
    });
}

void FacebookManager::OnInitialized() {
    isInitialized_ = true;
    if (!IsLoggedIn()) return Game_OnInitalizationWithoutLoginCompleted();
    RequestInvitableFriends();
    Game_OnInitializationWithSuccessfulLoginCompleted();
}

bool FacebookManager::IsInitialized() const {
    return isInitialized_;
}

// --- The login

void FacebookManager::LogIn(Text permission) {
    StartRoutine(LogInWith(permission.empty() ? permissions : std::vector{permission}));
}

engine::Routine FacebookManager::LogInWith(std::vector<std::string> asked) {
    co_await engine::NextFrame();
    if (!isInitialized_) co_return Game_OnLogInFail("!implementation.IsInitialized");
    const int login = ++logins_;
    (*sdk)->LogIn(asked, [self = engine::Ref<FacebookManager>(this), login](bool success, Text error) {
        if (!self || self->logins_ != login) return;
        ++self->logins_;
        if (!success) return error.empty() ? self->Game_OnLogInFail() : self->Game_OnLogInFail(error);
        self->RequestInvitableFriends();
        self->Game_OnLogInSuccess();
    });
    constexpr float kPatienceSeconds = 60;  // game time: it stops while the network's own screens are open
    co_await engine::Seconds(kPatienceSeconds);
    if (logins_ != login) co_return;
    ++logins_;
    Game_OnLogInFail("no answer");
}

void FacebookManager::RequestInvitableFriends() {
    if (loginOptions_.skipInvitableFriends) return;
    (*sdk)->GetInvitableFriends([self = engine::Ref<FacebookManager>(this)](const std::vector<FacebookUser>& users) {
        if (!self) return;
        self->InvitableFriendsById.clear();
        for (const FacebookUser& user : users) self->InvitableFriendsById.Set(user.id, user);
        self->Game_OnInvitableFriendsParsingFinished();
    });
}

void FacebookManager::LogOut() {
    InvitableFriendsById.clear();
    if (IsLoggedIn()) (*sdk)->LogOut();
}

bool FacebookManager::IsLoggedIn() const {
    return !Token().empty();
}

std::string FacebookManager::Token() const {
    return isInitialized_ ? (*sdk)->Token() : "";
}

bool FacebookManager::CheckPermission(Text permission) const {
    return IsLoggedIn() && (*sdk)->HasGranted(permission);
}

void FacebookManager::RefreshPermissionsDeclined() {
    if (IsLoggedIn()) (*sdk)->RefreshPermissions();
}

// --- Posts and requests

void FacebookManager::Feed(Text description, std::function<void(bool)> callback) {
    if (!IsLoggedIn() || feedUrl_.empty() || feedTitle_.empty() || feedPhotoUrl_.empty()) return callback(false);
    (*sdk)->Share(feedUrl_, feedTitle_, description, feedPhotoUrl_, std::move(callback));
}

using RequestAction = FacebookSdk::AppRequest::Action;

static void SendAppRequest(const FacebookManager& network, const FacebookSdk::AppRequest& request,
                           FacebookManager::Sent callback) {
    if (!callback) callback = [](auto...) {};
    if (!network.IsLoggedIn()) return callback(false, "", {});
    (*FacebookManager::sdk)->SendAppRequest(request, std::move(callback));
}

void FacebookManager::InviteFriends(Text title, Text text, const Ids& ids, Sent callback) {
    SendAppRequest(*this, {RequestAction::Invite, title, text, "", ids}, std::move(callback));
}

void FacebookManager::InviteFriendsByNativeSelector(Text title, Text text, bool excludeFriends, Sent callback) {
    SendAppRequest(*this, {RequestAction::Invite, title, text, "", {}, excludeFriends}, std::move(callback));
}

void FacebookManager::SendGiftFriends(Text title, Text text, Text objectId, const Ids& ids, Sent callback) {
    SendAppRequest(*this, {RequestAction::Send, title, text, objectId, ids}, std::move(callback));
}

void FacebookManager::SendRequestGiftFriends(Text title, Text text, Text objectId, const Ids& ids, Sent callback) {
    SendAppRequest(*this, {RequestAction::AskFor, title, text, objectId, ids}, std::move(callback));
}

void FacebookManager::AskForPendingApprequests(std::function<void(const FacebookAppRequestResponse&)> callback) {
    if (!IsLoggedIn()) return callback({});
    (*sdk)->GetAppRequests(std::move(callback));
}

void FacebookManager::LogPurchase(double amount, Text currency) {
    if (isInitialized_) (*sdk)->LogPurchase(amount, currency);
}
