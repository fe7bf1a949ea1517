#include "social/friends/UIFriendItem.h"

#include "app/GameManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/text/StringUtils.h"
#include "core/TimeManager.h"
#include "engine/scene/Time.h"
#include "engine/text/TextTags.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PendingChallengesManager.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/friends/UIFriendsList.h"
#include "social/friends/UIPlayWithFriendsPage.h"
#include "social/gifts/VazizoGifts.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using engine::Color;
using Vosk::Core::StringUtils;

DESCRIBE(UIFriendItem) {
    FIELDS(friendBgColor, friendOnlineBgColor, avatarStrokeOnlineColor, fbBgColor, fbSpamBgColor, bt, avatarRoot,
           friendGo, fbSpamGo, fbUserGo, giftActiveBg, giftInactiveBg, onlineStatusObj, recentlyOnlineStatusObj);
    FIELDS(bgImage, avatarImage, avatarStroke, flagIcon, giftIcon, tfUserName, tfExpStarsValue, tfRankName,
           tfTotalWinning, tfChallenge, tfInvite, tfFbSpamLabel2, tfFbUserName, tfFbUserInviteReward);
    FIELDS(giftButtonGo, btChallenge, btAcceptChallenge, btChallengeNotChallengeable, btInvite,
           avatarFailReceivedMaxAttempts);
    METHODS(Signal_OnClickRelease, Signal_OnSendGiftRelease, Signal_OnChallengeRelease, Signal_OnAcceptChallengeRelease,
            Signal_OnInviteRelease);
}

static std::string InviteRewardText() {
    return Translate("friends_invite_reward", StringUtils::FormatGroupSeparator(social::ReferralCoins()));
}

std::string UIFriendItem::FriendId() const {
    return data_.friendInfo ? social::IdOf(*data_.friendInfo) : "";
}

// --- What it shows

void UIFriendItem::Setup(const UIFriendData& data, UIFriendsList* list) {
    data_ = data;
    list_ = list;
    Refresh();
}

void UIFriendItem::UpdateStatus(const vazizo::friend_info& info) {
    data_.friendInfo = info;
    Refresh();
}

void UIFriendItem::Refresh() {
    avatar_ = {};
    avatarFailures_ = 0;
    retryAvatarIn_ = lastCooldownPoll_ = -1;
    Show(bt, data_.friendInfo && data_.friendInfo->challengeable);
    Show(friendGo, data_.friendInfo.has_value());
    Show(fbUserGo, data_.facebookUser.has_value());
    Show(fbSpamGo, data_.isFbSpamInvite);
    Show(avatarRoot, !data_.isFbSpamInvite);
    Show(btInvite, !data_.friendInfo);
    avatarStroke->SetColor(Color::White());

    if (data_.friendInfo)
        ShowFriend(*data_.friendInfo);
    else if (data_.facebookUser)
        ShowInvitable(*data_.facebookUser);
    else
        ShowInviteCall();
}

void UIFriendItem::ShowInviteCall() {
    bgImage->SetColor(fbSpamBgColor);
    tfFbSpamLabel2->SetText(InviteRewardText());
    ShowCooldown(true);
}

void UIFriendItem::ShowInvitable(const FacebookUser& user) {
    const PlayWithFriendsManager& friends = *PlayWithFriendsManager::Get();
    bgImage->SetColor(fbBgColor);
    tfFbUserName->SetText(engine::NeutraliseTags(user.name));
    tfFbUserInviteReward->SetText(InviteRewardText());
    ShowCooldown(friends.CanInteractWithFriend(user.id) && friends.CanInteractWithFriend(user.name));
    LoadAvatar(AvatarAddress::OfPicture(user.pictureUrl, AvatarAddress::Size::Default));
}

void UIFriendItem::ShowFriend(const vazizo::friend_info& info) {
    constexpr uint64_t kLongestWinnings = 9'999'998;
    const std::string id = FriendId(), name = info.display_name.value_or("");
    const bool wasOnline = PlayWithFriendsManager::Get()->WasFriendRecentlyOnline(id);
    const bool isOnline = info.is_online && !wasOnline;
    bgImage->SetColor(isOnline ? friendOnlineBgColor : friendBgColor);
    if (isOnline) avatarStroke->SetColor(avatarStrokeOnlineColor);
    SetOnlineStatus(isOnline, wasOnline);
    ShowChallengeButtons(info);
    SetGiftButtonInteractable(!id.empty() && VazizoGifts::Instance()->CanSendGiftToUser(id));

    tfUserName->SetText(social::FirstName(name));
    ShowNumber(tfExpStarsValue, info.level);
    tfRankName->SetText(ConfigurationManager::Instance()->GetUserRank(info.level));
    tfTotalWinning->SetText(info.total_winnings > kLongestWinnings
                                ? StringUtils::FormatGroupSeparatorMK(info.total_winnings, "F3")
                                : StringUtils::FormatGroupSeparator(info.total_winnings));
    flagIcon->SetSprite(UIData::Get()->GetCountryFlagSprite(info.country_code.value_or("")));

    LoadAvatar(AvatarAddress::OfListed(id, info.facebook_id, name));
}

