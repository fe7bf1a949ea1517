#pragma once
// The picture of a friend on the map. A tap opens its group, or the friend's profile.
#include <memory>
#include <optional>
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "protocol/friend_info.h"
#include "protocol/friend_progress.h"

class UIFriendsGroup;
namespace engine {
class Sprite;
class SpriteRenderer;
}  // namespace engine

class UIFriendLabel : public engine::Component {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    // Set by the template. The second background may be left out.
    engine::Ref<engine::SpriteRenderer> bg1, bg2, avatarImage, loading;
    engine::Ref<engine::SpriteRenderer> mask;  // covers the picture's corners
    engine::Ref<engine::SpriteRenderer> plus;  // there are more friends behind it

    void Setup(UIFriendsGroup* parent, const vazizo::friend_progress& progress);
    bool IsVisible() const { return visible_; }
    void ToggleVisibility(bool visible);  // it fades
    void ToggleBg(bool round);
    void ToggleOtherFriends(bool value);

    void LoadAvatar();
    void SetupAvatarImage(const Picture& sprite, bool assign);  // sizes the image for it
    void OnAvatarReceived(const Picture& sprite, const std::string& url);
    void OnAvatarFailedReceived(const std::string& url);

    void OnShowCurrentPlayer();  // a tap
    void OnClickDown();

    void OnFrame() override;
    void OnDisable() override;

private:
    engine::Color TargetColor() const { return visible_ ? engine::Color{1, 1, 1, 1} : engine::Color{0, 0, 0, 0}; }
    void Tint(float share);
    engine::Routine Fade();

    engine::Ref<UIFriendsGroup> parent_;
    std::optional<vazizo::friend_info> currentFriend_;
    std::string avatarUrl_;
    bool visible_ = true;
};
