#pragma once
// What this build of the game offers.
#include "engine/scene/PerRun.h"

class GameSettings {
public:
    static inline engine::PerRun<bool> officialKitsShopEnabled{true};
    static bool OfficialKitsShopEnabled() { return *officialKitsShopEnabled; }
    static inline engine::PerRun<bool> forceWorldCupStadium;  // for every match outside the career
    static bool ForceWorldCupStadium() { return *forceWorldCupStadium; }
};
