#include "localbackend/OfflineStateFile.h"

#include <algorithm>
#include <cmath>
#include <concepts>

#include "engine/base/Json.h"
#include "engine/base/Text.h"
#include "localbackend/OfflineBackendState.h"

using namespace engine;

namespace {

// Calls visit(name, member) for each member of a record, in the order of the file.
template <class Record, class Visit>
void VisitSavedMembers(Record& r, const Visit& visit) {
#define MEMBER(name) visit(#name, r.name)
    using Kind = std::remove_const_t<Record>;
    if constexpr (std::same_as<Kind, OfflineInventoryEntry>) {
        MEMBER(productId);
        MEMBER(quantity);
    } else if constexpr (std::same_as<Kind, OfflineTimedBagSlot>) {
        MEMBER(slotIndex);
        MEMBER(bagId);
        MEMBER(status);
        MEMBER(category);
        MEMBER(configTierId);
        MEMBER(unlockAtUnixMs);
        MEMBER(isReady);
    } else if constexpr (std::same_as<Kind, OfflineCareerStageEntry>) {
        MEMBER(stageId);
        MEMBER(stars);
    } else if constexpr (std::same_as<Kind, OfflineFakeUserData>) {
        MEMBER(userId);
        MEMBER(displayName);
        MEMBER(level);
        MEMBER(xp);
        MEMBER(gamesPlayed);
        MEMBER(gamesWon);
        MEMBER(goalsScored);
        MEMBER(countryCode);
        MEMBER(totalWinnings);
        MEMBER(leaderboardScore);
        MEMBER(winStreak);
        MEMBER(lossStreak);
        MEMBER(bestWinStreak);
        MEMBER(bestShots);
    } else {
        MEMBER(nextDailyBonusUnixSecs);
        MEMBER(lastFreeLuckyShotUnixMs);
        MEMBER(luckyShotPrizeSetId);
        MEMBER(luckyShotCollectedPrizes);
        MEMBER(schemaVersion);
        MEMBER(userId);
        MEMBER(displayName);
        MEMBER(persistentAuthToken);
        MEMBER(accessToken);
        MEMBER(alternateToken);
        MEMBER(softCurrency);
        MEMBER(hardCurrency);
        MEMBER(level);
        MEMBER(xp);
        MEMBER(gamesWon);
        MEMBER(gamesPlayed);
        MEMBER(goalsScored);
        MEMBER(countryCode);
        MEMBER(totalWinnings);
        MEMBER(winStreak);
        MEMBER(lossStreak);
        MEMBER(bestWinStreak);
        MEMBER(bestShots);
        MEMBER(careerProgress);
        MEMBER(careerChapterId);
        MEMBER(careerStageId);
        MEMBER(careerLives);
        MEMBER(tutorialDone);
        MEMBER(tutorialIndex);
        MEMBER(tutorialCompletedStatesList);
        MEMBER(equipmentSelectedSlots);
        visit("equippedItemsSlot1", r.equippedItemsSlot[0]);
        visit("equippedItemsSlot2", r.equippedItemsSlot[1]);
        visit("equippedItemsSlot3", r.equippedItemsSlot[2]);
        visit("equippedItemsSlot4", r.equippedItemsSlot[3]);
        visit("equippedItemsSlot5", r.equippedItemsSlot[4]);
        visit("backWritingSlot1", r.backWritingSlot[0]);
        visit("backWritingSlot2", r.backWritingSlot[1]);
        visit("backWritingSlot3", r.backWritingSlot[2]);
        visit("backWritingSlot4", r.backWritingSlot[3]);
        visit("backWritingSlot5", r.backWritingSlot[4]);
        MEMBER(shopDealRotationSlot);
        MEMBER(shopDealPurchasedSlots);
        MEMBER(lastFreeCoinsUnixMs);
        MEMBER(lastTimedBagVideoAdUnixSecs);
        MEMBER(progressiveVideoPrizeIndex);
        MEMBER(lastProgressiveVideoAdUnixSecs);
        MEMBER(lastFreeSpinUnixMs);
        MEMBER(nextFreeBonusSpinAtUnixMs);
        MEMBER(leaderboardScore);
        MEMBER(inventory);
        MEMBER(equippedItems);
        MEMBER(timedBags);
        MEMBER(tutorialBotMatchesCompleted);
        MEMBER(tutorialTimedBagGranted);
        MEMBER(timedBagVictoriesSinceLastRoll);
        MEMBER(claimedAchievements);
        MEMBER(achievementsToCollect);
        MEMBER(careerStageStars);
        MEMBER(careerSecsToNextFreeLife);
        MEMBER(careerNextFreeLifeAtUnixMs);
        MEMBER(careerSecsToInfiniteMatchEnd);
        MEMBER(careerInfiniteMatchEndsAtUnixMs);
        MEMBER(fakeUsers);
        MEMBER(lastSavedUnixMs);
    }
#undef MEMBER
}

template <class T>
concept SavedList = std::same_as<T, std::vector<typename T::value_type>>;

template <class T>
Json SavedForm(const T& value) {
    if constexpr (std::is_arithmetic_v<T> || std::same_as<T, std::string>) {
        return value;
    } else if constexpr (SavedList<T>) {
        JsonList list;
        list.reserve(value.size());
        for (const auto& item : value) list.push_back(SavedForm(item));
        return list;
    } else {
        JsonObject record;
        VisitSavedMembers(value, [&](const char* name, const auto& member) { record.Set(name, SavedForm(member)); });
        for (const auto& [name, member] : value.later.Object()) record.Set(name, member);
        return record;
    }
}

// Reads a profile from JSON. Numbers are limited, so that no sum in the game can overflow.
class SavedStateReader {
public:
    std::string problem;

