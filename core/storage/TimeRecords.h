#pragma once
// When named things last happened, in whole seconds since 1970. All are kept under one key of the settings;
// PersistRecords() saves changes.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/DateTime.h"

// The stored form: a JSON object of names and times. Without records, the key is deleted.
class TimeRecordsPersistence {
public:
    using Timestamps = engine::OrderedMap<std::string, int64_t>;

    explicit TimeRecordsPersistence(std::string_view identifier);

    Timestamps Load() const;  // empty when the text is damaged
    void Save(const Timestamps& timestamps) const;
    void Clear() const { Save({}); }

    const std::string PlayerPrefsKey;
};

class TimeRecords {
public:
    explicit TimeRecords(std::string_view identifier) : persistence_(identifier), timestamps_(persistence_.Load()) {}

    bool HasRecordForKey(std::string_view key) const { return timestamps_.contains(key); }
    int64_t GetRecordForKey(std::string_view key) const;  // 0 when there is none
    void UpdateRecord(std::string_view recordKey, int64_t newTimeStamp);
    void UpdateRecord(std::string_view recordKey, engine::DateTime newTime);
    void UpdateRecords(const std::vector<std::string>& recordKeys, int64_t newTimestamp);
    void UpdateRecords(const std::vector<std::string>& recordKeys, engine::DateTime newTime);
    void DeleteRecord(std::string_view recordKey) { timestamps_.erase(recordKey); }

    void PersistRecords() const { persistence_.Save(timestamps_); }
    void Clear();  // also the saved records

private:
    TimeRecordsPersistence persistence_;
    TimeRecordsPersistence::Timestamps timestamps_;
};
