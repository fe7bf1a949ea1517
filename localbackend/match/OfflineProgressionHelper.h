#pragma once
struct OfflineBackendState;

// Experience and levels.
struct OfflineProgressionHelper {
    // Adds the experience for a match of that tier, with the bonus of the player's balls, and returns it.
    static int ApplyMatchXp(OfflineBackendState& state, int tierId, bool won);
    static void AddXp(OfflineBackendState& state, int amount);
    static void ApplyLevelUps(OfflineBackendState& state);  // grants the money and the bag of each completed level
};
