#include "services/platform/LocalNotificationsManager.h"

#include <algorithm>

#include "core/native/LocalNotificationsBindings.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"

void LocalNotificationsManager::ScheduleRandomNotification(const List& list, int secondsDelay) {
    constexpr int kHour = 3600, kDay = 24 * kHour, kNightBegins = 22 * kHour, kMorning = 7 * kHour;
    constexpr int64_t kTicksPerSecond = 10'000'000;
    const notification_data chosen = GetRandomElementInList(list);
    if (chosen.msg.empty() || secondsDelay < 0) return;
    secondsDelay = std::min(secondsDelay, 365 * kDay);  // the server may send any time
    const auto timeOfDay = static_cast<int>((engine::Time::LocalTicks() / kTicksPerSecond + secondsDelay) % kDay);
    if (timeOfDay >= kNightBegins || timeOfDay < kMorning)
        secondsDelay += (kMorning - timeOfDay + kDay) % kDay + movedToMorning_++ * kHour / 2;
    engine::Log::Info(engine::Str("[LocalNotifications] ", chosen.id, " in ", secondsDelay, " s"));
    LocalNotificationsBindings::Schedule("reminders", chosen.id, chosen.msg, "View", secondsDelay, "Quibbleton");
}

void LocalNotificationsManager::CancelAll() {
    LocalNotificationsBindings::CancelAll();
    movedToMorning_ = 0;
}

void LocalNotificationsManager::OnApplicationPause(bool paused) {
    CancelAll();
    if (paused) ScheduleNotifications();
}
