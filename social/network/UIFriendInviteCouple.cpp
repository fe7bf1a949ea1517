#include "social/network/UIFriendInviteCouple.h"

#include "engine/scene/Type.h"
#include "social/network/UIFriendInviteItem.h"

DESCRIBE(UIFriendInviteCouple) {
    FIELDS(FriendInviteItem1, FriendInviteItem2);
}
