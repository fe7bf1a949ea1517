#pragma once
// Base of the notices about a friend: they show his avatar, and take one action at most.
#include <string>
#include <string_view>

#include "services/notices/SlidingNotice.h"
#include "social/friends/AvatarAddress.h"

namespace engine {
class UIImage;
}

class UIFriendNotice : public SlidingNotice {
public:
    engine::Ref<engine::UIImage> avatarImage;  // set by the scene

    UIFriendNotice();

    void OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& requestedUrl);
    void OnAvatarFailedReceived(const std::string& /*requestedUrl*/) {}

protected:
    void Open(float seconds, const AvatarAddress& avatar, std::string_view sound);

private:
    std::string avatarUrl_;
};
