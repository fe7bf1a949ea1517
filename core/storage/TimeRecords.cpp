#include "core/storage/TimeRecords.h"

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "engine/storage/Settings.h"

using engine::DateTime;
using engine::Json;
using engine::Settings;

TimeRecords::TimeRecords(std::string_view identifier) : playerPrefsKey_(engine::Str("time_records_", identifier)) {
    std::string text = Settings::Shared().GetText(playerPrefsKey_);
    Json stored;
    engine::ParseJson(text, stored);
    if (!text.empty() && !stored.IsObject()) {
        engine::Log::Error(engine::Str("The times under ", playerPrefsKey_, " are damaged; they are kept beside it"));
        Settings::Shared().SetText(playerPrefsKey_ + ".damaged", text);
    }
    for (const auto& [key, value] : stored.Object())
        if (value.IsInteger()) timestamps_.Set(key, value.Integer());
}

int64_t TimeRecords::GetRecordForKey(std::string_view key) const {
    const int64_t* timestamp = timestamps_.Find(key);
    return timestamp ? *timestamp : 0;
}

static int64_t Seconds(DateTime time) {
    return engine::RoundToInt64((time - DateTime::UnixEpoch()).TotalSeconds());
}

void TimeRecords::UpdateRecord(std::string_view recordKey, int64_t newTimeStamp) {
    timestamps_.Set(std::string(recordKey), newTimeStamp);
}
void TimeRecords::UpdateRecord(std::string_view recordKey, DateTime newTime) {
    UpdateRecord(recordKey, Seconds(newTime));
}
void TimeRecords::UpdateRecords(const std::vector<std::string>& recordKeys, int64_t newTimestamp) {
    for (const std::string& key : recordKeys) UpdateRecord(key, newTimestamp);
}
void TimeRecords::UpdateRecords(const std::vector<std::string>& recordKeys, DateTime newTime) {
    UpdateRecords(recordKeys, Seconds(newTime));
}

void TimeRecords::PersistRecords() const {
    engine::JsonObject records;
    for (const auto& [key, timestamp] : timestamps_) records.Set(key, timestamp);
    Settings& settings = Settings::Shared();
    if (records.empty())
        settings.Delete(playerPrefsKey_);
    else
        settings.SetText(playerPrefsKey_, Json(records).WriteCompact());
    settings.Save();
}

void TimeRecords::Clear() {
    timestamps_.clear();
    PersistRecords();
}
