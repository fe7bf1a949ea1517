#pragma once
#include "promotions/engine/config/PromoVO.h"

namespace tessaron::promotionsystem {

// A length of time. A month is always 31 days and a year 365.
struct TimeUnits {
    static constexpr int64_t MINUTE_IN_SECONDS = 60, HOUR_IN_SECONDS = 3600, DAY_IN_SECONDS = 86400;
    static constexpr int64_t WEEK_IN_SECONDS = 7 * DAY_IN_SECONDS, MONTH_IN_SECONDS = 31 * DAY_IN_SECONDS;
    static constexpr int64_t YEAR_IN_SECONDS = 365 * DAY_IN_SECONDS;

    int years = 0, months = 0, weeks = 0, days = 0, hours = 0, minutes = 0, seconds = 0;

    int64_t toMiliseconds() const;
};

// A pattern of dates. A free field takes its value from the current time; the second is never free.
struct DatePattern {
    int year = 0, month = 0, day = 0;  // 0: free
    int hour = -1, minute = -1;        // -1: free
    int second = 0;
};

class TimeVO : public PromoVO, public TimeUnits {};
class DateVO : public PromoVO, public DatePattern {};

}  // namespace tessaron::promotionsystem
