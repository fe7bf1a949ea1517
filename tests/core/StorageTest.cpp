#include <gtest/gtest.h>

#include <sstream>

#include "core/storage/StreamedPersistentData.h"
#include "core/storage/TimeRecords.h"
#include "engine/base/Bytes.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"

namespace {

using engine::DateTime;
using engine::Settings;
using Vosk::Core::IPersistentData;
using Vosk::Core::PersistentData;
using Vosk::Core::StreamedPersistentData;

class CoreStorageTest : public testing::Test {
protected:
    engine::TemporaryData folder;
    engine::LogCapture log;
};

TEST_F(CoreStorageTest, SettingsHoldLongNumbersDatesAndFlagsAsWell) {
    IPersistentData& store = PersistentData::Implementation();
    store.SetLong("long", 9'000'000'000);
    store.SetLong("negative", -5);
    store.SetUtcDate("date", DateTime::UnixEpoch());
    store.SetBool("yes", true);
    store.SetInt("two", 2);
    store.SetString("signed", "+5");
    store.Save();
    Settings::RestartShared();
    EXPECT_EQ(store.GetLong("long"), 9'000'000'000);
    EXPECT_EQ(store.GetLong("negative", 7), 7);
    EXPECT_EQ(store.GetLong("signed", 7), 7);
    EXPECT_EQ(Settings::Shared().GetText("date"), "621355968000000000");
    EXPECT_EQ(store.GetUtcDate("date"), DateTime::UnixEpoch());
    EXPECT_EQ(store.GetUtcDate("none").ticks, 0);
    EXPECT_TRUE(store.GetBool("yes"));
    EXPECT_FALSE(store.GetBool("two", true));
    EXPECT_TRUE(store.GetBool("none", true));
}

TEST_F(CoreStorageTest, TimesAreKeptWhenAskedTo) {
    TimeRecords records("gifts");
    records.UpdateRecords({"Ali", "Sara"}, 70);
    records.UpdateRecord("Sara", DateTime::UnixEpoch() + engine::TimeSpan::FromMilliseconds(1500));
    EXPECT_FALSE(TimeRecords("gifts").HasRecordForKey("Ali"));
    records.PersistRecords();
    EXPECT_EQ(Settings::Shared().GetText("time_records_gifts"), R"({"Ali":70,"Sara":2})");
    TimeRecords again("gifts");
    EXPECT_EQ(again.GetRecordForKey("Ali"), 70);
    EXPECT_EQ(again.GetRecordForKey("Omid"), 0);
    again.DeleteRecord("Ali");
    again.DeleteRecord("Sara");
    again.PersistRecords();
    EXPECT_FALSE(Settings::Shared().Has("time_records_gifts"));
    records.Clear();
    EXPECT_FALSE(records.HasRecordForKey("Ali"));

    Settings::Shared().SetText("time_records_gifts", "{\"Ali\":7");
    EXPECT_FALSE(TimeRecords("gifts").HasRecordForKey("Ali"));
}

TEST_F(CoreStorageTest, AStreamHoldsEverythingInItsOwnFormat) {
    StreamedPersistentData store;
    std::ostringstream output;
    store.SetOutputStream(&output);
    for (const char* key : {"a", "b", "c"}) store.SetInt(key, key[0]);
    store.DeleteKey("a");
    store.SetString("t", "é");
    store.SetBool("f", true);
    store.SetFloat("t", 1);  // another type than before
    store.Save();
    store.Save();  // nothing new
    using namespace std::string_literals;
    EXPECT_EQ(output.str(),
              "\xDE\xC0\xAD\xDE\0\x04\0\0\0"s
              "\1c\1\x02\0\0\0"s
              "\1b\1\x01\0\0\0"s
              "\1f\4\0\0\0\0"s
              "\1t\0\0\0\0\0"s
              "\1\0\0\0\0\0\x80\x3F"s
              "\3\0\0\0a\0\0\0b\0\0\0c\0\0\0"s
              "\0\0\0\0"s
              "\1\0\0\0\2\xC3\xA9"s
              "\1\0\0\0\1\0\0\0"s);

    StreamedPersistentData read;
    std::istringstream input(output.str());
    read.SetInputStream(&input);
    read.Load();
    EXPECT_FALSE(read.IsDirty());
    read.OverridePersistentData();
    EXPECT_EQ(PersistentData::Implementation().GetInt("b"), 'b');
    EXPECT_EQ(PersistentData::Implementation().GetFloat("t"), 1);
    for (size_t length = 0; length < output.str().size(); ++length) {  // every shorter one is damaged
        std::istringstream part(output.str().substr(0, length));
        read.SetInputStream(&part);
        EXPECT_THROW(read.Load(), std::runtime_error) << length;
    }
    EXPECT_EQ(read.GetInt("c", 0), 'c');
    read.DeleteAll();
    EXPECT_FALSE(read.HasKey("c"));
    EXPECT_TRUE(read.IsDirty());  // otherwise the next load would bring the values back
}

TEST_F(CoreStorageTest, AStoreTravelsInATextOfAnother) {
    StreamedPersistentData store, read;
    for (int i = 0; i < 1000; ++i) {
        std::string key = engine::Str("key", i);
        if (i % 2)
            store.SetBool(key, i % 3);
        else
            store.SetLong(key, i);
    }
    IPersistentData& other = PersistentData::Implementation();
    EXPECT_FALSE(StreamedPersistentData::LoadFrom(other, "pack", read));
    EXPECT_TRUE(StreamedPersistentData::SaveTo(other, "pack", store));
    ASSERT_TRUE(StreamedPersistentData::LoadFrom(other, "pack", read));
    for (int i = 0; i < 1000; ++i) {
        std::string key = engine::Str("key", i);
        EXPECT_EQ(i % 2 ? read.GetBool(key, false) : read.GetLong(key, 0), i % 2 ? i % 3 > 0 : i);
    }
    std::string text = other.GetString("pack");
    for (const std::string& damaged : {text.substr(0, text.size() / 2 / 4 * 4), std::string("no Base64!")}) {
        other.SetString("pack", damaged);
        EXPECT_THROW(StreamedPersistentData::LoadFrom(other, "pack", read), std::runtime_error);
    }
    for (const std::string& foreign : {std::string("something else"), std::string("\xDE\xC0\xAD\xDE\1 later")}) {
        std::istringstream stream(foreign);
        store.SetInt("key0", 1);
        store.SetInputStream(&stream);
        store.Load();
        EXPECT_FALSE(store.HasKey("key0"));
        EXPECT_FALSE(store.IsDirty());
    }
}

}  // namespace
