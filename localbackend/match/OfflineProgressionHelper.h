#pragma once
struct OfflineBackendState;

// Experience and levels.
struct OfflineProgressionHelper {
    // Adds what a match of that tier earns, with the bonus of the player's balls, and answers with that.
    static int ApplyMatchXp(OfflineBackendState& state, int tierId, bool won);
    static void AddXp(OfflineBackendState& state, int amount);
    static void ApplyLevelUps(OfflineBackendState& state);  // each level that is left pays its money and its bag
};
