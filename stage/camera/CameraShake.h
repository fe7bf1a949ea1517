#pragma once
// Shakes a camera: the code that moves the camera adds the offset and updates the shake.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "stage/camera/CameraUtils.h"

class CameraShake : public engine::Component {
public:
    // In metres, swings during the shake, and seconds. A shake weaker than the one that runs is ignored.
    void RandomShake(float strength, float frequency, float duration);
    void Shake(const engine::Vector3& worldDirection, float strength, float frequency, float duration);
    void ResetShake();
    void UpdateShake(float dt);
    engine::Vector3 GetNoiseOffset() const { return noiseOffset_; }  // along the camera's own axes

private:
    bool Start(const engine::Vector3& target, float frequency, float duration);

    engine::Vector3 noiseOffset_, noiseVelocity_;
    engine::Vector3 noiseTarget_;  // where the spring pulls; it shrinks to zero during the shake
    CameraUtils::Spring spring_;
    double noiseStartTime_ = 0;  // game time
    float noiseDuration_ = 0;
    float noiseDirTimer_ = 0;     // seconds between two random turns of the target; 0: none
    float noiseAccumulator_ = 0;  // seconds since the last turn
};
