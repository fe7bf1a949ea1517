#include "social/gifts/LastGiftSuggestionsGenerationDateUtil.h"

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Random.h"
#include "social/gifts/types.h"

void LastGiftSuggestionsGenerationDateUtil::OnConfigDataParsed() {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    int from = configuration.GetSocialParameter("gs_generation_cooldown_min", 2760);
    int to = configuration.GetSocialParameter("gs_generation_cooldown_max", 2880);
    *SuggestionsGenerationCooldownMinutes = engine::Random::Shared().Range(from, to + 1);
}

bool LastGiftSuggestionsGenerationDateUtil::HasRecord() const {
    return lastGenerationTimeRecords_.HasRecordForKey(PlayerData::Instance()->userData.id);
}

int64_t LastGiftSuggestionsGenerationDateUtil::Record() const {
    return lastGenerationTimeRecords_.GetRecordForKey(PlayerData::Instance()->userData.id);
}

void LastGiftSuggestionsGenerationDateUtil::SaveAtDate(engine::DateTime date) {
    lastGenerationTimeRecords_.UpdateRecord(PlayerData::Instance()->userData.id, date);
    lastGenerationTimeRecords_.PersistRecords();
}

bool LastGiftSuggestionsGenerationDateUtil::IsInTheFuture() const {
    return gifts::Now() < Record();
}

int64_t LastGiftSuggestionsGenerationDateUtil::GetElapsedMinutesFromLastGenerationUntilNow() const {
    return (gifts::Now() - Record()) / 60;
}

bool LastGiftSuggestionsGenerationDateUtil::HasToWaitForCooldownEnd() const {
    return !HasRecord() || GetElapsedMinutesFromLastGenerationUntilNow() <= *SuggestionsGenerationCooldownMinutes;
}
