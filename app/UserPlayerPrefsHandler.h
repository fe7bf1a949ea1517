#pragma once
// What the game remembers for each player on this device.
#include "core/Manager.h"

class UserPlayerPrefsHandler : public Manager<UserPlayerPrefsHandler> {
public:
    void ReloadNewItemsList();  // those of the player who is signed in now
    int GetNewItemsCount() const;  // that he hasn't looked at yet
    bool GuestFriendBadgeShown() const;
    void SetGuestFriendBadgeShown(bool shown);
};
