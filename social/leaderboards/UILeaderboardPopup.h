#pragma once
// The weekly leaderboards.
#include "engine/scene/PerRun.h"
#include "engine/scene/Component.h"

class UILeaderboardPopup : public engine::Component {
public:
    static inline engine::PerRun<bool> NoEnterAnim;
};
