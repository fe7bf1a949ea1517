#include "events/ActiveEventProgress.h"

#include <algorithm>

static bool BeginsWithCounters(const ActiveEventProgress::Counters& own, const ActiveEventProgress::Counters& given) {
    return own.size() >= given.size() && std::equal(given.begin(), given.end(), own.begin());
}

void ActiveEventProgress::SetData(int stageId, unsigned lifes, Counters counters, Counters vipCounters) {
    *this = {stageId, lifes, std::move(counters), std::move(vipCounters)};
}

bool ActiveEventProgress::Is(int stageId, unsigned lifes, const Counters& counters, const Counters& vipCounters) const {
    return currentStageId == stageId && lifesRemaining == lifes &&
           BeginsWithCounters(rewardCollectedCounters, counters) &&
           BeginsWithCounters(vipRewardCollectedCounters, vipCounters);
}

bool ActiveEventProgress::Equals(const ActiveEventProgress* other) const {
    return other && Is(other->currentStageId, other->lifesRemaining, other->rewardCollectedCounters,
                       other->vipRewardCollectedCounters);
}
