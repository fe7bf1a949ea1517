#pragma once
// The push message about a friend with which the player has opened the game. Call InvalidateData after acting on it.
#include <string>
#include <string_view>

#include "engine/scene/PerRun.h"

struct MatchRequestData {
    int TierId = 0;
    std::string HostId, UserId;
};

class FriendsRemoteNotifications {
public:
    enum class Type { FriendOnline, Challenge, FriendsGift, Unknown };

    static inline engine::PerRun<bool> DidReceiveNotification;
    static inline engine::PerRun<std::string> SenderUserId, SenderDisplayName;
    static inline engine::PerRun<int> ReceivedTierId{-1};
    static inline engine::PerRun<Type> ReceivedType{Type::Unknown};

    static void Analyze();  // asks the phone
    static Type GetNotificationType();
    static MatchRequestData MatchData() { return {*ReceivedTierId, *SenderUserId, *SenderUserId}; }
    static bool IsFriendsGiftNotificationAvailable();
    static void InvalidateData();  // on the phone too
    static void Clear();
    static void SetTestNotif();
    static void Log(std::string_view /*text*/) {}
};
