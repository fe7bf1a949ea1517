#include <gtest/gtest.h>

#include "engine/base/Text.h"
#include "engine/scene/DateTime.h"
#include "engine/scene/Time.h"

namespace engine {

static std::string Show(const DateTime& date) {
    DateTime::Parts p = date.GetParts();
    return Str(p.year, "-", p.month, "-", p.day, " ", p.hour, ":", p.minute, ":", p.second, ".", p.millisecond, " day ",
               p.dayOfWeek);
}

TEST(DateTime, TheCalendarLeadsThereAndBack) {
    struct Case {
        int64_t ticks;
        const char* shown;
    };
    for (const Case& c : {Case{0, "1-1-1 0:0:0.0 day 1"},
                          {621'355'968'000'000'000, "1970-1-1 0:0:0.0 day 4"},
                          {638'448'479'991'230'000, "2024-2-29 23:59:59.123 day 4"}}) {
        DateTime date{c.ticks}, made;
        EXPECT_EQ(Show(date), c.shown);
        EXPECT_TRUE(DateTime::Make(date.GetParts(), made));
        EXPECT_EQ(made, date);
    }
    DateTime date;
    EXPECT_FALSE(DateTime::Make({2023, 2, 29}, date));
    EXPECT_FALSE(DateTime::Make({2023, 2, 28, 24}, date));
}

TEST(DateTime, LocalTimeIsThatOfTheDevice) {
    struct Tehran : ManualClock {
        int LocalOffsetSeconds() override { return 12600; }
    } clock;
    Time::UseClock(&clock);
    EXPECT_EQ((DateTime::Now() - DateTime::UtcNow()).TotalSeconds(), 12600);
    EXPECT_EQ(DateTime::Now().ToUniversal(), DateTime::UtcNow());
    EXPECT_EQ(DateTime::UtcNow().ToLocal(), DateTime::Now());
    EXPECT_EQ(DateTime::Now().ToLocal(), DateTime::Now());
    Time::UseClock(nullptr);
}

}  // namespace engine
