#pragma once
// The part of an event's state that changes with every match.
#include <vector>

struct ActiveEventProgress {
    using Counters = std::vector<int>;  // for each prize stage: how often its prize was collected

    int currentStageId = 0;  // the next to play; 0 or below: none; an id that the event doesn't have: all are passed
    unsigned lifesRemaining = 0;
    Counters rewardCollectedCounters, vipRewardCollectedCounters;

    void SetData(int stageId, unsigned lifes, Counters counters, Counters vipCounters);
    void SetData(const ActiveEventProgress& other) { *this = other; }

    // Compares only as many counters as are given; false if it has fewer.
    bool Is(int stageId, unsigned lifes, const Counters& counters, const Counters& vipCounters) const;
    bool Equals(const ActiveEventProgress* other) const;
};
