#include "social/friends/UIFriendNotice.h"

#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/UISound.h"

DESCRIBE(UIFriendNotice, SlidingNotice) {
    FIELDS(avatarImage);
}

UIFriendNotice::UIFriendNotice() {
    enterClip_ = "FriendChallengeNotice@";
    exitClip_ = "FriendChallengeNoticeClose@";
}

void UIFriendNotice::Open(float seconds, const AvatarAddress& avatar, std::string_view sound) {
    avatarUrl_ = avatar.url;
    avatarImage->SetSprite(UIData::Get()->DefaultAvatarSprite);
    avatar.RequestFor(this);
    UISound::Play(sound);
    SlidingNotice::Open(seconds);
}

void UIFriendNotice::OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& requestedUrl) {
    if (requestedUrl == avatarUrl_) avatarImage->SetSprite(sprite);
}
