#include "services/platform/VazizoLocalNotifications.h"

#include "career/CareerManager.h"
#include "core/native/LocalNotificationsBindings.h"
#include "engine/base/Log.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(VazizoLocalNotifications) {}

void LocalNotificationsManager::ScheduleRandomNotification(const List& list, int secondsDelay) {
    constexpr int kHour = 3600, kDay = 24 * kHour, kNightBegins = 22 * kHour, kMorning = 7 * kHour;
    constexpr int64_t kTicksPerSecond = 10'000'000;
    const notification_data chosen = GetRandomElementInList(list);
    if (chosen.msg.empty() || secondsDelay < 0) return;
    const auto timeOfDay = static_cast<int>((engine::Time::LocalTicks() / kTicksPerSecond + secondsDelay) % kDay);
    if (timeOfDay >= kNightBegins || timeOfDay < kMorning)
        secondsDelay += (kMorning - timeOfDay + kDay) % kDay + movedToMorning_++ * kHour / 2;
    engine::Log::Info(engine::Str("[LocalNotifications] ", chosen.id, " in ", secondsDelay, " s"));
    LocalNotificationsBindings::Schedule("reminders", chosen.id, chosen.msg, "View", secondsDelay, "Quibbleton");
}

VazizoLocalNotifications* VazizoLocalNotifications::Instance() {
    return *engine::instanceOf<VazizoLocalNotifications>;
}

void VazizoLocalNotifications::OnCreate() {
    *engine::instanceOf<VazizoLocalNotifications> = this;
    engine::World::Keep(Owner());
}

void VazizoLocalNotifications::ScheduleCareerNotifications() {
    const CareerManager& career = *CareerManager::Instance();
    if (career.IsEndlessInfiniteMatchesActive()) return;
    if (career.IsInfiniteMatchesActive())
        ScheduleRandomNotification(career_InfiniteMatches_LocalNotifications,
                                   engine::CeilToInt(career.CareerInfiniteMatchesElapsedTime()));
    else if (career.TimeToFullLifes() > 0)
        ScheduleRandomNotification(career_FullLifes_LocalNotifications, engine::CeilToInt(career.TimeToFullLifes()));
}
