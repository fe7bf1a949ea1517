#pragma once
// Base of the notices about a friend: they slide in with his face, stay for a while, and take one action at most. All
// of it goes by game time.
#include <string_view>

#include "services/notices/Notification.h"
#include "social/friends/AvatarAddress.h"

namespace engine {
class ClipPlayer;
class UIImage;
}  // namespace engine

class UIFriendNotice : public Notification {
public:
    // Set by the scene
    engine::Ref<engine::UIImage> avatarImage;
    engine::Ref<engine::ClipPlayer> Anim;

    void OnChangeTimeOut(float seconds) override;
    void Close();

    void OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& requestedUrl);
    void OnAvatarFailedReceived(const std::string& /*requestedUrl*/) {}

    void OnFrame() override;

protected:
    void Open(float seconds, const AvatarAddress& avatar, std::string_view sound);
    bool IsWaiting() const { return closingFor_ < 0; }
    bool TakeAction();  // of a button: a click, and the notice closes. False when it is closing already

    virtual void OnExpired() {}     // just before it closes
    virtual void WhileWaiting() {}  // each frame

private:
    std::string avatarUrl_;
    float timeout_ = 0, shownAt_ = 0;
    float closingFor_ = -1;  // seconds; below 0: it isn't
};
