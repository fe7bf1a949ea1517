#pragma once
// What a row of the inbox and a cell of the send panel share: another player's avatar and name.
#include <string>

#include "engine/scene/Component.h"
#include "social/friends/AvatarAddress.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UIGiftFriendItem : public engine::Component {
public:
    engine::Ref<engine::UIImage> avatarImage;
    engine::Ref<engine::Text> tfUserName;

    void OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& requestedUrl);
    void OnAvatarFailedReceived(const std::string& /*requestedUrl*/) {}  // the default avatar stays

protected:
    // Shows the default avatar until the picture is loaded, and for an empty address.
    void RequestAvatar(const AvatarAddress& address);

private:
    std::string avatarUrl_;
};
