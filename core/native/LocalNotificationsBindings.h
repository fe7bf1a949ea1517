#pragma once
#include <string>

// Reminders that the phone shows while the game is closed. Other devices show none.
class LocalNotificationsBindings {
public:
    // In so many seconds; nothing happens for 0 and less. The phone has no use for `action`.
    static void Schedule(const std::string& group, const std::string& messageId, const std::string& text,
                         const std::string& action, int delay, const std::string& title);
    static void CancelAll();
};
