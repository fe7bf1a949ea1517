#include "career/overlay/UICareerFriend.h"

#include "career/map/UICareer3DPage.h"
#include "core/TimeManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "ui/shell/SpriteCacheManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UICareerFriend) {
    FIELDS(avatarImage, loadingAvatar);
    METHODS(Signal_OnItemRelease, Signal_OnClick);
}

void UICareerFriend::Setup(const vazizo::friend_progress& progress) {
    const vazizo::friend_info* info = PlayWithFriendsManager::Instance()->GetFriend(progress.user_id.value_or(""));
    friendInfo_ = info ? std::optional(*info) : std::nullopt;
    avatarUrl_.clear();
    Show(this, false);
    if (info) RequestAvatar();
}

void UICareerFriend::RequestAvatar() {
    const ServerConnection* connection = ServerConnection::Instance();
    int size = 0;
    avatarUrl_ = connection->GetAvatarUrl(*friendInfo_->user_id, size, ServerConnection::AvatarUrlSizeTier::Small);
    const bool isGuest = friendInfo_->display_name.value_or("").starts_with(connection->guestPrefix);
    if (isGuest) avatarUrl_ = ServerConnection::GetDefaultAvatarUrl();

    avatarImage->SetSprite(UIData::Get()->DefaultAvatarSprite);
    Show(loadingAvatar, true);
    const engine::Ref<UICareerFriend> self = this;
    SpriteCacheManager::Instance()->GetSpriteFromCache(
        avatarUrl_, isGuest ? SpriteCacheManager::PERMANENT_CATEGORY : SpriteCacheManager::TEMPORARY_CATEGORY, size,
        [self](const SpriteCacheManager::Picture& picture, const std::string& url) {
            if (!self || url != self->avatarUrl_) return;
            Show(self, true);
            Show(self->loadingAvatar, false);
            self->avatarImage->SetSprite(picture);
        },
        [self](const std::string& url) {
            if (self && url == self->avatarUrl_) Show(self->loadingAvatar, false);
        });
}

void UICareerFriend::OnFrame() {
    if (loadingAvatar->IsActive()) loadingAvatar->Rotate({0, 0, -150 * TimeManager::deltaTime()});
}

void UICareerFriend::Signal_OnClick() {
    if (friendInfo_ && UICareer3DPage::CanTap())
        UIRoot::Instance()->ShowUserInfoPanelForUserId(*friendInfo_->user_id, false);
}

void UICareerFriend::Signal_OnItemRelease() {
    if (UIRoot::InputsEnabled() && UICareer3DPage::CanTap()) UISound::Click();
}
