#include "services/notices/NotificationsManager.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "engine/scene/Type.h"
#include "progression/minigames/LuckyShotManager.h"
#include "services/notices/Notification.h"
#include "social/friends/FriendsChallengesRequestData.h"
#include "ui/Show.h"

DESCRIBE(NotificationsManager) {
    FIELDS(views);
}

NotificationsManager* NotificationsManager::Instance() {
    return *engine::instanceOf<NotificationsManager>;
}

void NotificationsManager::OnCreate() {
    *engine::instanceOf<NotificationsManager> = this;
}

Notification* NotificationsManager::ViewOf(NotificationType type) const {
    const auto place = static_cast<size_t>(type);
    return place < views.size() ? views[place].Get() : nullptr;
}

// --- The queue

// The highest priority is shown first; of equal ones the newest. Only an urgent notice replaces the one that is shown.
void NotificationsManager::EnqueueNotification(Notice data) {
    constexpr int kLeastUrgent = 5;
    if (!ViewOf(data->type)) return;
    const bool pushes =
        currentNotification_ && data->priority >= kLeastUrgent && currentNotification_->priority < kLeastUrgent;
    const auto place = std::ranges::upper_bound(pendingNotifications_, data->priority, {}, &NotificationData::priority);
    pendingNotifications_.insert(place, std::move(data));
    if (pushes) ViewOf(currentNotification_->type)->OnHide();
    if (!currentNotification_) ShowNext();
}

void NotificationsManager::ShowNext() {
    currentNotification_ = pendingNotifications_.empty() ? nullptr : pendingNotifications_.back();
    Notification* shown = currentNotification_ ? ViewOf(currentNotification_->type) : nullptr;
    for (Notification* view : views) Show(view, view == shown);
    if (!shown) return;
    pendingNotifications_.pop_back();
    shown->OnShow(currentNotification_);
}

// UIRoot may have hidden the view together with all panels.
void NotificationsManager::OnFrame() {
    if (currentNotification_ && !ViewOf(currentNotification_->type)->Owner().IsActiveSelf()) ShowNext();
}

void NotificationsManager::OnNotificationEnd(const Notice& data) {
    if (!currentNotification_ || currentNotification_ == data) ShowNext();
}

bool NotificationsManager::IsShowingNotificationOfType(NotificationType type) const {
    return currentNotification_ && currentNotification_->type == type;
}

void NotificationsManager::RemoveNotificationsOfType(NotificationType type) {
    std::erase_if(pendingNotifications_, [&](const Notice& notice) { return notice->type == type; });
    if (IsShowingNotificationOfType(type)) ViewOf(type)->OnChangeTimeOut(0);
}

void NotificationsManager::RemoveNotification(const Notice& data) {
    if (data && data == currentNotification_)
        ViewOf(data->type)->OnHide();
    else
        std::erase(pendingNotifications_, data);
}

std::vector<NotificationsManager::Notice> NotificationsManager::TakePending(NotificationType type) {
    const auto others = std::stable_partition(pendingNotifications_.begin(), pendingNotifications_.end(),
                                              [&](const Notice& notice) { return notice->type != type; });
    std::vector<Notice> taken(others, pendingNotifications_.end());
    pendingNotifications_.erase(others, pendingNotifications_.end());
    std::ranges::reverse(taken);
    return taken;
}

// --- Which notices may show

bool NotificationsManager::CanShowChallengeRequest(const FriendsChallengesRequestData& request, Reason& reason) const {
    constexpr double kOldest = 60;  // seconds
    const double age = (PlayerData::currentServerUnixTimestamp() - request.receivedTime) / 1000;
    const bool isBusy = !GameManager::Instance()->IsOffgame() &&
                        (request.onlyOffgame || !LuckyShotManager::Instance() || LuckyShotManager::Running());
    reason = age > kOldest ? Reason::TooOld : isBusy ? Reason::NotNow : Reason::None;
    return reason == Reason::None;
}

bool NotificationsManager::CanShowFriendOnline(Reason& reason) const {
    reason = GameManager::Instance()->IsOffgame() ? Reason::None : Reason::NotNow;
    return reason == Reason::None;
}

void NotificationsManager::OnStateChanged() {
    using enum NotificationType;
    if (IsShowingNotificationOfType(FriendOnline) && !GameManager::Instance()->IsOffgame())
        RemoveNotificationsOfType(FriendOnline);
    if (IsShowingNotificationOfType(FriendChallange) && LuckyShotManager::Running())
        RemoveNotificationsOfType(FriendChallange);
}
