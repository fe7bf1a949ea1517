#pragma once
// The contents of the small notices at the screen's edge.
#include <memory>
#include <string>
#include <utility>

#include "protocol/friend_info.h"

struct Achievement;
struct FriendsChallengesRequestData;
namespace engine {
class Sprite;
}

enum class NotificationType { Achievement, FriendChallange, FriendOnline, ChallangeSent, SpecialEvent };

struct NotificationData {
    NotificationType type;
    int priority;   // higher is more urgent
    float timeout;  // seconds; not used: each view has a duration of its own

    NotificationData(NotificationType type, int priority, float timeout)
        : type(type), priority(priority), timeout(timeout) {}
    virtual ~NotificationData() = default;
};

struct AchievementNotifData : NotificationData {
    std::shared_ptr<Achievement> data;
    std::string title, desc;  // translated

    AchievementNotifData(std::shared_ptr<Achievement> achievement, int priority, float timeout);
    void FollowLanguage();
};

struct FriendChallangeNotifData : NotificationData {
    std::shared_ptr<FriendsChallengesRequestData> data;

    FriendChallangeNotifData(std::shared_ptr<FriendsChallengesRequestData> request, int priority, float timeout)
        : NotificationData(NotificationType::FriendChallange, priority, timeout), data(std::move(request)) {}
};

struct FirendOnlineNotifData : NotificationData {
    vazizo::friend_info data;

    FirendOnlineNotifData(vazizo::friend_info info, int priority, float timeout)
        : NotificationData(NotificationType::FriendOnline, priority, timeout), data(std::move(info)) {}
};

struct ChallangeSentNotifData : NotificationData {
    vazizo::friend_info data;

    ChallangeSentNotifData(vazizo::friend_info info, int priority, float timeout)
        : NotificationData(NotificationType::ChallangeSent, priority, timeout), data(std::move(info)) {}
};

struct SpecialEventNotifData : NotificationData {
    std::string titleId, descId;  // text keys
    std::shared_ptr<const engine::Sprite> texture;

    SpecialEventNotifData(std::string title, std::string desc, std::shared_ptr<const engine::Sprite> picture,
                          int priority, float timeout)
        : NotificationData(NotificationType::SpecialEvent, priority, timeout),
          titleId(std::move(title)),
          descId(std::move(desc)),
          texture(std::move(picture)) {}
};
