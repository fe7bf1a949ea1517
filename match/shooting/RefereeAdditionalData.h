#pragma once
// What a referee would need to judge the player's last shot; it is sent along with it.
#include "engine/base/Math.h"
#include "engine/scene/PerRun.h"
#include "match/types.h"

struct RefereeAdditionalData {
    engine::Vector2 screenSize{};  // pixels
    float screenInches = 0, screenToUnits = 0;
    float adjustYval = 0;  // units from the swipe's start up to the ball: negative if the ball is lower, else 0
    engine::Vector3 lastDestination{}, shootStartPos{}, ballStartPosition{}, autoAimOffset{};
    ShotDistance distance = ShotDistance::Near;
    int positionIndex = 0;
    GameType gameType = GameType::Targets;
    int ballId = 0, ballLevel = 0;

    static engine::PerRun<RefereeAdditionalData> LastRefereeAdditionalData;
};

inline engine::PerRun<RefereeAdditionalData> RefereeAdditionalData::LastRefereeAdditionalData;
