#pragma once
// The career: its chapters and stages, and how far the player has come.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class CareerManager : public engine::Component {
public:
    static inline engine::PerRun<int> CAREER_UNLOCK_LEVEL{3};  // of the player
    static inline engine::PerRun<bool> CAREER_TIER_POPUP_AUTO_OPEN{true};
};
