#pragma once
// From time to time the game suggests a few friends for a gift. They are listed in the inbox like requests.
// A friend who was picked has a creation record, and is not picked again while he has one.
#include <string>
#include <vector>

#include "core/storage/TimeRecords.h"
#include "engine/base/OrderedMap.h"
#include "social/gifts/FirstFacebookLoginDateUtil.h"
#include "social/gifts/GiftData.h"
#include "social/gifts/LastGiftSuggestionsGenerationDateUtil.h"
#include "social/gifts/types.h"

class GiftsManager;

class GiftSuggestions {
public:
    using ByUserId = engine::OrderedMap<std::string, GiftData>;

    explicit GiftSuggestions(const GiftsManager& manager) : manager_(manager) {}

    void StartGiftSuggestions();
    void LoadSuggestions();             // from the records; those that have expired are replaced
    void EvaluateNextGenerationDate();  // after one was fulfilled: starts the wait for more

    std::vector<GiftData> GetAllFulfillableGiftSuggestedRequests() const;
    const GiftData* GetGiftRequestSuggestionByUser(const std::string& userId) const;  // or nullptr
    gifts::UserIds GetAllSuggestedUserIds() const;

    // These two don't delete the creation records.
    void TryRemoveFromSuggestionsList(const std::string& userId) { suggestionsByUserId_.erase(userId); }
    void ClearSuggestionsList() { suggestionsByUserId_.clear(); }

    void DeleteSuggestionData(const gifts::UserIds& userIds);
    void DeleteSuggestionDataForUser(const std::string& userId) { DeleteSuggestionData({userId}); }
    void DeleteAllSuggestionsData() { DeleteSuggestionData(GetAllSuggestedUserIds()); }
    void OnSuccessiveLoginWithNewUser() { giftCreationTimeRecords_.Clear(); }

private:
    void CreateFirstFacebookLoginDateIfNeeded();
    void TryToGenerateNewSuggestions();
    bool GenerateGiftSuggestions(int count);
    bool ShouldSkipNewGeneration() const;
    bool ShouldScheduleNextGeneration() const;

    const GiftsManager& manager_;
    ByUserId suggestionsByUserId_;
    TimeRecords giftCreationTimeRecords_{"gift_suggestions_creation"};
    FirstFacebookLoginDateUtil fbLoginDate_;
    LastGiftSuggestionsGenerationDateUtil lastGenerationDate_;
};

// Restores the suggestions from the creation records.
struct GiftSuggestionsLoader {
    struct LoadInfo {
        gifts::UserIds expiredUserIds;
        GiftSuggestions::ByUserId suggestions;
    };

    const GiftsManager& manager;
    const TimeRecords& creationTimeRecords;

    LoadInfo Load() const;
};

// Picks friends at random: first those who may get a gift now, then those who will once their cooldown has ended.
struct GiftSuggestionsGenerator {
    static constexpr int NUM_ITERATIONS = 2;
    struct GeneratorInput {
        GiftSuggestions::ByUserId& suggestionsByUserId;
        TimeRecords& giftCreationTimeRecords;
    };

    const GiftsManager& manager;
    GeneratorInput input;

    bool GenerateSuggestions(int count);  // returns whether anybody was picked
};
