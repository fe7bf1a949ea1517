#include "services/platform/VazizoLocalNotifications.h"

#include <memory>

#include "app/GameManager.h"
#include "app/Translate.h"
#include "career/CareerManager.h"
#include "core/native/PluginsUtils.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/base/Math.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "net/ServerConnection.h"
#include "promotions/game/types.h"
#include "promotions/game/VazizoPromotions.h"
#include "services/platform/UnixTimeStampUtil.h"

DESCRIBE(VazizoLocalNotifications) {
    FIELDS(genericNotificationsScheduledDays);
}

static constexpr int kReminderHour = 3600, kReminderDay = 24 * kReminderHour;

static float SecondsUpTo(int most) {
    return static_cast<float>(engine::Random::Shared().Range(0, most + 1));
}

// At the event's startNotifCustomDate, if set; else at the first startNotifTime (local time of day) after the start;
// else at the start.
static float SecondsToStartNotification(const TimedSpecialEventDescription& event, float secsToStart) {
    if (event.startNotifCustomDate)
        return static_cast<float>((*event.startNotifCustomDate - engine::DateTime::UtcNow()).TotalSeconds());
    const std::vector<std::string> time = engine::Split(event.startNotifTime, ':');
    int hours = 0, minutes = 0;
    if (time.size() != 2 || !engine::Parse(time[0], hours) || !engine::Parse(time[1], minutes)) return secsToStart;
    const int64_t start =
        UnixTimeStampUtil::ConvertToLongSeconds(engine::DateTime::Now()) + engine::CeilToInt(secsToStart);
    const int64_t wait = int64_t{hours} * kReminderHour + int64_t{minutes} * 60 - start % kReminderDay;
    return secsToStart + static_cast<float>((wait + kReminderDay) % kReminderDay);
}

VazizoLocalNotifications* VazizoLocalNotifications::Instance() {
    return *engine::instanceOf<VazizoLocalNotifications>;
}

void VazizoLocalNotifications::OnCreate() {
    *engine::instanceOf<VazizoLocalNotifications> = this;
    engine::World::Keep(Owner());
}

// In the current language.
void VazizoLocalNotifications::FillLists() {
    const auto text = [](const char* id, const char* key) { return List{{id, Translate(key)}}; };
    genericLocalNotifications = {{id_reminder, Translate("reminder_pitch")},
                                 {id_reminder, Translate("reminder_rivals")}};
    freeCash_LocalNotifications = text(id_free_coins, "reminder_free_coins");
    dailyBonus_LocalNotifications = text(id_daily_spin, "reminder_daily_spin");
    competition_LocalNotifications = text(id_leaderboards, "reminder_leaderboards");
    career_FullLifes_LocalNotifications = text(id_career_full_matches, "reminder_full_lives");
    career_InfiniteMatches_LocalNotifications = text(id_career_infinite_matches, "reminder_infinite_matches");
    timedBagsReady_LocalNotifications = text(id_timed_bags_ready, "reminder_bag_ready");
    luckyShot_LocalNotifications = text(id_lucky_shot, "reminder_lucky_shot");
    welcomeBonus_LocalNotifications = text(id_welcome_bonus, "reminder_welcome_bonus");
}

void VazizoLocalNotifications::ScheduleIfAhead(const List& list, float seconds) {
    if (seconds > 0) ScheduleRandomNotification(list, engine::CeilToInt(seconds));
}

void VazizoLocalNotifications::ScheduleText(const std::string& id, const std::string& key, float seconds) {
    if (!key.empty()) ScheduleIfAhead({{id, Translate(key)}}, seconds);
}

