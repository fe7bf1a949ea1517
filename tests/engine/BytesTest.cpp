#include <gtest/gtest.h>

#include "engine/base/Bytes.h"
#include "engine/base/Random.h"

namespace engine {

TEST(Bytes, TextForms) {
    EXPECT_EQ(Md5Text("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(PercentEncode("a b&ب/~"), "a%20b%26%D8%A8%2F~");
    Random random(1);
    std::string guid = RandomGuid(random);
    EXPECT_EQ(guid.size(), 32u);
    EXPECT_NE(guid, RandomGuid(random));
}

TEST(Bytes, Base64AndLzfComeBack) {
    Random random(2);
    for (int length : {0, 1, 2, 3, 50, 4096}) {
        std::string bytes(length, '\0'), back = "x";
        random.Fill(reinterpret_cast<uint8_t*>(bytes.data()), length / 2);  // half noise, half zeros
        EXPECT_TRUE(FromBase64(ToBase64(bytes), back));
        EXPECT_EQ(back, bytes);
        back = "x";
        EXPECT_TRUE(UnpackLzf(PackLzf(bytes), back));
        EXPECT_EQ(back, bytes);
    }
    EXPECT_EQ(ToBase64("ab"), "YWI=");
}

TEST(Bytes, BrokenDataIsRefused) {
    std::string bytes = "kept";
    for (const char* text : {"YWI", "YW=I", "Y*I=", "YWI=\n", "YWI ", "===="})
        EXPECT_FALSE(FromBase64(text, bytes)) << text;
    EXPECT_FALSE(UnpackLzf("\xFF\xFF\xFF", bytes));
    EXPECT_EQ(bytes, "kept");
}

}  // namespace engine
