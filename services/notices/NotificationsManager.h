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

    std::vector<engine::Ref<Notification>> views;  // indexed by NotificationType; a notice without a view is dropped

    static NotificationsManager* Instance();  // or nullptr

    void EnqueueNotification(Notice data);  // a priority of 5 or more replaces a shown notice of 4 or less
    bool IsShowingNotificationOfType(NotificationType type) const;
    void RemoveNotificationsOfType(NotificationType type);
    void RemoveNotification(const Notice& data);
    void OnNotificationEnd(const Notice& data);
    std::vector<Notice> TakePending(NotificationType type);  // removes them from the queue; the next one comes first
    void OnStateChanged();                                   // removes notices that may no longer show

    bool CanShowChallengeRequest(const FriendsChallengesRequestData& request, Reason& reason) const;
    bool CanShowFriendOnline(Reason& reason) const;

    void OnCreate() override;
    void OnFrame() override;

private:
    Notification* ViewOf(NotificationType type) const;
    void ShowNext();

    std::vector<Notice> pendingNotifications_;  // sorted by priority, then by arrival; the last one shows next
    Notice currentNotification_;
};
