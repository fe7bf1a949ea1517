#pragma once
// The notice that the player's challenge was sent.
#include "social/friends/UIFriendNotice.h"

namespace engine {
class Text;
}

class UIChallengeSentNotice : public UIFriendNotice {
public:
    engine::Ref<engine::Text> tfUserName;

    void OnShow(std::shared_ptr<NotificationData> notice) override;
    void Signal_OnDismissRelease();
    void OnBackButtonAction() { Signal_OnDismissRelease(); }
};
