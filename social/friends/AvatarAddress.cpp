#include "social/friends/AvatarAddress.h"

#include "app/PlayerData.h"
#include "net/ServerConnection.h"
#include "services/platform/FacebookManager.h"
#include "social/friends/FriendRules.h"

static ServerConnection::AvatarUrlSizeTier TierOfSize(AvatarAddress::Size size) {
    using Tier = ServerConnection::AvatarUrlSizeTier;
    return size == AvatarAddress::Size::Small ? Tier::Small : Tier::Default;
}

AvatarAddress AvatarAddress::OfPicture(const std::string& url, Size size) {
    return {url, SpriteCacheManager::TEMPORARY_CATEGORY, ServerConnection::GetTextureSize(TierOfSize(size))};
}

AvatarAddress AvatarAddress::OfSelf() {
    const PlayerData::UserData& user = PlayerData::Instance()->userData;
    AvatarAddress address = OfPlayer(user.id, user.user_name, Size::Default);
    address.category = SpriteCacheManager::PERMANENT_CATEGORY;
    return address;
}

AvatarAddress AvatarAddress::OfPlayer(const std::string& userId, const std::string& name, Size size) {
    AvatarAddress address = OfPicture(ServerConnection::GetDefaultAvatarUrl(), size);
    if (social::IsGuestName(name))
        address.category = SpriteCacheManager::PERMANENT_CATEGORY;
    else
        address.url = ServerConnection::Instance()->GetAvatarUrl(userId, address.textureSize, TierOfSize(size));
    return address;
}

AvatarAddress AvatarAddress::OfListed(const std::string& userId, const std::string& facebookId,
                                      const std::string& name) {
    if (!userId.empty()) return OfPlayer(userId, name, Size::Small);
    return OfPicture(FacebookUtil::GetGraphApiPictureUrl(facebookId, 128), Size::Small);
}
