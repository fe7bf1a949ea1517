#pragma once
// Reminders that the phone shows while the game is closed.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

struct notification_data {
    std::string id, msg;
};

class LocalNotificationsManager : public engine::Component {
public:
    // One of them; what would come at night comes in the morning.
    void ScheduleRandomNotification(const std::vector<notification_data>& list, int secondsDelay);
};

class VazizoLocalNotifications : public LocalNotificationsManager {
public:
    static VazizoLocalNotifications* Instance();  // or none

    void ScheduleCareerNotifications();
};