    template <class T>
    bool Read(const Json& json, T& value, std::string_view name) {
        if (json.IsNull()) return false;
        if (Take(json, value, name)) return true;
        if (problem.empty()) problem = Str("'", name, "' has an impossible value");
        return false;
    }

private:
    static constexpr int64_t kMostCount = 1'000'000'000, kMostTime = 1'000'000'000'000'000;

    template <class T>
    bool Take(const Json& json, T& value, std::string_view name) {
        if constexpr (std::same_as<T, bool>) {
            value = json.Bool(value);
            return json.Kind() == JsonKind::Bool;
        } else if constexpr (std::same_as<T, std::string>) {
            if (json.IsText()) value = json.Text();
            return json.IsText();
        } else if constexpr (std::same_as<T, float>) {
            double number = json.Number(NAN);
            if (!std::isnan(number)) value = static_cast<float>(std::clamp<double>(number, -kMostCount, kMostCount));
            return !std::isnan(number);
        } else if constexpr (std::same_as<T, uint64_t>) {
            if (json.Integer(-1) >= 0) value = json.Integer();
            return json.Integer(-1) >= 0;
        } else if constexpr (std::is_integral_v<T>) {
            constexpr int64_t most = std::same_as<T, int> ? kMostCount : kMostTime;
            if (json.IsInteger()) value = static_cast<T>(std::clamp(json.Integer(), -most, most));
            return json.IsInteger();
        } else if constexpr (SavedList<T>) {
            for (const Json& item : json.List())
                if (typename T::value_type entry{}; Read(item, entry, name)) value.push_back(std::move(entry));
            return json.IsList();
        } else {
            JsonObject later = json.Object();
            VisitSavedMembers(value, [&](const char* key, auto& member) {
                Read(json[key], member, key);
                later.erase(key);
            });
            if (!later.empty()) value.later = std::move(later);
            return json.IsObject();
        }
    }
};

}  // namespace

std::string OfflineStateFile::Write(const OfflineBackendState& state) {
    return SavedForm(state).WritePretty();
}

OfflineStateFile::Found OfflineStateFile::Read(std::string_view text, OfflineBackendState& state,
                                               std::string& problem) {
    constexpr int kMostLevel = 1000;  // the game loops over all levels below the player's
    Json root;
    if (!ParseJson(text, root, &problem)) return Found::Nothing;
    if (!root.IsObject()) {
        problem = "the file holds no profile";
        return Found::Nothing;
    }
    SavedStateReader reader;
    reader.Read(root, state, "profile");
    state.level = std::min(state.level, kMostLevel);
    problem = reader.problem;
    return problem.empty() ? Found::Whole : Found::Parts;
}
