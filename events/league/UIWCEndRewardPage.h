#pragma once
// What a finished event brings the player.
#include <memory>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "protocol/forward.h"

struct SpecialEventDescription;

class UIWCEndRewardPage : public engine::Component {
public:
    static inline engine::PerRun<bool> SendServerRequest, AwardReceived, AwardConsumed;

    bool ShowCollect = false;
    std::shared_ptr<SpecialEventDescription> visibleEvent;

    void OnRewardResponse(const vazizo::seasonal_leaderboard_result& result);
};
