#include <gtest/gtest.h>

#include "customization/pages/UIChangeNamePopup.h"

TEST(ChangeName, TakesThreeToFourteenLettersAndDigitsOfAnyScript) {
    const std::pair<const char*, const char*> cases[] = {
        {"   ", "change_name_error_empty"},
        {" ab ", "change_name_error_length"},
        {"abcdefghijklmno", "change_name_error_length"},
        {"a_b", "change_name_error_chars"},
        {"a b c", "change_name_error_chars"},
        {"abcdefghijklmn", ""},
        {"Zoë", ""},
        {"رستم۱۰", ""},
    };
    for (const auto& [name, expected] : cases) {
        std::string error;
        EXPECT_EQ(UIChangeNamePopup::IsValidUsername(name, error), *expected == 0) << name;
        EXPECT_EQ(error, expected) << name;
    }
}
