#pragma once
// The picture of a friend who is ahead of the chapter in view, or behind it. It shows once the picture is loaded.
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "protocol/friend_info.h"
#include "protocol/friend_progress.h"

namespace engine {
class UIImage;
}

class UICareerFriend : public engine::Component {
public:
    engine::Ref<engine::UIImage> avatarImage;
    engine::Ref<engine::SceneObject> loadingAvatar;

    void Setup(const vazizo::friend_progress& progress);  // hidden for somebody who is no friend
    const vazizo::friend_info* GetFriendInfo() const { return friendInfo_ ? &*friendInfo_ : nullptr; }
    void Signal_OnItemRelease();
    void Signal_OnClick();

    void OnFrame() override;

private:
    void RequestAvatar();

    std::optional<vazizo::friend_info> friendInfo_;
    std::string avatarUrl_;
};
