#pragma once
// What a row of the inbox and a cell of the send panel share: another player's face and name.
#include <string>

#include "engine/scene/Component.h"
#include "ui/shell/SpriteCacheManager.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UIGiftFriendItem : public engine::Component {
public:
    engine::Ref<engine::UIImage> avatarImage;
    engine::Ref<engine::Text> tfUserName;

    void OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& requestedUrl);
    void OnAvatarFailedReceived(const std::string& /*requestedUrl*/) {}  // the default face stays

protected:
    static bool IsGuest(const std::string& displayName);
    static std::string CutName(const std::string& displayName);  // without what the server has appended
    void ShowName(const std::string& name);

    // The default face shows until the picture is here, and for an empty address.
    void RequestAvatar(const std::string& url, int textureSize,
                       SpriteCacheManager::Category category = SpriteCacheManager::TEMPORARY_CATEGORY);
    void RequestAvatarOfUser(const std::string& userId);
    void RequestAvatarFromNetwork(const std::string& url);

private:
    std::string avatarUrl_;
};