void UIFriendItem::ShowChallengeButtons(const vazizo::friend_info& info) {
    const std::string id = FriendId();
    const bool isPending = PendingChallengesManager::Get()->HasPendingChallenge(id);
    Show(btChallenge, info.challengeable && !isPending);
    Show(btChallengeNotChallengeable, !info.challengeable);
    Show(btAcceptChallenge, isPending);
    const bool mayChallenge = id.empty() || PlayWithFriendsManager::Get()->CanInteractWithFriend(id);
    ShowCooldown(mayChallenge);

    GameManager& game = *GameManager::Instance();
    if (mayChallenge || !game.ChallengingFriendInfo || game.ChallengingFriendInfo->user_id != info.user_id) return;
    game.ChallengingFriendInfo = nullptr;
    celebratesChallenge_ = !game.ChallengingFromOnlineNotif;  // once the row is in its place
}

void UIFriendItem::SetOnlineStatus(bool online, bool recentlyOnline) {
    Show(onlineStatusObj, online);
    Show(recentlyOnlineStatusObj, !online && recentlyOnline);
}

void UIFriendItem::SetGiftButtonInteractable(bool usable) {
    giftButtonGo->interactable = usable;
    Show(giftActiveBg, usable);
    Show(giftInactiveBg, !usable);
    giftIcon->SetColor(usable ? Color::White() : Color{0.5f, 0.5f, 0.5f, 0.5f});
}

void UIFriendItem::TriggerGiftSentFx() {
    list_->StartChallengeSentFxPrefab(giftButtonGo->Owner().Position());
}

// --- Cooldowns

// The invite button stays usable during a cooldown, because it opens the social network's own list of people.
void UIFriendItem::ShowCooldown(bool isOver) {
    lastCooldownPoll_ = isOver ? -1 : TimeManager::time();
    if (!data_.friendInfo) return tfInvite->SetText(Translate(isOver ? "friends_invite" : "friends_button_sent"));
    btChallenge->interactable = isOver;
    tfChallenge->SetText(Translate(isOver ? "friends_challenge" : "friends_button_sent"));
}

void UIFriendItem::PollCooldown() {
    const std::string key = data_.facebookUser ? data_.facebookUser->name : FriendId();
    const bool isOver = PlayWithFriendsManager::Get()->CanInteractWithFriend(key);
    ShowCooldown(isOver);
    if (isOver && data_.facebookUser) list_->UpdateFbSpamInviteBtns();
}

void UIFriendItem::OnFrame() {
    if (std::exchange(celebratesChallenge_, false)) list_->StartChallengeSentFxPrefab(btChallenge->Owner().Position());
    if (lastCooldownPoll_ >= 0 && TimeManager::time() - lastCooldownPoll_ > 1) PollCooldown();
    if (retryAvatarIn_ < 0) return;
    retryAvatarIn_ -= engine::Time::Delta();
    if (retryAvatarIn_ < 0) RetryAvatarRequest();
}

// --- The picture

void UIFriendItem::LoadAvatar(AvatarAddress address) {
    avatar_ = std::move(address);
    avatarImage->SetSprite(UIData::Get()->DefaultAvatarSprite);
    if (!RequestsAreCompromized()) avatar_.RequestFor(this);
}

void UIFriendItem::RetryAvatarRequest() {
    if (data_.friendInfo && !data_.friendInfo->display_name.value_or("").empty()) LoadAvatar(avatar_);
}

void UIFriendItem::OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& url) {
    ++*succededRequests;
    if (url != avatar_.url) return;
    avatarFailures_ = 0;
    avatarImage->SetSprite(sprite);
}

void UIFriendItem::OnAvatarFailedReceived(const std::string& url) {
    ++*failedRequests;
    if (url == avatar_.url && ++avatarFailures_ < avatarFailReceivedMaxAttempts)
        retryAvatarIn_ = 0.5f * static_cast<float>(avatarFailures_ * avatarFailures_);
}

// --- Buttons

void UIFriendItem::Signal_OnClickRelease() {
    if (!UIRoot::IsInputValid() || !social::ServerCanBeAsked()) return;
    UISound::Click();
    const std::string id = FriendId();
    UIRoot::Instance()->ShowUserInfoPanelForUserId(id.empty() ? data_.friendInfo->facebook_id : id, false);
}

void UIFriendItem::Signal_OnSendGiftRelease() {
    if (!UIRoot::IsInputValid() || !social::ServerCanBeAsked()) return;
    UISound::Click();
    UIRoot::Instance()->PlayWithFriendsPage->SendGift(FriendId());
}

void UIFriendItem::Signal_OnInviteRelease() {
    if (Press() && social::ServerCanBeAsked()) PlayWithFriendsManager::Get()->InviteFriendsByNativeSelector();
}

void UIFriendItem::Signal_OnAcceptChallengeRelease() {
    if (Press() && social::ServerCanBeAsked()) AcceptPendingChallenge();
}

void UIFriendItem::AcceptPendingChallenge() {
    if (PendingChallengesManager::Get()->AcceptPendingChallenge(FriendId())) return;
    UIRoot::Instance()->ShowFeedbackMessage(Translate("friend_accept_timeout_title"),
                                            Translate("friend_accept_timeout_descr"), 0.58f);
    Refresh();
}

void UIFriendItem::Signal_OnChallengeRelease() {
    if (!Press()) return;
    if (PendingChallengesManager::Get()->HasPendingChallenge(FriendId())) return AcceptPendingChallenge();
    if (!data_.friendInfo->challengeable) return social::TellNotChallengeable();
    if (!social::ServerCanBeAsked()) return;
    UIRoot& root = *UIRoot::Instance();
    if (root.PlayWithFriendsPage.IsActive()) root.PlayWithFriendsPage->SaveScrollerActualItemIdx();
    root.RemovePlayWithFriendsPanel();
    social::ChooseTierAgainst(*data_.friendInfo, "PlayWithFriendsPage", false, "play_with_friends");
}
