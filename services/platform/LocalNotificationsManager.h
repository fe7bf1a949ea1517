#pragma once
// Reminders that the phone shows while the game isn't running. They are scheduled when the game pauses, and cancelled
// when it resumes. On a desktop they are only written to the log.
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

    // Schedules one of the list. If it is due at night, it comes in the morning. With a negative delay it never comes.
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
