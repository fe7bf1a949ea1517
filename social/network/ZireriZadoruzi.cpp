#include "social/network/ZireriZadoruzi.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/native/AlertViewBindings.h"
#include "core/native/NativeDispatcher.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "screens/menu/connection/UIWaitConnectionPanel.h"
#include "services/platform/ZororuVuruRu.h"
#include "ui/UIRoot.h"

DESCRIBE(ZireriZadoruzi, FacebookManager) {
    FIELDS(feedPageLink, feedLinkName, feedPictureLink);
    METHODS(LoginAndShare, LikeIsVisible, FacebookLikeButtonClicked);
}

static constexpr const char* kAlertEvent = "alertButtonClicked";

ZireriZadoruzi* ZireriZadoruzi::Instance() {
    return dynamic_cast<ZireriZadoruzi*>(FacebookManager::Instance());
}

std::string ZireriZadoruzi::GiftObjectId() {
    constexpr const char* kBuiltIn = "quibbleton-coins";
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    const std::string id = configuration ? configuration->GetGeneralParameter("giftObjectId", kBuiltIn) : kBuiltIn;
    return id == "none" ? kBuiltIn : id;
}

void ZireriZadoruzi::OnCreate() {
    FacebookManager::OnCreate();
    SetLoginOptions({.skipUserPicture = true,
                     .skipFriends = true,
                     .skipInvitableFriends = true,
                     .skipInvitableFriendsPictures = true});
    SetFeedOptions(feedPageLink, feedLinkName, feedPictureLink);
}

void ZireriZadoruzi::Initialize() {
    InitFacebook(0, 0, 0);
}

// --- The login

void ZireriZadoruzi::LogIn(Answer callback, Text permission) {
    if (callback) loginAction_ = std::move(callback);
    ServerConnection::Instance()->DisableConnectionTimeout();
    FacebookManager::LogIn(permission);
}

void ZireriZadoruzi::Game_OnLogInSuccess() {
    ServerConnection& connection = *ServerConnection::Instance();
    connection.EnableConnectionTimeout();
    if (connection.CurrentState() != ClientState::Connecting)
        connection.LoginWithCredentials(vazizo::create_session::realm_enum::facebook, true);
    else
        LoginManager::Instance()->isLoggingingFacebook = true;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnFacebookLogin();
    AnswerLogin(true);
}

void ZireriZadoruzi::Game_OnLogInFail() {
    ServerConnection::Instance()->EnableConnectionTimeout();
    if (const UIRoot* root = UIRoot::Instance()) root->waitConnectionPanelGo->OnFacebookLoginError();
    *ServerConnection::initSessionStateArrived = true;
    LoginManager::Instance()->isLoggingingFacebook = false;
    AnswerLogin(false);
}

void ZireriZadoruzi::AnswerLogin(bool success) {
    if (const Answer waiting = std::exchange(loginAction_, {})) waiting(success);
}

void ZireriZadoruzi::Game_OnInvitableFriendsParsingFinished() {
    if (auto* analytics = IsLoggedIn() ? VazizoAnalyticsEvents::Instance() : nullptr)
        analytics->OnFacebookInvitableUpdate(static_cast<int>(InvitableFriendsById.size()));
}

// --- One more permission

std::string ZireriZadoruzi::GetQuitConfirmTitle() {
    return Translate("facebook_friends_permission_popup_title");
}

std::string ZireriZadoruzi::GetQuitConfirmText() {
    return Translate("facebook_friends_permission_popup_text");
}

std::string ZireriZadoruzi::GetQuitNoText() {
    return Translate("facebook_friends_permission_popup_cancel");
}

std::string ZireriZadoruzi::GetQuitYesText() {
    return Translate("facebook_friends_permission_popup_ok");
}

