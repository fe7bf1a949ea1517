#include "stage/effects/DiapasonEffect.h"

#include "core/TimeManager.h"
#include "engine/scene/Type.h"

DESCRIBE(DiapasonEffect) {
    FIELDS(autoStart, amplitude, shakeIntensity, shakeFrequency, duration);
    METHODS(Shake, EndShake);
}

void DiapasonEffect::OnStart() {
    if (autoStart) Shake(1);
}

void DiapasonEffect::Shake(float amplitudeMultiplier) {
    EndShake();
    amplitudeMultiplier_ = amplitudeMultiplier;
    basePosition_ = Owner().Position();
    shakeStartTime_ = TimeManager::time();
}

void DiapasonEffect::EndShake() {
    if (std::exchange(shakeStartTime_, -1.0f) >= 0) Owner().SetPosition(basePosition_);
}

float DiapasonEffect::Swing(float time, float shift) const {
    float waves = 0;
    for (float pace : {62.8f, 89.0f, 103.0f}) waves += std::cos(pace * shakeFrequency * time + shift);
    const float passed = time / duration;
    return amplitude * amplitudeMultiplier_ * (1 - passed * passed) * shakeIntensity * waves / 3;
}

void DiapasonEffect::OnFrame() {
    const float time = TimeManager::time() - shakeStartTime_;
    if (shakeStartTime_ < 0 || time <= 0) return;
    if (time > duration) return EndShake();
    Owner().SetPosition(basePosition_ + engine::Vector3(0, Swing(time, 0), 0.3f * Swing(time, 0.33f)));
}
