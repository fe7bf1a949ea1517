#include <gtest/gtest.h>

#include "app/GameUtils.h"

namespace {

using engine::DateTime;

DateTime Date(int year, int month, int day, int hour, int minute = 0) {
    DateTime date;
    EXPECT_TRUE(DateTime::Make({year, month, day, hour, minute}, date));
    return date;
}

TEST(GameUtils, StoredDatesAreReadBack) {
    DateTime date = Date(2024, 3, 7, 9, 5), read;
    EXPECT_EQ(GameUtils::DateTimeToDateStr(date), "2024_3_7_9_5");
    for (const char* text : {"2024_3_7_9_5", "۲۰۲۴_۳_۷_۹_۵", "2024-03-07T09:05:00", "03/07/2024 09:05"}) {
        EXPECT_TRUE(GameUtils::TryParseStoredDateTime(text, read)) << text;
        EXPECT_EQ(read, date) << text;
    }
    for (const char* text : {"", "2024_3_7", "2024_13_7_9_5", "2024_3_x_9_5", "yesterday"})
        EXPECT_FALSE(GameUtils::TryParseStoredDateTime(text, read)) << text;
    EXPECT_EQ(GameUtils::GetDateTimeFromUnixTimestamp(GameUtils::GetUnixTimestampFromDateTime(date)), date);
}

TEST(GameUtils, DaysPassOverNight) {
    DateTime start = Date(2024, 3, 7, 10);
    EXPECT_EQ(GameUtils::ComputeDayPassed(Date(2024, 3, 7, 23), start), 0);
    EXPECT_EQ(GameUtils::ComputeDayPassed(Date(2024, 3, 8, 1), start), 1);
    EXPECT_EQ(GameUtils::ComputeDayPassed(Date(2024, 3, 8, 11), start), 1);
    EXPECT_EQ(GameUtils::ComputeDayPassed(Date(2024, 3, 9, 9), start), 2);
}

TEST(GameUtils, NumbersInAllDigits) {
    struct Case {
        const char* text;
        bool good;
        double value;
    };
    for (const Case& c : {Case{"۱۲٫۵", true, 12.5},
                          {"١٬٠٠٠", true, 1000},
                          {"3,5", true, 3.5},
                          {" -2.25 ", true, -2.25},
                          {"", false, 0},
                          {"three", false, 0}}) {
        double value = 7;
        EXPECT_EQ(GameUtils::TryParseCultureLooseDouble(c.text, value), c.good) << c.text;
        EXPECT_EQ(value, c.value) << c.text;
    }
}

TEST(GameUtils, ShufflingLeavesNothingInItsPlace) {
    for (int round = 0; round < 20; ++round) {
        std::vector<int> numbers{0, 1, 2, 3, 4};
        GameUtils::Shuffle(numbers);
        for (int i = 0; i < 5; ++i) EXPECT_NE(numbers[static_cast<size_t>(i)], i);
    }
}

}  // namespace
