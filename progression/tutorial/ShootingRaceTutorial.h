#pragma once
#include "engine/scene/PerRun.h"

// The first lesson: how to shoot.
class ShootingRaceTutorial {
public:
    static inline engine::PerRun<bool> loading;
    static inline engine::PerRun<float> loadingPerc;  // 0 to 1
};
