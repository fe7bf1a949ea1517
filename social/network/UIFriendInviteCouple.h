#pragma once
#include "engine/scene/Component.h"

class UIFriendInviteItem;

// A row of UIFriendsInvitePanel: two people beside each other.
class UIFriendInviteCouple : public engine::Component {
public:
    engine::Ref<UIFriendInviteItem> FriendInviteItem1, FriendInviteItem2;
};
