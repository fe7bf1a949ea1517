#pragma once
struct OfflineBackendState;

// Whatever the player waits for: free coins, spins, lives, bags and videos.
struct OfflineWaits {
    // After the clock was set back, no wait is longer than one that begins now.
    static void CutToFullLength(OfflineBackendState& state);
};
