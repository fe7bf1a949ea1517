#include "promotions/engine/triggers/DateUtils.h"

#include <algorithm>
#include <array>

#include "engine/base/Math.h"
#include "promotions/engine/triggers/TimeValues.h"

namespace tessaron::promotionsystem {
namespace {

enum CalendarField { kYear, kMonth, kDay, kHour, kMinute, kSecond, kCalendarFields };
using Moment = std::array<int64_t, kCalendarFields>;

int DaysInMonth(int64_t year, int64_t month) {
    if (month == 2) return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0) ? 29 : 28;
    return month == 4 || month == 6 || month == 9 || month == 11 ? 30 : 31;
}

double TimeOf(const Moment& moment) {
    auto field = [&](CalendarField which) { return static_cast<int>(moment[which]); };
    Date date;
    bool exists =
        Date::Make({field(kYear), field(kMonth), field(kDay), field(kHour), field(kMinute), field(kSecond)}, date);
    return exists ? DateUtils::getUnixTimestamp(date) : kNoTime;
}

}  // namespace

double DateUtils::getUnixTimestamp(Date date) {
    constexpr int64_t kSecond = engine::TimeSpan::kPerSecond;
    return static_cast<double>(date.ticks / kSecond - epochTicks.ticks / kSecond) * 1000;
}

Date DateUtils::fromTime(double t) {
    constexpr int64_t kFirst = -62'135'596'800'000, kLast = 253'402'300'799'999;
    return epochTicks + engine::TimeSpan::FromMilliseconds(std::clamp(engine::ToInt64(t), kFirst, kLast));
}

double DateUtils::getNextDateForParams(double currentTimestamp, const DatePattern& parameters) {
    constexpr Moment kFree = {0, 0, 0, -1, -1}, kLowest = {1, 1, 1, 0, 0};
    const Date::Parts parts = fromTime(currentTimestamp).GetParts();
    const Moment now = {parts.year, parts.month, parts.day, parts.hour, parts.minute, parts.second};
    const Moment pattern = {parameters.year, parameters.month,  parameters.day,
                            parameters.hour, parameters.minute, parameters.second};

    auto isFree = [&](int field) { return field != kSecond && pattern[field] == kFree[field]; };
    auto isBehindFrom = [&](int field) {
        for (; field < kCalendarFields && !isFree(field); ++field)
            if (pattern[field] != now[field]) return pattern[field] < now[field];
        return false;
    };

    // A free field increases by one if the fixed fields right below it have passed.
    Moment next;
    for (int field = kYear; field < kCalendarFields; ++field)
        next[field] = isFree(field) ? now[field] + isBehindFrom(field + 1) : pattern[field];
    if (std::lexicographical_compare(next.begin(), next.begin() + kSecond, now.begin(), now.begin() + kSecond))
        return kNoTime;

    for (int field = kMinute; field > kYear; --field) {
        const Moment highest = {0, 12, DaysInMonth(next[kYear], next[kMonth]), 23, 59};
        if (next[field] <= highest[field]) continue;
        if (!isFree(field - 1)) return kNoTime;
        next[field] = kLowest[field];
        ++next[field - 1];
    }
    return TimeOf(next);
}

}  // namespace tessaron::promotionsystem
