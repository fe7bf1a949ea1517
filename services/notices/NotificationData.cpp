#include "services/notices/NotificationData.h"

#include "app/Translate.h"
#include "progression/achievements/Achievement.h"

AchievementNotifData::AchievementNotifData(std::shared_ptr<Achievement> achievement, int priority, float timeout)
    : NotificationData(NotificationType::Achievement, priority, timeout), data(std::move(achievement)) {
    FollowLanguage();
}

void AchievementNotifData::FollowLanguage() {
    title = Translate(data->TagTitle);
    desc = data->Description(data->ObjectiveNear(data->GetLevel()));
}