void ZireriZadoruzi::RequestPermission(std::function<void()> callback, Text permission) {
    loginPermission_ = permission;
    permissionCallback_ = std::move(callback);
    AlertViewBindings::AlertBox(GetQuitConfirmTitle(), GetQuitConfirmText(), GetQuitNoText(), {GetQuitYesText()},
                                false);
    NativeDispatcher::Instance()->RegisterEvent(kAlertEvent,
                                                [self = engine::Ref<ZireriZadoruzi>(this)](const auto& button) {
                                                    if (self) self->onConfirmPopupClicked(button.value_or(""));
                                                });
}

void ZireriZadoruzi::onConfirmPopupClicked(Text button) {
    NativeDispatcher::Instance()->RemoveEvent(kAlertEvent);
    if (button != GetQuitYesText()) return;
    auto onAnswer = [this](bool) {
        loginPermission_.clear();
        if (const auto waiting = std::exchange(permissionCallback_, {})) waiting();
    };
    LogIn(onAnswer, loginPermission_);
}

// --- Posts

void ZireriZadoruzi::SafeFeed(Text message, Answer callback) {
    ZireriZadoruzi* network = Instance();
    if (!network || !network->IsLoggedIn()) return;
    ServerConnection::Instance()->DisableConnectionTimeout();
    network->Feed(message, [callback = std::move(callback)](bool posted) {
        ServerConnection::Instance()->EnableConnectionTimeout();
        if (callback) callback(posted);
    });
}

void ZireriZadoruzi::LoginAndShare() {
    if (IsLoggedIn()) return SafeFeed("shareMessage", {});
    UIRoot::Instance()->PrepareShareForFacebookAcquisition(true, "shareMessage", "level_up");
    LoginManager::Instance()->LoginWithFacebook(ConnectionSituation::FacebookFromShare, [](bool success) {
        if (!success) UIRoot::Instance()->PrepareShareForFacebookAcquisition(false, "", "level_up");
    });
    UIRoot::Instance()->ShowWaitConnectionPanel(false);
}

// --- Liking the game

void ZireriZadoruzi::OnConfigDataParsed() {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    likeIsEnabled_ = configuration.FacebookLike_GetAreEnabled();
    gamesLimit_ = configuration.GetSocialParameter("facebookLikeGamesLimit", 3);
    dismissLimit_ = configuration.GetSocialParameter("facebookLikeDismissLimit", 2);
    dismissDaysLimit_ = configuration.GetSocialParameter("facebookLikeDismissDaysLimit", 3);
    dailyLimit_ = configuration.GetSocialParameter("facebookLikeDailyLimit", 1);
    levelRequirement_ = configuration.GetSocialParameter("facebookLikeLevelRequirement", 7);
}

bool ZireriZadoruzi::ReachedMinLevel() const {
    return PlayerData::Instance()->userData.Level() >= levelRequirement_;
}

bool ZireriZadoruzi::ConditionsAreMet() const {
    const ZororuVuruRu* rating = ZororuVuruRu::Instance();
    return IsLoggedIn() && likeIsEnabled_ && ReachedMinLevel() && ReachedMatchesThreshold() && ReachedDailyLimit() &&
           !ReachedDismissLimit() && ReachedDismissDaysLimit() && !(rating && rating->RateItWouldBeShow()) &&
           !alreadyClicked_ && !isFirstSessionAfterFirstLogin_;
}

void ZireriZadoruzi::UpdateLikePopupConditions() {
    numberOfMatches_ = 0;
    engine::Settings& settings = engine::Settings::Shared();
    settings.SetInt(keyDay, ++popupsToday_);
    settings.SetInt(keyDaysToPass, 0);
    settings.SetInt(keyNumShownInVersion, ++popupsInVersion_);
    settings.Save();
}

void ZireriZadoruzi::ShowFBLikeButton() {
    if (!std::exchange(likeIsVisible_, true)) ServerConnection::Instance()->DisableConnectionTimeout();
}

void ZireriZadoruzi::HideFBLikeButton() {
    if (std::exchange(likeIsVisible_, false)) ServerConnection::Instance()->EnableConnectionTimeout();
}

void ZireriZadoruzi::FacebookLikeButtonClicked(Text /*message*/) {
    alreadyClicked_ = true;
    engine::Settings::Shared().SetInt(keyBtnClicked, 1);
}
