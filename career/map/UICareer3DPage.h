#pragma once
// The map of the career.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UICareer3DPage : public engine::Component {
public:
    static inline engine::PerRun<bool> canTap{true};  // the map takes taps
};
