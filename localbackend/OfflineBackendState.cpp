#include "localbackend/OfflineBackendState.h"

#include <algorithm>
#include <limits>

#include "engine/base/Bytes.h"
#include "engine/base/Random.h"
#include "localbackend/OfflineGuestDisplayNameBuilder.h"

int SaturatedInt(int64_t value) {
    return static_cast<int>(
        std::clamp<int64_t>(value, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

static std::string NewToken(const char* prefix) {
    return prefix + engine::RandomGuid(engine::Random::Shared());
}

void OfflineBackendState::EnsureDefaults(bool isNewProfile) {
    if (userId.empty()) {
        userId = NewToken("").substr(0, 16);
        isNewProfile = true;
    }
    if (displayName.empty()) displayName = OfflineGuestDisplayNameBuilder::RandomGuestUsername();
    if (persistentAuthToken.empty()) persistentAuthToken = "pat_" + userId;
    if (accessToken.empty()) accessToken = NewToken("atk_");
    if (alternateToken.empty()) alternateToken = NewToken("alt_");

    static const OfflineBackendState fresh{};
    for (int slot = 1; slot < kEquipmentSlots; ++slot)  // every figure needs clothes
        if (equippedItemsSlot[slot].empty()) equippedItemsSlot[slot] = fresh.equippedItemsSlot[slot];

    if (isNewProfile && softCurrency == 0) softCurrency = kStartingCoins;
    if (isNewProfile && hardCurrency == 0) hardCurrency = kStartingCash;
    level = std::max(level, 1);
    if (isNewProfile && careerLives < 1) careerLives = fresh.careerLives;
    if (gamesPlayed == 0 && softCurrency == 5000 && hardCurrency == 50) {  // the starting amounts of old profiles
        softCurrency = kStartingCoins;
        hardCurrency = kStartingCash;
    }
    SyncTotalWinningsFromWins();
}

void OfflineBackendState::RenewSessionTokens() {
    accessToken = NewToken("atk_");
    alternateToken = NewToken("alt_");
}

void OfflineBackendState::SyncTotalWinningsFromWins() {
    totalWinnings = std::max(gamesWon, 0);
}

void OfflineBackendState::MarkAllFtueTutorialsComplete() {
    tutorialCompletedStatesList.assign(AllFtueTutorialStateIds.begin(), AllFtueTutorialStateIds.end());
    tutorialIndex = std::ranges::max(AllFtueTutorialStateIds) + 1;
    tutorialDone = true;
    tutorialBotMatchesCompleted = 2;
    tutorialTimedBagGranted = true;
}

// ---- Money

static void Credit(uint64_t& balance, int64_t amount) {
    constexpr uint64_t most = std::numeric_limits<int64_t>::max();  // the most that the file can hold
    if (amount > 0) balance = std::min(balance + amount, most);
}

static int Reported(uint64_t balance) {
    return static_cast<int>(std::min<uint64_t>(balance, std::numeric_limits<int>::max()));
}

void OfflineBackendState::AddCoins(int64_t amount) {
    Credit(softCurrency, amount);
}
void OfflineBackendState::AddCash(int64_t amount) {
    Credit(hardCurrency, amount);
}
int OfflineBackendState::ReportedCoins() const {
    return Reported(softCurrency);
}
int OfflineBackendState::ReportedCash() const {
    return Reported(hardCurrency);
}

// ---- Products

int OfflineBackendState::GetProductQuantity(int productId) const {
    auto entry = std::ranges::find(inventory, productId, &OfflineInventoryEntry::productId);
    return entry == inventory.end() ? 0 : entry->quantity;
}

void OfflineBackendState::SetProductQuantity(int productId, int quantity) {
    auto entry = std::ranges::find(inventory, productId, &OfflineInventoryEntry::productId);
    if (entry == inventory.end())
        inventory.push_back({productId, quantity});
    else
        entry->quantity = quantity;
}

void OfflineBackendState::AddProductQuantity(int productId, int delta) {
    SetProductQuantity(productId, SaturatedInt(int64_t{GetProductQuantity(productId)} + delta));
}
