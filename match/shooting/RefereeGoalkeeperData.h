#pragma once
// What a referee would need to judge the player's last dive; it is sent along with it.
#include "engine/base/Math.h"
#include "engine/scene/PerRun.h"

struct RefereeGoalkeeperData {
    engine::Vector3 ptStart{}, ptEnd{};  // of the swipe, on the keeper's plane
    double ballETA = 0, time = 0;        // game time
    float extraTime = 0;
    float lastShotStrength = 0;
    engine::Vector3 lastShotFinalTarget{};
    int LastShotPositionIndex = 0, LastShotTrickIndex = 0;
    engine::Vector3 goalKeeperPosition{}, perfectPlungeTarget{};
    bool autoOrnullPlunge = false;  // he dived automatically, or not at all

    static engine::PerRun<RefereeGoalkeeperData> LastRefereeGKData;
};

inline engine::PerRun<RefereeGoalkeeperData> RefereeGoalkeeperData::LastRefereeGKData;
