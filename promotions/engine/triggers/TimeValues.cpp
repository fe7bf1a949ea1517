#include "promotions/engine/triggers/TimeValues.h"

#include <algorithm>

#include "promotions/engine/config/ValueObject.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT("tessaron.promotionsystem.core.model", TimeVO, PromoVO, years, months, weeks, days, hours, minutes,
             seconds);
VALUE_OBJECT(kModelPackage, DateVO, PromoVO, year, month, day, hour, minute, second);

int64_t TimeUnits::toMiliseconds() const {
    constexpr int64_t kLongest = INT64_MAX / 1000;
    int64_t total = years * YEAR_IN_SECONDS + months * MONTH_IN_SECONDS + weeks * WEEK_IN_SECONDS +
                    days * DAY_IN_SECONDS + hours * HOUR_IN_SECONDS + minutes * MINUTE_IN_SECONDS + seconds;
    return std::clamp(total, -kLongest, kLongest) * 1000;
}

}  // namespace tessaron::promotionsystem
