#pragma once
#include "engine/scene/PerRun.h"

// Makes profiles of bots.
class BotProfileCreator {
public:
    static inline engine::PerRun<bool> enableOpponentProfile{true};
};
