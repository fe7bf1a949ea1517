#include <gtest/gtest.h>

#include "analytics/VazizoABTests.h"
#include "config/ConfigurationValues.h"
#include "config/KVMapHolderManager.h"
#include "engine/scene/DateTime.h"
#include "protocol/abtest_registration.h"
#include "protocol/kv_map.h"

using namespace engine;

namespace {

// Reads a parameter "p", which each test sets to different values.
class ReadValues : public ::testing::Test {
protected:
    static Json Table(const std::string& json) {
        Json value;
        std::string error;
        EXPECT_TRUE(ParseJson(json, value, &error)) << json << ": " << error;
        return value;
    }
    static Json P(const std::string& value) { return Table(R"({"p": {"_value": )" + value + "}}"); }

    TestWorld world;
    ConfigurationValues values;
    Json missing = Table("{}");
};

enum class Order { BottomUp, TopDown, Sideways = 4 };

}  // namespace

template <>
struct engine::EnumNames<Order> {
    static constexpr EnumName<Order> names[] = {
        {"BottomUp", Order::BottomUp}, {"TopDown", Order::TopDown}, {"Sideways", Order::Sideways}};
};

TEST_F(ReadValues, AreInlineOrShared) {
    values.latestValueMap = Table(R"({"seven": 7, "2": "two"})");
    Json table = Table(R"({"both": {"_value": null, "_key": "seven"}, "shared": {"_key": "seven"},
                           "number": {"_key": 2}, "lost": {"_key": "eight"}, "odd": 3, "empty": {}})");
    EXPECT_TRUE(values.ExtractValue("both", table).IsNull());
    EXPECT_EQ(values.ExtractValue("shared", table).Integer(), 7);
    EXPECT_EQ(values.ExtractAsString("number", table), "two");
    for (const char* key : {"lost", "odd", "empty", "absent"}) {
        EXPECT_EQ(values.ExtractValue(key, table).Text(), "none") << key;
        EXPECT_EQ(values.ExtractNullableString(key, table), "") << key;
        EXPECT_EQ(values.ExtractIntFromDictionary(key, table, 5), 5) << key;
        EXPECT_FALSE(values.HasValue(key, table)) << key;
    }
    EXPECT_FALSE(values.HasValue("both", table));
    EXPECT_TRUE(values.HasValue("shared", table));
    EXPECT_EQ(values.ExtractIntFromDictionary("p", Json(), 5), 5);  // no table at all
}

TEST_F(ReadValues, WholeNumbers) {
    const std::pair<const char*, int> cases[] = {{"2.5", 2},
                                                 {"3.5", 4},
                                                 {"-2.5", -2},
                                                 {"\" 7 \"", 7},
                                                 {"\"+7\"", 7},
                                                 {"\"7.0\"", 99},
                                                 {"\"\"", 99},
                                                 {"true", 1},
                                                 {"3000000000", 99},
                                                 {"null", 0},
                                                 {"[1]", 99},
                                                 {"\"0x10\"", 99},
                                                 {"-2147483648", -2147483648},
                                                 {"2147483647.5", 99},
                                                 {"1e300", 99}};
    for (auto [value, expected] : cases)
        EXPECT_EQ(values.ExtractIntFromDictionary("p", P(value), 99), expected) << value;
}

TEST_F(ReadValues, NumbersAndBooleans) {
    const std::pair<const char*, float> numbers[] = {
        {"0.25", 0.25f},  {"\" 0.25 \"", 0.25f}, {"\"1,5\"", 9}, {"3", 3},
        {"\"1e2\"", 100}, {"\"nan\"", 9},        {"true", 9},    {"null", 9}};
    for (auto [value, expected] : numbers)
        EXPECT_EQ(values.ExtractFloatFromDictionary("p", P(value), 9), expected) << value;

    const std::pair<const char*, int> booleans[] = {{"\"TRUE\"", 1}, {"\" true \"", 1}, {"\"1\"", 1}, {"\"0\"", 0},
                                                    {"\"yes\"", 0},  {"1", 1},          {"1.0", 1},   {"false", 0},
                                                    {"\"\"", -1},    {"\"none\"", -1},  {"[true]", 0}};
    for (auto [value, expected] : booleans)
        for (bool otherwise : {true, false})
            EXPECT_EQ(values.ExtractBoolFromDictionary("p", P(value), otherwise), expected < 0 ? otherwise : expected)
                << value;

    EXPECT_TRUE(values.ExtractYesOrNoFromDictionary("p", P("\"YES\""), false));
    EXPECT_TRUE(values.ExtractYesOrNoFromDictionary("p", P("\"true\""), true));
    EXPECT_EQ(values.ExtractNullableBoolFromDictionary("p", P("\"0\"")), false);
    EXPECT_EQ(values.ExtractNullableBoolFromDictionary("p", P("\"yes\"")), std::nullopt);
}

TEST_F(ReadValues, Colours) {
    const std::pair<const char*, Color32> cases[] = {{"255,128,0", {255, 128, 0, 255}},
                                                     {"300,-5,0,128", {255, 0, 0, 128}},
                                                     {"0.5,1.5,2.5", {0, 2, 2, 255}},
                                                     {"#FF8000", {255, 128, 0, 255}},
                                                     {"0xff800080", {255, 128, 0, 128}},
                                                     {"red", {}},
                                                     {"#FFF", {}},
                                                     {"1,2,x", {}},
                                                     {"none", {}}};
    for (auto [text, expected] : cases)
        EXPECT_EQ(values.ExtractColorFromString("p", P(Str("\"", text, "\""))), expected) << text;
    EXPECT_EQ(values.ExtractColorFromString("0xFF8000"), (Color32{255, 128, 0, 255}));
    EXPECT_EQ(values.ExtractColorFromString("p", missing), Color32{});
}

