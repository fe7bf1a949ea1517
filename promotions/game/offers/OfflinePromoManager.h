#pragma once

// The offers that the game makes by itself, with the local backend.
class OfflinePromoManager {
public:
    static void EnsureExists();
    static bool CanAttemptShow();  // the main page is idle
    static bool TryShowNext();
    static void HandleMatchWon(int totalWins);
    static void HandleTierMatchWon(int tierId);
    static void ClearAllOfflinePromoPrefs();
};
