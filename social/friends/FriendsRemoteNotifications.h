#pragma once
// Push messages about friends.

class FriendsRemoteNotifications {
public:
    static void Analyze();  // reads the one that brought the player here
    static bool IsFriendsGiftNotificationAvailable();
    static void InvalidateData();
};
