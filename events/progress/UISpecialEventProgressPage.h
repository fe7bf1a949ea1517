#pragma once
// How far the player has come in an event.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UISpecialEventProgressPage : public engine::Component {
public:
    static inline engine::PerRun<bool> AnimateEntrance{true};
};
