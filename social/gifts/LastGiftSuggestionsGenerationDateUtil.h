#pragma once
#include <cstdint>

#include "core/storage/TimeRecords.h"
#include "engine/scene/PerRun.h"

// The date from which the wait for the player's next suggestions counts. It may lie in the future.
class LastGiftSuggestionsGenerationDateUtil {
public:
    static inline engine::PerRun<int> SuggestionsGenerationCooldownMinutes;

    static void OnConfigDataParsed();  // draws the cooldown anew

    bool HasRecord() const;
    void SaveNow() { SaveAtDate(engine::DateTime::Now()); }
    void SaveAtDate(engine::DateTime date);
    bool IsInTheFuture() const;
    int64_t GetElapsedMinutesFromLastGenerationUntilNow() const;
    bool HasToWaitForCooldownEnd() const;  // also true without a record

private:
    int64_t Record() const;
    TimeRecords lastGenerationTimeRecords_{"gift_suggestions_last_generation"};
};
