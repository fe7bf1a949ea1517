#include "social/gifts/UIGiftFriendItem.h"

#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"

DESCRIBE(UIGiftFriendItem) {
    FIELDS(avatarImage, tfUserName);
}

void UIGiftFriendItem::RequestAvatar(const AvatarAddress& address) {
    avatarUrl_ = address.url;
    avatarImage->SetSprite(UIData::Get()->DefaultAvatarSprite);
    if (!avatarUrl_.empty()) address.RequestFor(this);
}

void UIGiftFriendItem::OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& requestedUrl) {
    if (requestedUrl == avatarUrl_) avatarImage->SetSprite(sprite);
}
