#pragma once
// Shakes its object all the time, on top of whatever else moves it.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class TransformShaker : public engine::Component {
public:
    float xMagnitude = 0, yMagnitude = 0, zMagnitude = 0;  // full range of the movement, in world units
    float averageShakeInterval = 0.1f;                     // seconds, at least 0.05
    bool shakeEnabled = true;

    void OnEnable() override;
    void OnDisable() override { StopAllRoutines(); }

private:
    struct Axis {
        float from = 0, to = 0, now = 0;
        double startTime = 0;
        float duration = 0;
        float Step(double time, float magnitude, float interval);  // how far to move
    };
    engine::Routine Shake();
    Axis x_, y_, z_;
};
