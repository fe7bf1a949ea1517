#pragma once
#include <vector>

// How the level that is shown of a recent opponent may differ from the real one, and for how long.
struct LevelPerceptionConfiguration {
    struct LevelSpan {
        int levelDifference = 0;
        int baseVariation = 0;
    };
    struct LevelRange {
        int playerLevel = 0;  // the range begins here
        std::vector<LevelSpan> levelSpans;
    };

    int maxDataInRam = 0;  // records kept; 0 switches it off
    int maxDataOnDisk = 0;
    int maxTimePeriod = 0;   // seconds
    int recoveryPeriod = 0;  // seconds
    std::vector<LevelRange> levelRanges;
};
