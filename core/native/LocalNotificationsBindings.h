#pragma once
#include <string>

// Reminders that the phone shows while the game is closed. Other devices show none.
class LocalNotificationsBindings {
public:
    // `delay` is in seconds; with 0 or less nothing is scheduled. `action` is ignored.
    static void Schedule(const std::string& group, const std::string& messageId, const std::string& text,
                         const std::string& action, int delay, const std::string& title);
    static void CancelAll();
};
