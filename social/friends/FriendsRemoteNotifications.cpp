#include "social/friends/FriendsRemoteNotifications.h"

#include "core/native/PluginsUtils.h"

void FriendsRemoteNotifications::Analyze() {
    Clear();
    if (!PluginsUtils::GetRemoteNotificationDataIsAvailable()) return;
    const Type type = *ReceivedType = GetNotificationType();
    if (type == Type::Unknown) return;
    *DidReceiveNotification = true;
    *SenderUserId = PluginsUtils::GetRemoteNotificationRecipientId();
    if (type != Type::FriendOnline) *SenderDisplayName = PluginsUtils::GetRemoteNotificationRecipientName();
    if (type == Type::Challenge) *ReceivedTierId = PluginsUtils::GetRemoteNotificationTierId();
}

FriendsRemoteNotifications::Type FriendsRemoteNotifications::GetNotificationType() {
    const std::string name = PluginsUtils::GetRemoteNotificationType();
    if (name == "friend_online") return Type::FriendOnline;
    if (name == "challenge") return Type::Challenge;
    return name == "friends_gift" ? Type::FriendsGift : Type::Unknown;
}

bool FriendsRemoteNotifications::IsFriendsGiftNotificationAvailable() {
    return *ReceivedType == Type::FriendsGift && !SenderUserId->empty();
}

void FriendsRemoteNotifications::InvalidateData() {
    Clear();
    PluginsUtils::InvalidateRemoteNotificationData();
}

void FriendsRemoteNotifications::Clear() {
    *DidReceiveNotification = false;
    *SenderUserId = *SenderDisplayName = "";
    *ReceivedTierId = -1;
    *ReceivedType = Type::Unknown;
}

void FriendsRemoteNotifications::SetTestNotif() {
    Clear();
    *DidReceiveNotification = true;
    *SenderUserId = "userid";
    *ReceivedType = Type::FriendsGift;
}
