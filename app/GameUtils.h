#pragma once
// Small tools that many screens share.
#include "engine/base/Math.h"

class GameUtils {
public:
    static bool IsPointerOverUIObject(engine::Vector2 point);  // of the screen
};
