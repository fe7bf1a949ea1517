#pragma once
// The player's saved profile. The file has the same members in the same order. Times are UTC. `later` holds members
// that a later version has added; they are written back into the file.
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Json.h"

struct OfflineInventoryEntry {
    int productId = 0;
    int quantity = 0;  // for a ball or a skill: its level
    engine::Json later;

    bool operator==(const OfflineInventoryEntry&) const = default;
};

struct OfflineTimedBagSlot {
    int slotIndex = 0;  // 1 to 4
    int bagId = 0;
    std::string status = "collected";  // then "waiting", then "ready"
    std::string category;
    int configTierId = 0;        // number of the league in which it was won
    int64_t unlockAtUnixMs = 0;  // seconds, in spite of its name
    bool isReady = false;
    engine::Json later;

    bool operator==(const OfflineTimedBagSlot&) const = default;
};

// A made-up player.
struct OfflineFakeUserData {
    std::string userId, displayName;
    int level = 0, xp = 0;
    int gamesPlayed = 0, gamesWon = 0, goalsScored = 0;
    std::string countryCode;
    uint64_t totalWinnings = 0;
    int leaderboardScore = 0;
    int winStreak = 0, lossStreak = 0, bestWinStreak = 0;
    std::string bestShots;
    engine::Json later;

    bool operator==(const OfflineFakeUserData&) const = default;
};

struct OfflineCareerStageEntry {
    int stageId = 0;
    int stars = -1;
    engine::Json later;

    bool operator==(const OfflineCareerStageEntry&) const = default;
};

struct OfflineBackendState {
    static constexpr std::array<int, 10> AllFtueTutorialStateIds{0, 1, 2, 3, 4, 5, 6, 8, 9, 10};
    static constexpr int kEquipmentSlots = 5;
    static constexpr uint64_t kStartingCoins = 1000, kStartingCash = 20;

    int64_t nextDailyBonusUnixSecs = 0;
    int64_t lastFreeLuckyShotUnixMs = 0;  // 0: never
    int luckyShotPrizeSetId = 1;
    std::vector<int> luckyShotCollectedPrizes;  // rings that were won in that set
    int schemaVersion = 1;

    std::string userId, displayName;
    std::string persistentAuthToken, accessToken, alternateToken;  // never log them
    uint64_t softCurrency = kStartingCoins, hardCurrency = kStartingCash;
    int level = 1;
    int xp = 0;  // within the level
    int gamesWon = 0, gamesPlayed = 0, goalsScored = 0;
    std::string countryCode = "US";
    uint64_t totalWinnings = 0;
    int winStreak = 0, lossStreak = 0, bestWinStreak = 0;
    std::string bestShots;  // the best score of a shooting race; empty: none

    int careerProgress = 0;  // unused
    int careerChapterId = 1, careerStageId = 1;
    int careerLives = 3;

    bool tutorialDone = false;
    int tutorialIndex = 0;
    std::vector<int> tutorialCompletedStatesList;

    // The ball, then the man's and the woman's striker and keeper. Lists are separated by commas.
    std::string equipmentSelectedSlots = "1,2,3";
    std::array<std::string, kEquipmentSlots> equippedItemsSlot{"5000", "1,105,600,800,902,1102",
                                                               "2,105,502,807,903,1105,1400,2000",
                                                               "7,235,600,800,1102,902", "7,237,502,807,1105,903,1400"};
    std::array<std::string, kEquipmentSlots> backWritingSlot;

    int shopDealRotationSlot = -1;            // the rotation that was offered last
    std::vector<int> shopDealPurchasedSlots;  // what was bought in that rotation
    int64_t lastFreeCoinsUnixMs = 0;          // seconds, in spite of its name
    int64_t lastTimedBagVideoAdUnixSecs = 0;
    int progressiveVideoPrizeIndex = 1;  // of the next prize; 5: all are taken
    int64_t lastProgressiveVideoAdUnixSecs = 0;
    int64_t lastFreeSpinUnixMs = 0;  // unused
    int64_t nextFreeBonusSpinAtUnixMs = 0;
    int leaderboardScore = 100;

    std::vector<OfflineInventoryEntry> inventory;
    std::vector<int> equippedItems;  // unused
    std::vector<OfflineTimedBagSlot> timedBags;
    int tutorialBotMatchesCompleted = 0;
    bool tutorialTimedBagGranted = false;
    int timedBagVictoriesSinceLastRoll = 0;

    std::vector<int> claimedAchievements;    // levels that were reached
    std::vector<int> achievementsToCollect;  // reached levels whose reward isn't collected yet

    // -1: no life is coming, or unlimited play isn't on. The seconds are from the last computation.
    std::vector<OfflineCareerStageEntry> careerStageStars;
    float careerSecsToNextFreeLife = -1;
    int64_t careerNextFreeLifeAtUnixMs = -1;
    float careerSecsToInfiniteMatchEnd = -1;
    int64_t careerInfiniteMatchEndsAtUnixMs = -1;

    std::vector<OfflineFakeUserData> fakeUsers;
    int64_t lastSavedUnixMs = 0;
    engine::Json later;

    bool operator==(const OfflineBackendState&) const = default;

    void EnsureDefaults(bool isNewProfile);  // fills in what is missing
    void RenewSessionTokens();
    void SyncTotalWinningsFromWins();
    void MarkAllFtueTutorialsComplete();

    // Amounts below 1 add nothing.
    void AddCoins(int64_t amount);
    void AddCash(int64_t amount);
    // The balances, limited to what the 32-bit numbers in messages can hold.
    int ReportedCoins() const;
    int ReportedCash() const;

    int GetProductQuantity(int productId) const;
    void SetProductQuantity(int productId, int quantity);  // an entry of 0 stays
    void AddProductQuantity(int productId, int delta);
};

// The nearest number that an int holds.
int SaturatedInt(int64_t value);
