#include "core/storage/TimeRecords.h"

#include "engine/base/Json.h"
#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "engine/storage/Settings.h"

using engine::DateTime;
using engine::Json;
using engine::Settings;

TimeRecordsPersistence::TimeRecordsPersistence(std::string_view identifier)
    : PlayerPrefsKey(engine::Str("time_records_", identifier)) {}

TimeRecordsPersistence::Timestamps TimeRecordsPersistence::Load() const {
    Timestamps timestamps;
    Json stored;
    engine::ParseJson(Settings::Shared().GetText(PlayerPrefsKey), stored);
    for (const auto& [key, value] : stored.Object())
        if (value.IsInteger()) timestamps.Set(key, value.Integer());
    return timestamps;
}

void TimeRecordsPersistence::Save(const Timestamps& timestamps) const {
    engine::JsonObject records;
    for (const auto& [key, timestamp] : timestamps) records.Set(key, timestamp);
    Settings& settings = Settings::Shared();
    if (records.empty())
        settings.Delete(PlayerPrefsKey);
    else
        settings.SetText(PlayerPrefsKey, Json(records).WriteCompact());
    settings.Save();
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

void TimeRecords::Clear() {
    timestamps_.clear();
    persistence_.Clear();
}
