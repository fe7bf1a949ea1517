#pragma once
// Dates as engine time, and the next moment that fits a pattern.
#include "promotions/engine/config/PropertyList.h"

namespace tessaron::promotionsystem {

struct DatePattern;

struct DateUtils {
    static inline const Date epochTicks = Date::UnixEpoch();

    static double getUnixTimestamp(Date date);  // whole seconds, as engine time
    static Date fromTime(double t);             // within the years 1 to 9999

    // The pattern's next moment from that time on, or -1. If no field is free, the moment counts until its minute ends.
    // Free fields keep their current values where possible: at 9:50, "hour 10" is 10:50.
    static double getNextDateForParams(double currentTimestamp, const DatePattern& parameters);
};

}  // namespace tessaron::promotionsystem
