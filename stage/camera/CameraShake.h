#pragma once
// Shakes a camera: whoever moves the camera adds the offset and lets the shake go on.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class CameraShake : public engine::Component {
public:
    // Metres, turns, seconds. A weaker shake than the one that runs changes nothing.
    void RandomShake(float strength, float frequency, float duration);
    void Shake(const engine::Vector3& worldDirection, float strength, float frequency, float duration);
    void ResetShake();
    void UpdateShake(float dt);
    engine::Vector3 GetNoiseOffset() const { return noiseOffset_; }  // along the camera's own axes

private:
    engine::Vector3 noiseOffset_;
};
