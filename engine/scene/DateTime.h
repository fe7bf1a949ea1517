#pragma once
// Dates and spans of time, counted in ticks of 100 ns from the beginning of the year 1.
#include <compare>
#include <cstdint>

namespace engine {

struct TimeSpan {
    static constexpr int64_t kPerMillisecond = 10'000, kPerSecond = 1000 * kPerMillisecond;

    int64_t ticks = 0;

    static TimeSpan FromSeconds(double seconds);
    static constexpr TimeSpan FromMilliseconds(int64_t milliseconds) { return {milliseconds * kPerMillisecond}; }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / kPerSecond; }
    constexpr double TotalDays() const { return TotalSeconds() / 86400; }

    auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator+(TimeSpan o) const { return {ticks + o.ticks}; }
    constexpr TimeSpan operator-(TimeSpan o) const { return {ticks - o.ticks}; }
};

enum class DateKind { Unspecified, Utc, Local };

// A date with its time of day. Comparing and subtracting ignore the kind: local time isn't converted to UTC.
struct DateTime {
    int64_t ticks = 0;
    DateKind kind = DateKind::Unspecified;

    struct Parts {
        int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;
        int dayOfWeek = 1;  // 0 is Sunday
    };

    static DateTime UtcNow();  // of the device
    static DateTime Now();     // its local time
    static DateTime UnixEpoch() { return {621'355'968'000'000'000, DateKind::Utc}; }
    static bool Make(const Parts& parts, DateTime& date);  // false if there is no such date; ignores dayOfWeek

    Parts GetParts() const;
    DateTime Date() const;         // the start of its day
    DateTime ToUniversal() const;  // a date of unspecified kind counts as local
    DateTime ToLocal() const;      // a date of unspecified kind counts as UTC

    bool operator==(const DateTime& o) const { return ticks == o.ticks; }
    auto operator<=>(const DateTime& o) const { return ticks <=> o.ticks; }
    DateTime operator+(TimeSpan span) const { return {ticks + span.ticks, kind}; }
    DateTime operator-(TimeSpan span) const { return {ticks - span.ticks, kind}; }
    TimeSpan operator-(const DateTime& o) const { return {ticks - o.ticks}; }
};

}  // namespace engine
