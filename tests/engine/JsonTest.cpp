#include <gtest/gtest.h>

#include <limits>

#include "engine/base/Json.h"

namespace engine {

static Json Read(std::string_view text) {
    Json value;
    std::string error;
    EXPECT_TRUE(ParseJson(text, value, &error)) << text << ": " << error;
    return value;
}

TEST(Json, KeepsKindsOrderAndTheLastOfTwoKeys) {
    Json tree = Read(
        "\xEF\xBB\xBF {\"z\": 2, \"a\": 2.0, \"e\": 2e0, \"big\": 18446744073709551615, \"z\": [true, null, "
        "\"\\u0633\\n\"]}");
    EXPECT_EQ(tree["a"].Kind(), JsonKind::Double);
    EXPECT_EQ(tree["e"].Kind(), JsonKind::Double);
    EXPECT_EQ(tree["big"].Number(), 18446744073709551615.0);
    EXPECT_EQ(tree["none"].Kind(), JsonKind::Null);
    EXPECT_EQ(tree.Object().At(0).first, "z");
    EXPECT_EQ(tree["z"], Json(JsonList{true, {}, "س\n"}));
    EXPECT_EQ(tree.WriteCompact(), "{\"z\":[true,null,\"س\\n\"],\"a\":2.0,\"e\":2.0,\"big\":1.8446744073709552e+19}");
}

TEST(Json, NumbersComeBackExactly) {
    constexpr int64_t most = std::numeric_limits<int64_t>::max(), least = std::numeric_limits<int64_t>::min();
    for (Json number : {Json(most), Json(least), Json(0), Json(0.1), Json(1e300), Json(5e-324), Json(-1.0 / 3),
                        Json(1e15), Json(123456789012345.0), Json(0.1f), Json(16777216.0f)})
        EXPECT_EQ(Read(number.WriteCompact()), number) << number.WriteCompact();
    EXPECT_EQ(Json(0.1f).WriteCompact(), "0.1");
    EXPECT_EQ(Json(std::numeric_limits<double>::infinity()).WriteCompact(), "null");
}

TEST(Json, PartsOutliveTheTree) {
    Json tree = Read(R"({"tiers": {"first": {"fee": 50}}})");
    const Json fee = tree["tiers"]["first"];
    const JsonObject* members = &fee.Object();
    tree = {};
    EXPECT_EQ(members->Find("fee")->Integer(), 50);
}

TEST(Json, WritesOneMemberALine) {
    EXPECT_EQ(Json(JsonObject{{"a", JsonList{1, 2}}, {"b", JsonObject{}}}).WritePretty(),
              "{\n  \"a\": [\n    1,\n    2\n  ],\n  \"b\": {}\n}");
}

TEST(Json, BrokenTextIsAnErrorWithItsLine) {
    struct {
        std::string text, error;
    } cases[] = {{"{\n\"a\": 1\n\"b\": 2}", "line 3: Missing a comma or '}' after an object member."},
                 {"", "line 1: The document is empty."},
                 {"[1]\n\n]", "line 3: The document root must not be followed by other values."},
                 {"[1, nan]", "line 1: Invalid value."},
                 {std::string("[1]\0[2]", 7), "line 1: More text after the value."},
                 {"[1e999]", "line 1: Number too big to be stored in double."},
                 {std::string(200, '['), "line 1: Too many levels."}};
    for (const auto& [text, expected] : cases) {
        Json value = 7;
        std::string error;
        EXPECT_FALSE(ParseJson(text, value, &error));
        EXPECT_EQ(error, expected);
        EXPECT_EQ(value, Json(7));
    }
}

TEST(OrderedMap, KeepsItsOrderThroughChanges) {
    OrderedMap<int, std::string> map{{5, "five"}, {1, "one"}, {3, "three"}, {5, "again"}};
    map[2] = "two";
    EXPECT_TRUE(map.erase(1));
    EXPECT_FALSE(map.erase(1));
    map[1] = "last";
    std::string order;
    for (auto& [key, value] : map) order += value + " ";
    EXPECT_EQ(order, "again three two last ");
    for (int key : {1, 2, 3, 5}) EXPECT_TRUE(map.Find(key)) << key;
    EXPECT_EQ(map.Find(4), nullptr);
}

}  // namespace engine
