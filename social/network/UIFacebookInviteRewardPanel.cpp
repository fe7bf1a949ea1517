#include "social/network/UIFacebookInviteRewardPanel.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/Translate.h"
#include "core/text/StringUtils.h"
#include "economy/currency/UICoinsFeedback.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/friends/UIPlayWithFriendsPanel.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIFacebookInviteRewardPanel, UIWindow) {
    FIELDS(tfDescr, tfAmount, tfChallenge, iconProduct, collectFx, collectBtn, closeBtn, challengeBtn);
    METHODS(OnShow, OnForcedRemove, Signal_OnCollectRelease, Signal_OnChallengeRelease);
}

std::string UIFacebookInviteRewardPanel::Description(const Rewards& rewards) {
    using engine::Replace;
    if (rewards.empty()) return "";
    auto name = [&](size_t index) { return social::ShownName(rewards[index].referred_display_name.value_or("")); };
    if (rewards.size() == 1) return Replace(Translate("friends_invite_reward_single_firned"), "$n", name(0));
    if (rewards.size() == 2)
        return FillIn(Replace(Translate("friends_invite_reward_two_friends"), "$n", "$"), {name(0), name(1)});
    return Replace(Replace(Translate("friends_invite_reward_multiple_friends"), "$q", engine::Str(rewards.size() - 1)),
                   "$n", name(0));
}

void UIFacebookInviteRewardPanel::OnShow(const Rewards& friendsInviteRewardList) {
    prizes_ = std::exchange(*GameManager::FacebookInvitePrizes, {});
    int amount = 0;
    newFriends_.clear();
    for (const vazizo::referral_reward_info& reward : friendsInviteRewardList) {
        amount += reward.coins;
        newFriends_.push_back(reward.referred_user_id.value_or(""));
    }
    tfDescr->SetText(Description(friendsInviteRewardList));
    tfAmount->SetText(Vosk::Core::StringUtils::FormatGroupSeparator(amount) + " " + Translate("menu_coins"));
    tfChallenge->SetText(Translate(newFriends_.size() > 1 ? "friends_invite_reward_multiple_challenge"
                                                          : "friends_invite_reward_single_challenge"));
    if (auto* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnFacebookInviteAccepted(static_cast<int>(newFriends_.size()), amount, "coins");

    Show(collectBtn, true);
    Show(challengeBtn, false);
    Show(closeBtn, false);
    Show(collectFx, false);
    UISound::Play("menu_congratulation_panel");
    Enter();
}

// --- The reward

void UIFacebookInviteRewardPanel::OnForcedRemove() {
    prizes_.clear();
    GameManager::CheckUserInfoUpdateDataDelayed();
}

void UIFacebookInviteRewardPanel::Signal_OnCollectRelease() {
    if (Press(Gate::Valid, "menu_button_collect")) StartRoutine(CollectCoroutine());
}

engine::Routine UIFacebookInviteRewardPanel::CollectCoroutine() {
    Show(collectBtn, false);
    ShowAnew(collectFx);
    UICoinsFeedback::Instance()->SpawnCoins(6, iconProduct->Position(), 0.1f);
    prizes_.clear();
    UIManager::Get()->Owner().Broadcast("UpdateInterface");
    co_await engine::Seconds(0.8f);
    Show(closeBtn, true);
    Show(challengeBtn, true);
    challengeBtn->interactable = true;
    GameManager::CheckUserInfoUpdateDataDelayed();
}

// --- The match

void UIFacebookInviteRewardPanel::Signal_OnChallengeRelease() {
    if (!challengeBtn->interactable || !Press()) return;
    challengeBtn->interactable = false;
    if (newFriends_.size() == 1)
        StartRoutine(ChallengeCoroutine());
    else
        OpenFriendsPanel();
}

engine::Routine UIFacebookInviteRewardPanel::ChallengeCoroutine() {
    co_await social::AwaitFriends();
    if (exiting) co_return;
    if (const vazizo::friend_info* info = PlayWithFriendsManager::Get()->GetFriend(newFriends_.front())) {
        if (!info->challengeable) co_return OpenFriendsPanel();
        social::ChooseTierAgainst(*info, "", false, "");
        tfChallenge->SetText(Translate("friends_button_sent"));
    }
    co_await engine::Seconds(1.5f);
    ClosePopupInternal();
}

void UIFacebookInviteRewardPanel::OpenFriendsPanel() {
    *UIPlayWithFriendsPanel::ScrollerActualItemIdx = -1;
    UIRoot::Instance()->ShowPlayWithFriendsPanel();
    ClosePopupInternal();
}

// --- Closing

void UIFacebookInviteRewardPanel::Signal_OnCloseRelease() {
    if (Press()) ClosePopupInternal();
}

void UIFacebookInviteRewardPanel::OnBackButtonAction() {
    if (collectBtn->IsActiveSelf())
        Signal_OnCollectRelease();
    else if (closeBtn->IsActiveSelf())
        Signal_OnCloseRelease();
}

void UIFacebookInviteRewardPanel::OnLeft() {
    UIRoot::Instance()->RemoveFacebookInviteRewardPanel();
}
