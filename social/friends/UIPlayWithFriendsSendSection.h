#pragma once
#include "engine/scene/Component.h"

// The section of the friends' page that leads to sending gifts, asking for them, and inviting.
class UIPlayWithFriendsSendSection : public engine::Component {
public:
    void Signal_OnSendClick();
    void Signal_OnRequestClick();
    void Signal_OnInviteClick();
};
