#include "social/gifts/GiftSuggestions.h"

#include <algorithm>

#include "config/ConfigurationManager.h"
#include "engine/base/Random.h"
#include "social/gifts/FriendData.h"
#include "social/gifts/GiftsManager.h"
#include "social/network/ZireriZadoruzi.h"

static int SuggestionSetting(const char* key, int otherwise) {
    return ConfigurationManager::Instance()->GetSocialParameter(key, otherwise);
}

void GiftSuggestions::StartGiftSuggestions() {
    const ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    if (!manager_.IsGiftSuggestionEnabled() || !network || !network->IsLoggedIn()) return;
    CreateFirstFacebookLoginDateIfNeeded();
    LoadSuggestions();
    TryToGenerateNewSuggestions();
}

void GiftSuggestions::CreateFirstFacebookLoginDateIfNeeded() {
    if (fbLoginDate_.HasRecord()) return;
    fbLoginDate_.SetRecordForUser();
    lastGenerationDate_.SaveNow();
}

void GiftSuggestions::LoadSuggestions() {
    GiftSuggestionsLoader::LoadInfo loaded = GiftSuggestionsLoader{manager_, giftCreationTimeRecords_}.Load();
    suggestionsByUserId_ = std::move(loaded.suggestions);
    // Expired records are deleted last, so that the same friends aren't picked again at once.
    GenerateGiftSuggestions(static_cast<int>(loaded.expiredUserIds.size()));
    DeleteSuggestionData(loaded.expiredUserIds);
}

bool GiftSuggestions::ShouldSkipNewGeneration() const {
    return !fbLoginDate_.WaitTimeHasElapsed() || lastGenerationDate_.HasToWaitForCooldownEnd() ||
           FriendData::GetAllFriendsCount() == 0;
}

void GiftSuggestions::TryToGenerateNewSuggestions() {
    if (ShouldSkipNewGeneration()) return;
    if (std::ssize(suggestionsByUserId_) > SuggestionSetting("gs_postpone_generation_inbox_limit", 2))
        return lastGenerationDate_.SaveNow();
    const int least = SuggestionSetting("gs_bs_players_amount_random_min", 1);
    const int most = SuggestionSetting("gs_bs_players_amount_random_max", 3);
    if (!GenerateGiftSuggestions(engine::Random::Shared().Range(least, most + 1))) return;
    // If the player ignores these suggestions, the next ones come much later.
    const int days = SuggestionSetting("gs_generation_cooldown_no_more_iteraction", 14);
    lastGenerationDate_.SaveAtDate(engine::DateTime::Now() + engine::TimeSpan::FromSeconds(days * 86400.0));
}

bool GiftSuggestions::GenerateGiftSuggestions(int count) {
    return count >= 1 &&
           GiftSuggestionsGenerator{manager_, {suggestionsByUserId_, giftCreationTimeRecords_}}.GenerateSuggestions(
               count);
}

bool GiftSuggestions::ShouldScheduleNextGeneration() const {
    return !lastGenerationDate_.HasRecord() || lastGenerationDate_.IsInTheFuture();
}

void GiftSuggestions::EvaluateNextGenerationDate() {
    if (ShouldScheduleNextGeneration()) lastGenerationDate_.SaveNow();
}

std::vector<GiftData> GiftSuggestions::GetAllFulfillableGiftSuggestedRequests() const {
    std::vector<GiftData> all;
    for (const auto& [userId, suggestion] : suggestionsByUserId_)
        if (manager_.CanSendGiftToUser(userId)) all.push_back(suggestion);
    return all;
}

const GiftData* GiftSuggestions::GetGiftRequestSuggestionByUser(const std::string& userId) const {
    return suggestionsByUserId_.Find(userId);
}

gifts::UserIds GiftSuggestions::GetAllSuggestedUserIds() const {
    gifts::UserIds ids;
    for (const auto& [userId, suggestion] : suggestionsByUserId_) ids.push_back(userId);
    return ids;
}

void GiftSuggestions::DeleteSuggestionData(const gifts::UserIds& userIds) {
    for (const std::string& userId : userIds) {
        suggestionsByUserId_.erase(userId);
        giftCreationTimeRecords_.DeleteRecord(userId);
    }
    giftCreationTimeRecords_.PersistRecords();
}

GiftSuggestionsLoader::LoadInfo GiftSuggestionsLoader::Load() const {
    const int64_t lifetime = SuggestionSetting("gs_message_expire_time", 10080) * int64_t{60};
    LoadInfo info;
    for (const FriendData& each : FriendData::GetAllFriends()) {
        const std::string& id = each.CoreDetails.Id;
        if (!creationTimeRecords.HasRecordForKey(id)) continue;
        if (gifts::Now() - creationTimeRecords.GetRecordForKey(id) > lifetime)
            info.expiredUserIds.push_back(id);
        else if (manager.CanSendGiftToUser(id) && !manager.UserIsContainedInAnyGiftsCollection(id) &&
                 !info.suggestions.contains(id))
            info.suggestions.Set(id, GiftData::CreateSuggestion(each));
    }
    return info;
}

bool GiftSuggestionsGenerator::GenerateSuggestions(int count) {
    const std::vector<FriendData> friends = FriendData::GetAllFriends();
    const int most = SuggestionSetting("gs_max_inbox_messages", 15);
    gifts::UserIds picked;
    auto wantsMore = [&] { return std::ssize(picked) < count && std::ssize(input.suggestionsByUserId) < most; };
    // A friend without an id on our server can get no gift.
    auto isFree = [&](const std::string& id) {
        return !id.empty() && !input.giftCreationTimeRecords.HasRecordForKey(id) &&
               !manager.UserIsContainedInAnyGiftsCollection(id) && !input.suggestionsByUserId.contains(id);
    };
    for (int pass = 0; pass < NUM_ITERATIONS; pass++) {
        for (std::vector<FriendData> left = friends; !left.empty() && wantsMore();) {
            const auto drawn = left.begin() + engine::Random::Shared().Range(0, static_cast<int>(left.size()));
            const std::string& id = drawn->CoreDetails.Id;
            const bool mayGetGift = manager.CanSendGiftToUser(id);
            if (isFree(id) && (mayGetGift || pass > 0)) {
                if (mayGetGift) input.suggestionsByUserId.Set(id, GiftData::CreateSuggestion(*drawn));
                picked.push_back(id);
            }
            left.erase(drawn);
        }
    }
    input.giftCreationTimeRecords.UpdateRecords(picked, gifts::Now());
    input.giftCreationTimeRecords.PersistRecords();
    return !picked.empty();
}
