#pragma once
// A row of UIFriendsList: a friend, somebody who could be invited, or a prompt to invite more people.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "social/friends/AvatarAddress.h"
#include "social/friends/UIFriendData.h"

class UIFriendsList;
namespace engine {
class Button;
class Text;
class UIImage;
}  // namespace engine

class UIFriendItem : public engine::Component {
public:
    // Set by the template
    engine::Color friendBgColor, friendOnlineBgColor, avatarStrokeOnlineColor, fbBgColor, fbSpamBgColor;
    engine::Ref<engine::SceneObject> bt, avatarRoot, friendGo, fbSpamGo, fbUserGo;
    engine::Ref<engine::SceneObject> giftActiveBg, giftInactiveBg, onlineStatusObj, recentlyOnlineStatusObj;
    engine::Ref<engine::UIImage> bgImage, avatarImage, avatarStroke, flagIcon, giftIcon;
    engine::Ref<engine::Text> tfUserName, tfExpStarsValue, tfRankName, tfTotalWinning, tfChallenge, tfInvite;
    engine::Ref<engine::Text> tfFbSpamLabel2, tfFbUserName, tfFbUserInviteReward;
    engine::Ref<engine::Button> giftButtonGo, btChallenge, btAcceptChallenge, btChallengeNotChallengeable, btInvite;
    int avatarFailReceivedMaxAttempts = 3;

    void Setup(const UIFriendData& data, UIFriendsList* list);
    void Refresh();  // with the same entry
    void UpdateStatus(const vazizo::friend_info& info);
    const UIFriendData& GetUIFriendData() const { return data_; }
    void SetOnlineStatus(bool online, bool recentlyOnline);
    void SetGiftButtonInteractable(bool usable);
    void TriggerGiftSentFx();

    // No row requests an avatar once ten requests have failed and none has succeeded.
    static bool RequestsAreCompromized() { return *failedRequests > 9 && *succededRequests == 0; }
    static void ResetCompromizeCount() { *failedRequests = *succededRequests = 0; }
    void OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& url);
    void OnAvatarFailedReceived(const std::string& url);
    void RetryAvatarRequest();

    void Signal_OnClickRelease();
    void Signal_OnSendGiftRelease();
    void Signal_OnChallengeRelease();
    void Signal_OnAcceptChallengeRelease();
    void Signal_OnInviteRelease();

    void OnFrame() override;

private:
    void ShowInviteCall();
    void ShowInvitable(const FacebookUser& user);
    void ShowFriend(const vazizo::friend_info& info);
    void ShowChallengeButtons(const vazizo::friend_info& info);
    void ShowCooldown(bool isOver);
    void PollCooldown();
    void LoadAvatar(AvatarAddress address);
    void AcceptPendingChallenge();
    std::string FriendId() const;

    static inline engine::PerRun<int> failedRequests, succededRequests;

    UIFriendData data_;
    engine::Ref<UIFriendsList> list_;
    AvatarAddress avatar_;
    int avatarFailures_ = 0;
    float retryAvatarIn_ = -1;      // seconds; below 0: never
    double lastCooldownPoll_ = -1;  // game time; below 0: there is no cooldown
    bool celebratesChallenge_ = false;
};
