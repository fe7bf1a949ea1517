#include <gtest/gtest.h>

#include "core/CoreUtils.h"
#include "core/text/Asserts.h"
#include "core/text/ExceptionExtensions.h"
#include "core/text/StringExtensions.h"
#include "core/text/StringUtils.h"
#include "core/text/VoskLog.h"
#include "engine/scene/Type.h"

using Vosk::Core::StringUtils;

TEST(StringUtils, WritesNumbersForThePlayer) {
    EXPECT_EQ(StringUtils::FormatGroupSeparator(1234567), "1,234,567");
    EXPECT_EQ(StringUtils::FormatGroupSeparator(999), "999");
    EXPECT_EQ(StringUtils::FormatGroupSeparator(-123456, " "), "-123 456");
    EXPECT_EQ(StringUtils::FormatGroupSeparator(~uint64_t{0}), "18,446,744,073,709,551,615");
    struct Case {
        int number;
        const char* pattern;
        const char* text;
    } cases[] = {{999, "F2", "999"},        {1500, "F2", "1,50K"},       {1125, "F2", "1,13K"},
                 {1000000, "F2", "1,00M"},  {12345678, "F3", "12,346M"}, {-5000, "F2", "-5000"},
                 {999999, "F2", "1000,00K"}};
    for (const Case& c : cases) EXPECT_EQ(StringUtils::FormatGroupSeparatorMK(c.number, c.pattern), c.text);

    StringUtils::IsPersianLanguageCheck = [] { return true; };
    EXPECT_EQ(StringUtils::FormatGroupSeparator(1234567), "1234567");
    EXPECT_EQ(StringUtils::FormatGroupSeparatorMK(1500, "F2"), "1.50K");
    StringUtils::IsPersianLanguageCheck = nullptr;
}

TEST(StringUtils, WritesTimesAndColors) {
    EXPECT_EQ(StringUtils::MillisecondsToTime(125.5f, true), "02:05:50");
    EXPECT_EQ(StringUtils::MillisecondsToTime(-3, false), "00:00");
    EXPECT_EQ(StringUtils::MillisecondsToTime(3725, false), "62:05");
    EXPECT_EQ(StringUtils::MillisecondsToHours(3725, true), "01:02:05");
    EXPECT_EQ(StringUtils::GetHexColorString({1, 0.5f, 0, 1}), "#FF7F00");
}

TEST(StringExtensions, ReadsSeparatedValues) {
    using Strings = std::vector<std::string>;
    EXPECT_EQ(StringExtensions::GetStringsFromCSV("a,, b", ',', false), (Strings{"a", " b"}));
    EXPECT_EQ(StringExtensions::GetStringsFromCSV("a, ,b", ',', true), (Strings{"a", "", "b"}));
    EXPECT_EQ(StringExtensions::GetIntsFromCSV("1, x,3", ','), (std::vector<int>{1, 3}));
    EXPECT_EQ(StringExtensions::GetStringDictionaryFromCNCSV("k:a:b;k:c;x;;l:", ':', ';'),
              (std::map<std::string, std::string>{{"k", "ab"}, {"l", ""}}));
    EXPECT_EQ(StringExtensions::AddCSVValue("", 5, ','), "5");
    EXPECT_EQ(StringExtensions::AddCSVValue("4", 5, ','), "4,5");
    EXPECT_EQ(StringExtensions::N_IndexOf("a,b,c", ',', 2), 3);
    EXPECT_EQ(StringExtensions::N_IndexOf("a,b", ',', 0), 1);
    EXPECT_EQ(StringExtensions::N_IndexOf("ab", ',', 1), -1);
    EXPECT_EQ(StringExtensions::CountChars("سلام، خوبی؟ a,b", "،,"), 2);
    EXPECT_EQ(StringExtensions::Capitalize("éclair"), "Éclair");
    EXPECT_EQ(StringExtensions::Capitalize(""), "");
}

TEST(Asserts, TellWhereTheyFailed) {
    engine::LogCapture log;
    Asserts::Assert(true, "fine");
    Asserts::Assert(false, "m");
    ASSERT_EQ(log.Lines(engine::LogLevel::Error).size(), 1u);
    EXPECT_TRUE(log.Has("StringsTest.cpp ("));
    EXPECT_TRUE(log.Has(")\nmessage: m"));
}

TEST(ExceptionExtensions, TellTheWholeChain) {
    try {
        try {
            throw std::out_of_range("far");
        } catch (...) {
            std::throw_with_nested(std::runtime_error("shot"));
        }
    } catch (const std::exception& ex) {
        std::string text = ExceptionExtensions::Log(&ex);
        EXPECT_NE(text.find("message: \"shot\", inner exception: [std::out_of_range, message: \"far\"]"), text.npos)
            << text;
    }
    EXPECT_EQ(ExceptionExtensions::Log(nullptr), "NULL");
}

TEST(CoreUtils, FindsFilesAndTypes) {
    CoreUtils::forcedDataPath = "file:///game";
    EXPECT_EQ(CoreUtils::GetFullPath("a.xml"), "file:///game/a.xml");
    EXPECT_TRUE(CoreUtils::GetFullPath("a.xml", true).starts_with("file:///game/a.xml?nocache="));
    CoreUtils::forcedDataPath.clear();
    EXPECT_EQ(CoreUtils::GetType("Game.BehaviorTree"), engine::TypeInfo::Find("BehaviorTree"));
    EXPECT_EQ(CoreUtils::GetType("Game.Nothing"), nullptr);
}
