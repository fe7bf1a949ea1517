#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

#include "engine/text/Unicode.h"

namespace engine {

TEST(Unicode, ClassesAndCapitalsOfAllAlphabets) {
    for (char32_t c : U"aZéßЖپی中") EXPECT_EQ(IsLetter(c), c != 0);
    for (char32_t c : U"0۵_ -!\u200C") EXPECT_FALSE(IsLetter(c));
    EXPECT_TRUE(IsDecimalDigit(U'7') && IsDecimalDigit(U'۷') && !IsDecimalDigit(U'½') && !IsDecimalDigit(U'x'));
    EXPECT_EQ(UpperLetters("émile жук علی 7"), "ÉMILE ЖУК علی 7");
    EXPECT_EQ(LowerLetters("ÉMILE ЖУК"), "émile жук");
}

TEST(Unicode, NamesAreListedByTheirAlphabet) {
    std::vector<std::string> names{"یاسر", "Zoe", "پرویز", "émile", "Emil", "bob",  "کاوه",
                                   "گلی",  "علي", "بابک",  "Adam",  "آرش",  "امیر", "adam"};
    std::sort(names.begin(), names.end(), [](const auto& a, const auto& b) { return CompareAsListed(a, b) < 0; });
    EXPECT_EQ(names, (std::vector<std::string>{"Adam", "adam", "bob", "Emil", "émile", "Zoe", "آرش", "امیر", "بابک",
                                               "پرویز", "علي", "کاوه", "گلی", "یاسر"}));
    EXPECT_EQ(CompareAsListed("علی", "علی"), 0);
}

}  // namespace engine
