#pragma once
// Makes its object tremble like a tuning fork, less and less.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class DiapasonEffect : public engine::Component {
public:
    bool autoStart = false;
    float amplitude = 0.5f, shakeIntensity = 0.1f, shakeFrequency = 1;
    float duration = 2;

    void Shake(float amplitudeMultiplier);  // ends a shake that still runs
    void EndShake();

    void OnStart() override;
    void OnFrame() override;

private:
    float Swing(float time, float shift) const;

    engine::Vector3 basePosition_;
    float amplitudeMultiplier_ = 1;
    double shakeStartTime_ = -1;  // -1 at rest
};
