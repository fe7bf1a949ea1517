#pragma once
// One shot at four rings: free once an hour, else paid with a premium shot. Each ring of a set of prizes is won once.
#include <cstdint>

#include "localbackend/OfflineProtobufBuilders.h"
#include "protocol/forward.h"

struct OfflineBackendState;

struct OfflineLuckyShotHelper {
    static constexpr int FreeCooldownSeconds = 3600;
    static constexpr int PremiumShotProductId = 99'991;
    static constexpr int RingCount = 4;

    static int64_t SecondsUntilFree(const OfflineBackendState& state, int64_t nowUnixMs);
    static vazizo::lucky_shot BuildStatus(OfflineBackendState& state,
                                          int64_t nowUnixMs = OfflineProtobufBuilders::CurrentServerTimestampMs());
    // A miss uses up the shot, but has the same result as a shot that isn't allowed.
    static vazizo::minigame_response ResolveShot(
        OfflineBackendState& state, const vazizo::minigame_result* shot, bool wasFree, int prizeSetId,
        int64_t nowUnixMs = OfflineProtobufBuilders::CurrentServerTimestampMs());
};
