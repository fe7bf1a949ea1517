#pragma once
// A friend is online, or has just been.
#include "social/friends/UIFriendNotice.h"

namespace engine {
class Text;
}

class UIFriendOnlineNotice : public UIFriendNotice {
public:
    engine::Ref<engine::Text> tfUserName;

    void OnShow(std::shared_ptr<NotificationData> notice) override;

    void Signal_OnChallengeRelease();
    void Signal_OnCloseRelease();  // also drops the waiting notices
    void Signal_OnLaterRelease() { TakeAction(); }
    void Signal_OnDismissRelease();
    void OnBackButtonAction() { Signal_OnDismissRelease(); }

private:
    void OnExpired() override;
    void WhileWaiting() override;

    vazizo::friend_info data_;
};
