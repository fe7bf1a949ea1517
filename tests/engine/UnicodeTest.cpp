#include <gtest/gtest.h>

#include "engine/text/Unicode.h"

namespace engine {

TEST(Unicode, ClassesAndCapitalsOfAllAlphabets) {
    for (char32_t c : U"aZéßЖپی中") EXPECT_EQ(IsLetter(c), c != 0);
    for (char32_t c : U"0۵_ -!\u200C") EXPECT_FALSE(IsLetter(c));
    EXPECT_TRUE(IsDecimalDigit(U'7') && IsDecimalDigit(U'۷') && !IsDecimalDigit(U'½') && !IsDecimalDigit(U'x'));
    EXPECT_EQ(UpperLetters("émile жук علی 7"), "ÉMILE ЖУК علی 7");
    EXPECT_EQ(LowerLetters("ÉMILE ЖУК"), "émile жук");
}

TEST(Unicode, KoreanNamesAreListedByWholeSyllables) {
    EXPECT_LT(ListingKey("강하"), ListingKey("김가"));
}

}  // namespace engine
