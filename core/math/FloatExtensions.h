#pragma once
// Comparisons that tolerate rounding errors.
#include "engine/base/Math.h"

class FloatExtensions {
public:
    static bool AlmostEqual(float f, float other) { return engine::Approximately(f, other); }
    static bool AlmostZero(float f) { return engine::Approximately(f, 0); }
};
