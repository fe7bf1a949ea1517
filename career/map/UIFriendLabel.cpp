#include "career/map/UIFriendLabel.h"

#include "career/map/UICareer3DPage.h"
#include "career/map/UIFriendsGroup.h"
#include "core/TimeManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Type.h"
#include "net/ServerConnection.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "ui/shell/Click3DController.h"
#include "ui/shell/SpriteCacheManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

DESCRIBE(UIFriendLabel) {
    FIELDS(bg1, bg2, avatarImage, loading, mask, plus);
    METHODS(OnShowCurrentPlayer, OnClickDown, IsVisible);
}

void UIFriendLabel::Setup(UIFriendsGroup* parent, const vazizo::friend_progress& progress) {
    parent_ = parent;
    Get<Click3DController>()->referenceCamera = parent->cam;
    if (currentFriend_ && currentFriend_->user_id == progress.user_id) return;
    ToggleBg(false);
    const vazizo::friend_info* info = PlayWithFriendsManager::Instance()->GetFriend(progress.user_id.value_or(""));
    currentFriend_ = info ? std::optional(*info) : std::nullopt;
    avatarUrl_.clear();
    SetupAvatarImage(UIData::Get()->DefaultAvatarSprite, true);
    Show(loading, info != nullptr);
    LoadAvatar();
}

void UIFriendLabel::ToggleBg(bool /*round*/) {
    Show(bg1, true);
    Show(bg2, false);
}

void UIFriendLabel::ToggleOtherFriends(bool value) {
    Show(plus, value);
}

// --- The picture

void UIFriendLabel::LoadAvatar() {
    if (!currentFriend_) return;
    const ServerConnection& connection = *ServerConnection::Instance();
    int size = 0;
    avatarUrl_ =
        connection.GetAvatarUrl(currentFriend_->user_id.value_or(""), size, ServerConnection::AvatarUrlSizeTier::Small);
    const bool isGuest = currentFriend_->display_name.value_or("").starts_with(connection.guestPrefix);
    if (isGuest) avatarUrl_ = ServerConnection::GetDefaultAvatarUrl();

    SetupAvatarImage(UIData::Get()->DefaultAvatarSprite, true);
    Show(loading, true);
    const engine::Ref<UIFriendLabel> self = this;
    SpriteCacheManager::Instance()->GetSpriteFromCache(
        avatarUrl_, isGuest ? SpriteCacheManager::PERMANENT_CATEGORY : SpriteCacheManager::TEMPORARY_CATEGORY, size,
        [self](const Picture& sprite, const std::string& url) {
            if (self) self->OnAvatarReceived(sprite, url);
        },
        [self](const std::string& url) {
            if (self) self->OnAvatarFailedReceived(url);
        });
}

void UIFriendLabel::SetupAvatarImage(const Picture& sprite, bool assign) {
    constexpr float kWidth = 0.65f;
    if (assign) avatarImage->sprite = sprite;
    const float scale = kWidth * avatarImage->unitsPerMetre / sprite->size.x;
    avatarImage->Owner().SetLocalScale({scale, scale, 1});
}

void UIFriendLabel::OnAvatarReceived(const Picture& sprite, const std::string& url) {
    if (url != avatarUrl_) return;
    Show(loading, false);
    SetupAvatarImage(sprite, true);
}

void UIFriendLabel::OnAvatarFailedReceived(const std::string& url) {
    if (url == avatarUrl_) Show(loading, false);
}

void UIFriendLabel::OnFrame() {
    if (loading->Owner().IsActive()) loading->Owner().Rotate({0, 0, -150 * TimeManager::deltaTime()});
}

// --- Taps

void UIFriendLabel::OnShowCurrentPlayer() {
    if (!visible_ || !UICareer3DPage::CanTap() || !parent_->OnFirendLabelClick()) return;
    if (currentFriend_ && currentFriend_->user_id)
        UIRoot::Instance()->ShowUserInfoPanelForUserId(*currentFriend_->user_id, false);
}

void UIFriendLabel::OnClickDown() {
    *UIFriendsGroup::willClose = false;
}

// --- Fading

void UIFriendLabel::ToggleVisibility(bool visible) {
    StopAllRoutines();
    visible_ = visible;
    StartRoutine(Fade());
}

engine::Routine UIFriendLabel::Fade() {
    constexpr float kDuration = 0.25f, kMaskTime = 0.12f;  // seconds
    if (visible_) mask->SetEnabled(true);
    for (float t = 0; t < kDuration;) {
        t += TimeManager::deltaTime();
        Tint(t / kDuration);
        if (!visible_ && t > kMaskTime) mask->SetEnabled(false);
        co_await engine::NextFrame();
    }
}

// Moves the colours by `share` from the current one towards the fade's last one.
void UIFriendLabel::Tint(float share) {
    bg1->color = Lerp(bg1->color, TargetColor(), share);
    for (engine::SpriteRenderer* part : {bg2, plus, avatarImage, loading})
        if (part) part->color = Lerp(bg1->color, TargetColor(), share);
}

// Completes a fade that is running.
void UIFriendLabel::OnDisable() {
    if (!bg1 || !mask) return;
    StopAllRoutines();
    Tint(1);
    mask->SetEnabled(visible_);
}
