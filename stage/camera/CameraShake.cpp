#include "stage/camera/CameraShake.h"

#include <algorithm>

#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Type.h"

using engine::Vector3;

DESCRIBE(CameraShake) {
    METHODS(ResetShake);
}

bool CameraShake::Start(const Vector3& target, float frequency, float duration) {
    bool isWeaker = target.SqrLength() < noiseTarget_.SqrLength();
    if (isWeaker || frequency <= 0 || duration <= 0) return false;
    noiseTarget_ = target;
    noiseStartTime_ = TimeManager::time();
    noiseDuration_ = duration;
    noiseAccumulator_ = noiseDirTimer_ = 0;
    spring_ = CameraUtils::NoiseSpringParams(0.99f, duration, frequency / duration);
    return true;
}

void CameraShake::RandomShake(float strength, float frequency, float duration) {
    Vector3 way = engine::Random::Shared().OnUnitSphere();
    if (!Start(Vector3(way.x, way.y).Normalized() * strength, frequency, duration)) return;
    noiseDirTimer_ = duration / (2 * frequency);
    float stiffness = 1 / (40 * std::max(TimeManager::deltaTime(), 1.0f / 60));  // the clock may stand still
    spring_ = {spring_.zeta * stiffness, spring_.omega * stiffness};
}

void CameraShake::Shake(const Vector3& worldDirection, float strength, float frequency, float duration) {
    Vector3 way = Owner().Rotation().Inverse() * worldDirection;
    Start(way.Normalized() * strength, frequency, duration);
}

void CameraShake::ResetShake() {
    noiseOffset_ = noiseVelocity_ = noiseTarget_ = {};
    spring_ = {};
    noiseStartTime_ = noiseDuration_ = noiseDirTimer_ = noiseAccumulator_ = 0;
}

void CameraShake::UpdateShake(float dt) {
    CameraUtils::NoiseSpring(noiseOffset_, noiseVelocity_, noiseTarget_, spring_, dt);

    float left = noiseDuration_ > 0 ? 1 - (TimeManager::time() - noiseStartTime_) / noiseDuration_ : 1;
    noiseTarget_ = Vector3(noiseTarget_.x, noiseTarget_.y) * engine::Clamp01(left);

    if (noiseDirTimer_ <= 0) return;
    noiseAccumulator_ += dt;
    if (noiseAccumulator_ < noiseDirTimer_) return;
    noiseAccumulator_ -= noiseDirTimer_;
    auto& chance = engine::Random::Shared();
    float angle = chance.Range(-180.0f, 180.0f);
    noiseTarget_ = engine::Quaternion::AngleAxis(angle, chance.OnUnitSphere()) * noiseTarget_;
}
