#pragma once
// All timed bags in one button.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UITimedBagButton : public engine::Component {
public:
    static inline engine::PerRun<bool> pressed;  // a bag is being opened: the other buttons rest
};
