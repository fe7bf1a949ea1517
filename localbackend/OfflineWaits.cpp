#include "localbackend/OfflineWaits.h"

#include <algorithm>

#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/economy/OfflineTimedBagRewardHelper.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "localbackend/profile/OfflineCareerHelper.h"

static void NotAfter(int64_t latest, std::initializer_list<int64_t*> times) {
    for (int64_t* time : times) *time = std::min(*time, latest);
}

void OfflineWaits::CutToFullLength(OfflineBackendState& state) {
    constexpr int64_t kSecond = 1000, kDay = 86'400;
    const int64_t nowMs = OfflineProtobufBuilders::CurrentServerTimestampMs(), now = nowMs / kSecond;
    NotAfter(now,
             {&state.lastFreeCoinsUnixMs, &state.lastTimedBagVideoAdUnixSecs, &state.lastProgressiveVideoAdUnixSecs});
    NotAfter(nowMs, {&state.lastFreeLuckyShotUnixMs});
    NotAfter((now / kDay + 1) * kDay, {&state.nextDailyBonusUnixSecs});
    NotAfter(nowMs + OfflineCurrencyHelper::FreeBonusSpinCooldownSecs * kSecond, {&state.nextFreeBonusSpinAtUnixMs});
    NotAfter(nowMs + OfflineCareerHelper::DefaultRefillLifeSeconds * kSecond, {&state.careerNextFreeLifeAtUnixMs});
    for (OfflineTimedBagSlot& bag : state.timedBags)
        NotAfter(now + OfflineTimedBagRewardHelper::GetTimedBagUnlockSeconds(bag.bagId), {&bag.unlockAtUnixMs});
}
