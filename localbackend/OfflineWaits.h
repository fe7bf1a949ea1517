#pragma once
struct OfflineBackendState;

// The player's waits for free coins, spins, lives, bags and videos.
struct OfflineWaits {
    // Limits each wait to its normal length, which it may exceed after the clock was set back.
    static void CutToFullLength(OfflineBackendState& state);
};
