#include "social/friends/UIFriendNotice.h"

#include "app/GameUtils.h"
#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/UISound.h"

DESCRIBE(UIFriendNotice, Notification) {
    FIELDS(avatarImage, Anim);
    METHODS(Close);
}

void UIFriendNotice::Open(float seconds, const AvatarAddress& avatar, std::string_view sound) {
    timeout_ = seconds;
    shownAt_ = TimeManager::time();
    closingFor_ = -1;
    avatarUrl_ = avatar.url;
    avatarImage->SetSprite(UIData::Get()->DefaultAvatarSprite);
    avatar.RequestFor(this);
    UISound::Play(sound);
    GameUtils::Reset(*Anim);
    Anim->Play("FriendChallengeNotice@");
}

void UIFriendNotice::OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& requestedUrl) {
    if (requestedUrl == avatarUrl_) avatarImage->SetSprite(sprite);
}

void UIFriendNotice::OnChangeTimeOut(float seconds) {
    Notification::OnChangeTimeOut(seconds);
    timeout_ = seconds;
}

bool UIFriendNotice::TakeAction() {
    if (!IsWaiting()) return false;
    UISound::Click();
    Close();
    return true;
}

void UIFriendNotice::Close() {
    if (!IsWaiting()) return;
    closingFor_ = 0;
    Anim->Play("FriendChallengeNoticeClose@");
}

void UIFriendNotice::OnFrame() {
    constexpr float kClosingSeconds = 0.6f;
    if (IsWaiting() && TimeManager::time() - shownAt_ > timeout_) {
        OnExpired();
        Close();
    }
    if (IsWaiting()) return WhileWaiting();
    closingFor_ += TimeManager::deltaTime();
    if (closingFor_ < kClosingSeconds) return;
    Owner().SetActive(false);
    OnHide();
}
