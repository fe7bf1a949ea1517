#pragma once
// Somebody who can be invited, with a checkbox.
#include "services/platform/FacebookManager.h"
#include "social/friends/AvatarAddress.h"

class UIToggleGameObjectSwapper;
namespace engine {
class Button;
class Text;
class UIImage;
}  // namespace engine

class UIFriendInviteItem : public engine::Component {
public:
    // Set by the template
    engine::Ref<engine::UIImage> avatarImage;
    engine::Ref<engine::Text> tfUserName;
    engine::Ref<UIToggleGameObjectSwapper> check;
    engine::Ref<engine::Button> button;  // of the checkbox

    void Setup(const FacebookUser& facebookUserData, bool checkOn);
    void SetCheckActive(bool value);
    const FacebookUser& GetFacebookUserData() const { return user_; }

    void OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& requestedUrl);
    void OnAvatarFailedReceived(const std::string& /*requestedUrl*/) {}

    void Signal_OnSwitch(bool isOn);

private:
    FacebookUser user_;
};
