#pragma once
// Shows small notices one at a time, each in the view of its type.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "services/notices/NotificationData.h"

class Notification;

class NotificationsManager : public engine::Component {
public:
    using Notice = std::shared_ptr<NotificationData>;
    enum class Reason { None, TooOld, NotNow };

    std::vector<engine::Ref<Notification>> views;  // by type; notices of a type without one are dropped

    static NotificationsManager* Instance();  // or none

    void EnqueueNotification(Notice data);  // a priority above 4 pushes a lesser one off the screen
    bool IsShowingNotificationOfType(NotificationType type) const;
    void RemoveNotificationsOfType(NotificationType type);
    void RemoveNotification(const Notice& data);
    void OnNotificationEnd(const Notice& data);
    std::vector<Notice> TakePending(NotificationType type);  // the next one first; they won't be shown by themselves
    void OnStateChanged();                                   // drops what may no longer show

    bool CanShowChallengeRequest(const FriendsChallengesRequestData& request, Reason& reason) const;
    bool CanShowFriendOnline(Reason& reason) const;

    void OnCreate() override;
    void OnFrame() override;

private:
    Notification* ViewOf(NotificationType type) const;
    void ShowNext();

    std::vector<Notice> pendingNotifications_;  // by priority, then by age: the last one is next
    Notice currentNotification_;
};
