#pragma once
#include "protocol/forward.h"

struct OfflineBackendState;

// The player's statistics.
struct OfflinePlayerStatsHelper {
    static void TryUpdateBestShots(OfflineBackendState& state, const vazizo::bot_match_end& data);  // of shooting races
    static void SyncToPlayerData(const OfflineBackendState& state);
};
