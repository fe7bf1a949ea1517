#include "services/notices/Notification.h"

#include "engine/scene/Type.h"
#include "services/notices/NotificationsManager.h"

DESCRIBE(Notification) {}

void Notification::OnHide() {
    NotificationsManager::Instance()->OnNotificationEnd(std::shared_ptr(notificationData));
}
