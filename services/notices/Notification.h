#pragma once
// Base of the views that show a notice; NotificationsManager has one for each type.
#include <memory>

#include "engine/scene/Component.h"
#include "services/notices/NotificationData.h"

class Notification : public engine::Component {
public:
    std::shared_ptr<NotificationData> notificationData;

    virtual void OnShow(std::shared_ptr<NotificationData> data) { notificationData = std::move(data); }
    virtual void OnChangeTimeOut(float seconds) { notificationData->timeout = seconds; }
    void OnHide();  // lets the next notice show
};
