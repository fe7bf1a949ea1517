#pragma once
// Reminders that the phone shows while the game is away. They are scheduled when it pauses, and called off when it is
// back; on a desktop they only go to the log.
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "engine/scene/Component.h"

struct notification_data {
    std::string id, msg;
};

class LocalNotificationsManager : public engine::Component {
public:
    using List = std::vector<notification_data>;

    // One of them; what would come at night comes in the morning. Nothing for a negative delay.
    void ScheduleRandomNotification(const List& list, int secondsDelay);

    template <class T>
    static T GetRandomElementInList(const std::vector<T>& list) {
        if (list.empty()) return {};
        return list[static_cast<size_t>(engine::Random::Shared().Range(0, static_cast<int>(list.size())))];
    }

    void OnStart() override { CancelAll(); }
    void OnApplicationPause(bool paused) override;

protected:
    virtual void ScheduleNotifications() = 0;

private:
    void CancelAll();

    int movedToMorning_ = 0;
};
