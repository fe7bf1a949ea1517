#pragma once
// The game's reminders: of rewards and lives that are available again, of offers and cup events, and to play again.
#include "services/platform/LocalNotificationsManager.h"

class ActiveEventState;

class VazizoLocalNotifications : public LocalNotificationsManager {
public:
    static constexpr int NotificationTimeOffset = 3600;  // seconds: the competition reminder's longest random delay
    static constexpr const char* id_reminder = "reminder_";
    static constexpr const char* id_free_coins = "free_coins";
    static constexpr const char* id_daily_spin = "daily_spin";
    static constexpr const char* id_leaderboards = "leaderboards";
    static constexpr const char* id_career_infinite_matches = "career_infinite_matches";
    static constexpr const char* id_career_full_matches = "career_full_matches";
    static constexpr const char* id_timed_bags_ready = "timed_bags_ready";
    static constexpr const char* id_test = "test_";
    static constexpr const char* id_lucky_shot = "lucky_shot";
    static constexpr const char* id_welcome_bonus = "welcome_bonus";
    static constexpr const char* id_promo = "promo";
    static constexpr const char* id_promo_before_begin = "_before_begin_";
    static constexpr const char* id_promo_begin = "_begin_";
    static constexpr const char* id_promo_end = "_end_";
    static constexpr const char* id_se_start = "cup_event_start";
    static constexpr const char* id_se_end = "cup_event_end";

    static VazizoLocalNotifications* Instance();  // or nullptr

    // The texts of each occasion.
    List genericLocalNotifications, freeCash_LocalNotifications, dailyBonus_LocalNotifications,
        competition_LocalNotifications, promo_LocalNotifications, career_FullLifes_LocalNotifications,
        career_InfiniteMatches_LocalNotifications, timedBagsReady_LocalNotifications, luckyShot_LocalNotifications,
        welcomeBonus_LocalNotifications, testNotifications;
    std::vector<int> genericNotificationsScheduledDays;  // days after the player has left; set by the scene

    void OnCreate() override;
    void ScheduleCareerNotifications();

private:
    void ScheduleNotifications() override;
    void FillLists();
    void ScheduleIfAhead(const List& list, float seconds);
    void ScheduleText(const std::string& id, const std::string& key, float seconds);  // nothing without a key
    void ScheduleRewardNotifications();
    void SchedulePromoNotifications();
    void ScheduleSpecialEventNotifications();
    void ScheduleEndOf(const ActiveEventState& state);
};
