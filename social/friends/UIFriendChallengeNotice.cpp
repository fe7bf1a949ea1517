#include "social/friends/UIFriendChallengeNotice.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/Translate.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/GameplayManager.h"
#include "net/ServerConnection.h"
#include "screens/menu/main/MenuActions.h"
#include "services/notices/NotificationsManager.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "ui/dialogs/UILoader.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

DESCRIBE(UIFriendChallengeNotice, UIFriendNotice) {
    FIELDS(tierLogo, MatchRequestGo, DeclineGo, btDecline, btLater, MatchRequestText, DeclineText, AcceptText);
    METHODS(Signal_OnAcceptClick, Signal_OnRejectClick, Signal_OnLaterClick, OnBackButtonAction);
}

UIFriendChallengeNotice* UIFriendChallengeNotice::Shown() {
    constexpr auto kType = NotificationType::FriendChallange;
    const NotificationsManager* notices = NotificationsManager::Instance();
    if (!notices || !notices->IsShowingNotificationOfType(kType)) return nullptr;
    return notices->views[static_cast<size_t>(kType)]->Get<UIFriendChallengeNotice>();
}

void UIFriendChallengeNotice::OnShow(std::shared_ptr<NotificationData> notice) {
    Notification::OnShow(notice);
    data_ = static_cast<FriendChallangeNotifData&>(*notice).data;
    invalidRequest_ = false;
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    const float seconds =
        GameManager::Instance()->IsOffgame()
            ? static_cast<float>(configuration.GetGeneralParameter("challengePopupDisappearOffgame", 10))
            : configuration.GetGeneralParameter("challengePopupDisappear", 4.0f);
    Show(MatchRequestGo, data_->matchRequestData.has_value());
    Show(DeclineGo, !data_->matchRequestData);
    if (data_->matchRequestData)
        ShowChallenge(*data_->matchRequestData, seconds + 0.5f);
    else
        ShowRefusal(*data_->declinedData, seconds);
}

void UIFriendChallengeNotice::ShowChallenge(const vazizo::match_request& request, float seconds) {
    const auto tier = social::TierOf(request);
    isFreeKicks_ = tier && tier->gameplayType == GameplayTypes::Penaltykick;
    const char* key =
        data_->accepting ? isFreeKicks_ ? "friends_challenge_accepted_freekicks" : "friends_challenge_accepted_shooting"
        : isFreeKicks_   ? "friends_challenge_freekicks"
                         : "friends_challenge_shooting";
    const std::string name = request.opponent_name.value_or("");
    MatchRequestText->SetText(engine::Replace(Translate(key), "$n", social::ShownName(name)));
    AcceptText->SetText(Translate("friends_challenge_accept"));

    const bool isFree = GameManager::Instance()->IsOffgame() || GameplayManager::Get()->GetStateData().isPractice;
    Show(btDecline, isFree);
    Show(btLater, !isFree);
    SetupTierLogo();
    Open(seconds, AvatarAddress::OfPlayer(request.opponent_id.value_or(""), name, AvatarAddress::Size::Default),
         "challenge");
}

void UIFriendChallengeNotice::ShowRefusal(const vazizo::match_request_declined& refusal, float seconds) {
    const std::string name = refusal.opponent_display_name.value_or("");
    DeclineText->SetText(engine::Replace(Translate("friends_challenge_declined"), "$n", social::ShownName(name)));
    AcceptText->SetText(Translate("pausepopup_close"));
    Show(btDecline, false);
    Show(btLater, false);
    imagesReady_ = true;
    Open(seconds, AvatarAddress::OfPlayer(refusal.opponent_id.value_or(""), name, AvatarAddress::Size::Default),
         "menu_panel");
}

void UIFriendChallengeNotice::SetupTierLogo() {
    const auto logo = UIData::Get()->GetTierLogoSprite(social::TierOf(*data_->matchRequestData).get());
    imagesReady_ = logo != nullptr;
    imagesReadyTime_ = TimeManager::time();
    Show(tierLogo, imagesReady_);
    if (logo) tierLogo->SetSprite(logo);
}

// --- Waiting for an answer

void UIFriendChallengeNotice::WhileWaiting() {
    if (!imagesReady_ && TimeManager::time() - imagesReadyTime_ > 0.2f) SetupTierLogo();
    PlayWithFriendsManager& friends = *PlayWithFriendsManager::Get();
    if (!data_->matchRequestData || (!invalidRequest_ && friends.CanShowPlayWithFriendsPanel())) return;
    if (!invalidRequest_) friends.PostponeRequest(data_);
    Close();
}

void UIFriendChallengeNotice::OnExpired() {
    if (!data_->matchRequestData || invalidRequest_) return;
    Report("expired");
    if (social::IsInMenusOrPractice())
        data_->DeclineCallback(*data_->matchRequestData);
    else
        KeepForMenus();
}

void UIFriendChallengeNotice::KeepForMenus() {
    data_->onlyOffgame = data_->postponed = true;
    PlayWithFriendsManager::Get()->PostponeRequest(data_);
}

void UIFriendChallengeNotice::Report(const std::string& action) const {
    VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance();
    if (!analytics) return;
    const bool isOffGame = ServerConnection::Instance()->CurrentState() != ClientState::Playing;
    analytics->OnFacebookChallengeReceived(isFreeKicks_, data_->matchRequestData->tier_id, isOffGame, data_->postponed,
                                           action);
}

// --- Buttons

static void OfferCoinsForChallenge() {
    const UIPopup* front = UIManager::Get()->FrontPopup();
    if (UIShopPopup* shop = front ? front->Get<UIShopPopup>() : nullptr) return shop->OnNotEnoughSoftCurrency();
    menus::OpenShop(!front && *UIShopScrollerPage::shopOpenedFromFooter, "Coins");
}

void UIFriendChallengeNotice::Signal_OnAcceptClick() {
    if (*UIShopPopup::buyingObject || UILoader::IsActive() || !UIRoot::InputsEnabled() || !UIRoot::IsInputValid())
        return;
    if (!TakeAction() || !data_->matchRequestData) return;
    const auto challenge = data_;
    if (social::CanPayFee(*challenge->matchRequestData)) {
        Report("yes");
        return challenge->AcceptCallback(*challenge->matchRequestData);
    }
    challenge->postponedInsuffFounds = true;
    PlayWithFriendsManager::Get()->PostponeRequest(challenge);
    OfferCoinsForChallenge();
}

void UIFriendChallengeNotice::Signal_OnRejectClick() {
    if (!TakeAction() || !data_->matchRequestData) return;
    data_->DeclineCallback(*data_->matchRequestData);
    Report("no");
}

void UIFriendChallengeNotice::Signal_OnLaterClick() {
    if (!TakeAction()) return;
    KeepForMenus();
    if (data_->matchRequestData) Report("later");
}

void UIFriendChallengeNotice::OnBackButtonAction() {
    social::IsInMenusOrPractice() ? Signal_OnRejectClick() : Signal_OnLaterClick();
}
