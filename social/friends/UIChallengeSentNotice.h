#pragma once
// The player's challenge is on its way.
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
