#pragma once
// The weekly leaderboards.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "protocol/forward.h"

class UILeaderboardPopup : public engine::Component {
public:
    static inline engine::PerRun<bool> NoEnterAnim;

    void LeaderboardDataResponse(const vazizo::leaderboard& data);
};
