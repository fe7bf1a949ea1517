#pragma once
// Where the player enters an event.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UISpecialEventEnterPage : public engine::Component {
public:
    static inline engine::PerRun<bool> ShouldShowProgressPage;  // as soon as the server has let him in
};