void VazizoLocalNotifications::ScheduleNotifications() {
    if (!GameManager::Instance() || !*ServerConnection::initSessionStateArrived) return;
    FillLists();
    ScheduleRewardNotifications();
    ScheduleCareerNotifications();
    SchedulePromoNotifications();
    ScheduleSpecialEventNotifications();
    ScheduleIfAhead(competition_LocalNotifications, GameManager::Instance()->TimeToNextCompetitionNotification() +
                                                        SecondsUpTo(NotificationTimeOffset - 1));
    for (int day : genericNotificationsScheduledDays) {
        const notification_data reminder = GetRandomElementInList(genericLocalNotifications);
        ScheduleRandomNotification({{engine::Str(reminder.id, day), reminder.msg}}, day * kReminderDay);
    }
}

void VazizoLocalNotifications::ScheduleRewardNotifications() {
    const GameManager& game = *GameManager::Instance();
    ScheduleIfAhead(freeCash_LocalNotifications, game.TimeToNextFreeCoinsBonus());
    ScheduleIfAhead(dailyBonus_LocalNotifications, game.TimeToNextFreeSpin());
    if (game.CanSeeLuckyShot()) ScheduleIfAhead(luckyShot_LocalNotifications, game.TimeToNextFreeLS());
    if (game.CanSeeWelcomeBonus()) ScheduleIfAhead(welcomeBonus_LocalNotifications, game.TimeToNextWelcomeBonus());
    if (TimedBagManager* bags = TimedBagManager::Get(); bags->IsThereBagOpening())
        ScheduleIfAhead(timedBagsReady_LocalNotifications,
                        bags->TimeToOpeningBags() - PluginsUtils::GetNativeRealtimeSinceStartup());
}

void VazizoLocalNotifications::ScheduleCareerNotifications() {
    const CareerManager& career = *CareerManager::Instance();
    if (career.IsEndlessInfiniteMatchesActive()) return;
    if (career.IsInfiniteMatchesActive())
        ScheduleIfAhead(career_InfiniteMatches_LocalNotifications, career.CareerInfiniteMatchesElapsedTime());
    else
        ScheduleIfAhead(career_FullLifes_LocalNotifications, career.TimeToFullLifes());
}

void VazizoLocalNotifications::SchedulePromoNotifications() {
    using enum Brum_PromotionSystem::PromoNotification::NotificationType;
    const VazizoPromotions* promotions = VazizoPromotions::Instance();
    if (!promotions) return;
    for (const auto& [type, moment] :
         {std::pair{CloseToBegin, id_promo_before_begin}, {Active, id_promo_begin}, {CloseToEnd, id_promo_end}})
        for (int number = 0; const auto& note : promotions->GetNotifications(type))
            ScheduleText(engine::Str(id_promo, moment, number++), note.TextTag(),
                         static_cast<float>(note.SecondsDelay()));
}

void VazizoLocalNotifications::ScheduleEndOf(const ActiveEventState& state) {
    const SpecialEventDescription& event = *state.thisEvent;
    const auto hoursFromEnd = [&](int hours) {
        return state.secsToEndSession + static_cast<float>(hours * kReminderHour);
    };
    if (!state.IsWonForGood())
        ScheduleText(id_se_end, event.endPushTextId,
                     hoursFromEnd(-event.beforeEndNotifHours) - SecondsUpTo(event.beforeEndMaxPrevSecs));
    ScheduleText(id_se_end, event.afterEndPushTextId,
                 hoursFromEnd(event.afterEndNotifHours) + SecondsUpTo(event.afterEndDelaySecs));
}

void VazizoLocalNotifications::ScheduleSpecialEventNotifications() {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    if (!events) return;
    for (const std::shared_ptr<ActiveEventState>& state : {events->GetActiveEvent(true), events->GetNextEvent()}) {
        if (!state) continue;
        const auto* timed = dynamic_cast<const TimedSpecialEventDescription*>(state->thisEvent.get());
        if (timed && state->IsNotificable())
            ScheduleText(
                id_se_start, timed->startPushTextId,
                SecondsToStartNotification(*timed, state->secsToStart) + SecondsUpTo(timed->startNotifMaxDelaySec));
        if (state->thisEvent && state->IsInOngoingState(false)) ScheduleEndOf(*state);
    }
}
