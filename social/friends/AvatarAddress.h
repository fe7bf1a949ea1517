#pragma once
// Where somebody's picture is, and how the cache keeps it.
#include <string>

#include "engine/scene/Ref.h"
#include "ui/shell/SpriteCacheManager.h"

struct AvatarAddress {
    enum class Size { Default, Small };

    std::string url;
    SpriteCacheManager::Category category = SpriteCacheManager::TEMPORARY_CATEGORY;
    int textureSize = 0;

    static AvatarAddress OfSelf();
    static AvatarAddress OfPlayer(const std::string& userId, const std::string& name, Size size);  // guests share one
    static AvatarAddress OfPicture(const std::string& url, Size size);
    // A small picture for a row. For players without an id on our server, it is their picture on the social network.
    static AvatarAddress OfListed(const std::string& userId, const std::string& facebookId, const std::string& name);

    // Calls the view's OnAvatarReceived, maybe at once, or OnAvatarFailedReceived, unless it has been destroyed.
    template <class View>
    void RequestFor(View* asking) const {
        const engine::Ref<View> view = asking;
        SpriteCacheManager::Instance()->GetSpriteFromCache(
            url, category, textureSize,
            [view](const SpriteCacheManager::Picture& picture, const std::string& address) {
                if (view) view->OnAvatarReceived(picture, address);
            },
            [view](const std::string& address) {
                if (view) view->OnAvatarFailedReceived(address);
            });
    }
};
