#include "engine/scene/DateTime.h"

#include <chrono>

#include "engine/base/Math.h"
#include "engine/scene/Time.h"

namespace engine {

using std::chrono::days;
using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr int64_t kPerDay = 86400 * TimeSpan::kPerSecond;
constexpr int64_t kDaysToUnixEpoch = 719162;

TimeSpan TimeSpan::FromSeconds(double seconds) {
    return {RoundToInt64(seconds * kPerSecond)};
}

DateTime DateTime::UtcNow() {
    return {Time::UtcTicks(), DateKind::Utc};
}
DateTime DateTime::Now() {
    return {Time::LocalTicks(), DateKind::Local};
}

static int64_t Whole(int64_t ticks, int64_t unit) {  // rounded down
    return ticks / unit - (ticks % unit < 0);
}

DateTime::Parts DateTime::GetParts() const {
    int64_t day = Whole(ticks, kPerDay), milliseconds = (ticks - day * kPerDay) / TimeSpan::kPerMillisecond;
    sys_days date{days{day - kDaysToUnixEpoch}};
    year_month_day calendar{date};
    auto part = [&](int64_t unit, int64_t count) { return static_cast<int>(milliseconds / unit % count); };
    return {.year = static_cast<int>(calendar.year()),
            .month = static_cast<int>(static_cast<unsigned>(calendar.month())),
            .day = static_cast<int>(static_cast<unsigned>(calendar.day())),
            .hour = part(3'600'000, 24),
            .minute = part(60'000, 60),
            .second = part(1000, 60),
            .millisecond = part(1, 1000),
            .dayOfWeek = static_cast<int>(std::chrono::weekday{date}.c_encoding())};
}

bool DateTime::Make(const Parts& p, DateTime& date) {
    auto within = [](int value, int below) { return value >= 0 && value < below; };
    if (p.year < 1 || p.year > 9999 || p.month < 1 || p.day < 1) return false;
    year_month_day calendar{std::chrono::year{p.year}, std::chrono::month{static_cast<unsigned>(p.month)},
                            std::chrono::day{static_cast<unsigned>(p.day)}};
    if (!calendar.ok() || !within(p.hour, 24) || !within(p.minute, 60) || !within(p.second, 60) ||
        !within(p.millisecond, 1000))
        return false;
    int64_t day = sys_days{calendar}.time_since_epoch().count() + kDaysToUnixEpoch;
    int64_t milliseconds = ((p.hour * 60 + p.minute) * 60 + p.second) * int64_t{1000} + p.millisecond;
    date = {day * kPerDay + milliseconds * TimeSpan::kPerMillisecond};
    return true;
}

DateTime DateTime::Date() const {
    return {Whole(ticks, kPerDay) * kPerDay, kind};
}

static int64_t LocalOffset() {
    return RoundToInt64((DateTime::Now() - DateTime::UtcNow()).TotalSeconds()) * TimeSpan::kPerSecond;
}

DateTime DateTime::ToUniversal() const {
    return {kind == DateKind::Utc ? ticks : ticks - LocalOffset(), DateKind::Utc};
}
DateTime DateTime::ToLocal() const {
    return {kind == DateKind::Local ? ticks : ticks + LocalOffset(), DateKind::Local};
}

}  // namespace engine
