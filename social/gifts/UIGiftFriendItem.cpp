#include "social/gifts/UIGiftFriendItem.h"

#include "app/GameUtils.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"
#include "engine/text/TextTags.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "ui/shell/UIData.h"

DESCRIBE(UIGiftFriendItem) {
    FIELDS(avatarImage, tfUserName);
}

bool UIGiftFriendItem::IsGuest(const std::string& displayName) {
    return displayName.starts_with(ServerConnection::Instance()->guestPrefix);
}

std::string UIGiftFriendItem::CutName(const std::string& displayName) {
    if (IsGuest(displayName)) return displayName;
    return GameUtils::GetSubstringBeforeLastOcurrenceOf(displayName,
                                                        ConfigurationManager::Instance()->GetUsernameLimitCharacters());
}

void UIGiftFriendItem::ShowName(const std::string& name) {
    tfUserName->SetText(engine::NeutraliseTags(name));
}

void UIGiftFriendItem::RequestAvatar(const std::string& url, int textureSize, SpriteCacheManager::Category category) {
    avatarUrl_ = url;
    avatarImage->SetSprite(UIData::Get()->DefaultAvatarSprite);
    if (url.empty()) return;
    const engine::Ref<UIGiftFriendItem> item = this;
    SpriteCacheManager::Instance()->GetSpriteFromCache(
        url, category, textureSize,
        [item](const SpriteCacheManager::Picture& sprite, const std::string& requested) {
            if (item) item->OnAvatarReceived(sprite, requested);
        },
        [item](const std::string& requested) {
            if (item) item->OnAvatarFailedReceived(requested);
        });
}

void UIGiftFriendItem::RequestAvatarOfUser(const std::string& userId) {
    int size = 0;
    const std::string url =
        ServerConnection::Instance()->GetAvatarUrl(userId, size, ServerConnection::AvatarUrlSizeTier::Small);
    RequestAvatar(url, size);
}

void UIGiftFriendItem::RequestAvatarFromNetwork(const std::string& url) {
    RequestAvatar(url, ServerConnection::GetTextureSize(ServerConnection::AvatarUrlSizeTier::Default));
}

void UIGiftFriendItem::OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& requestedUrl) {
    if (requestedUrl == avatarUrl_) avatarImage->SetSprite(sprite);
}
