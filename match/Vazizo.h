#pragma once
// Numbers that tune the match.
#include "engine/scene/PerRun.h"

class Vazizo {
public:
    static inline engine::PerRun<float> targetWindowTime{1.0f};  // seconds
};
