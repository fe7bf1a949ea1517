#pragma once
// How far the player has come in an event.
#include "engine/scene/PerRun.h"
#include "engine/scene/Component.h"

class UISpecialEventProgressPage : public engine::Component {
public:
    static inline engine::PerRun<bool> AnimateEntrance{true};
};
