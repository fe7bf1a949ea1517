#pragma once
// The bot as a striker.
#include "engine/scene/Component.h"
#include "match/types.h"

class PlayerAI : public engine::Component {
public:
    AISkillLevel skillLevel = AISkillLevel::very_easy;
    int powerBallStat = 1;  // of its ball
};
