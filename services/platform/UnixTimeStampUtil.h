#pragma once
#include <cmath>
#include <cstdint>

#include "engine/scene/DateTime.h"

// Time since 1970 in the date's own time zone: it is not converted to UTC.
class UnixTimeStampUtil {
public:
    static int64_t ConvertToLongSeconds(engine::DateTime date) { return std::llrint(Seconds(date)); }
    static double Convert(engine::DateTime date) { return Seconds(date) * 1000; }  // milliseconds

private:
    static double Seconds(engine::DateTime date) { return (date - engine::DateTime::UnixEpoch()).TotalSeconds(); }
};