TEST_F(ReadValues, ListsVectorsAndRectangles) {
    EXPECT_EQ(values.extractIntArrayFromDictionary("p", P("\"1, 2,x\"")), (std::vector{1, 2, 0}));
    EXPECT_EQ(values.extractIntArrayFromDictionary("p", P("5")), std::vector{5});
    EXPECT_EQ(values.extractIntArrayFromDictionary("p", missing), std::vector<int>{});
    EXPECT_EQ(values.extractFloatArrayFromDictionary("p", P("\"0.5,,2\"")), (std::vector{0.5f, 0.0f, 2.0f}));
    EXPECT_EQ(values.extractStringArrayFromDictionary("p", P("\"a, b,\"")), (std::vector<std::string>{"a", "b", ""}));
    EXPECT_EQ(values.ParseIntArray("none"), std::vector<int>{});
    EXPECT_THROW(values.ParseIntArray("1,x"), ConfigError);
    EXPECT_THROW(values.ParseFloatArray("1,"), ConfigError);
    EXPECT_THROW(values.ParseColor("1,2,3"), ConfigError);

    EXPECT_EQ(values.ExtractVector2FromString("p", P("\"1.5_x\"")), Vector2(1.5f, 0));
    EXPECT_EQ(values.ExtractVector3FromString("p", P("\"1_2_3\"")), Vector3(1, 2, 3));
    EXPECT_EQ(values.ExtractVector3FromString("p", missing), Vector3(1, 1, 1));
    EXPECT_EQ(values.ExtractVector4FromString("p", P("\"2\"")), (Vector4{2, 2, 2, 2}));
    EXPECT_EQ(values.ExtractVector4FromString("p", missing), (Vector4{0, 0, 0, 0}));
    EXPECT_EQ(values.ParseRect("none"), (Rect{0, 270, 300, 150}));
    EXPECT_EQ(values.ExtractRectFromDictionary("p", P("\"1,2,3\""), {5, 6, 7, 8}), (Rect{5, 6, 7, 8}));
}

TEST_F(ReadValues, DatesAndEnumerations) {
    EXPECT_EQ(values.ExtractGDateFromFloat(25569), DateTime::UnixEpoch());
    EXPECT_EQ(values.ExtractGDateFromDictionary("p", P("25569.5")),
              DateTime::UnixEpoch() + TimeSpan::FromSeconds(43200));
    EXPECT_EQ(values.ExtractGDateFromDictionary("p", P("0")), std::nullopt);

    auto order = [&](const char* text, StringFormatExtraction format = StringFormatExtraction::None) {
        return values.ExtractEnumFromString(text, Order::BottomUp, format);
    };
    EXPECT_EQ(order("topDown", StringFormatExtraction::ForceCapitalize), Order::TopDown);
    EXPECT_EQ(order("topdown"), Order::BottomUp);
    EXPECT_EQ(order("4"), Order::Sideways);
    EXPECT_EQ(static_cast<int>(order("TopDown, Sideways")), 5);
}

TEST_F(ReadValues, FollowThePlayersGroups) {
    Json test = P(R"({"name": "speed", "default": 1, "B": "x", "C": "true", "D": 3})");
    Json key = P(R"({"name": "fee", "default": "10", "rich": 100})");
    EXPECT_EQ(values.ParseABTest("p", test, 9), 1);  // before the session
    EXPECT_EQ(values.ParseKVMap("p", key, 9), 10);

    const std::pair<const char*, int> groups[] = {{"B", 0}, {"D", 3}, {"unknown", 9}};
    for (auto [group, expected] : groups) {
        VazizoABTests::Instance().TreatABTestData({{"speed", group}});
        EXPECT_EQ(values.ParseABTest("p", test, 9), expected) << group;
    }
    VazizoABTests::Instance().TreatABTestData({{"speed", "C"}});
    EXPECT_TRUE(values.ParseABTest("p", test, false));
    EXPECT_EQ(values.ParseABTest("p", test, "text"), "true");
    EXPECT_EQ(values.ParseABTest("p", P("4"), 9), 4);  // no test at all

    KVMapHolderManager* holder = KVMapHolderManager::GetOrCreate();
    holder->RegisterKeyValues({{"fee", "poor"}, {"fee", "rich"}});
    EXPECT_EQ(values.ParseKVMap("p", key, 9), 100);
    holder->RegisterKeyValues({});
    EXPECT_EQ(values.ParseKVMap("p", key, 9), 10);
}

TEST_F(ReadValues, ErrorsTellWhereTheyHappened) {
    values.latestConfiguration =
        Table(R"({"balls": [{"level": {"_value": 1}}, {"level": {"_value": "x"}}], "odd": 1})");
    auto messageOf = [&](const char* section) -> std::string {
        try {
            values.ForEachEntry(section, [&](const Json& ball) { values.RequiredInt("level", ball); });
        } catch (const ConfigError& error) {
            return error.what();
        }
        return "";
    };
    EXPECT_EQ(messageOf("balls"), "balls, entry 1, 'level': 'x' is no whole number");
    EXPECT_EQ(messageOf("odd"), "odd: is no list");
    EXPECT_EQ(messageOf("bags"), "bags: is missing");
}
