#include "core/lighting/ImportanceSample.h"

namespace Vosk::IBL {

using engine::Vector3;

void ImportanceSample::HammersleySample::Reset(int samplesCount) {
    x = y = 0;
    index_ = 0;
    count_ = samplesCount;
}

bool ImportanceSample::HammersleySample::Next() {
    x = 0;
    float digit = 0.5f;
    for (int bits = index_; bits != 0; bits >>= 1, digit /= 2)
        if (bits & 1) x += digit;
    y = (static_cast<float>(index_) + 0.5f) / static_cast<float>(count_);
    return ++index_ < count_;
}

Vector3 ImportanceSample::HammersleySample::HemisphereSample() const {
    const float up = 1 - x, out = std::sqrt(1 - up * up), angle = 2 * engine::kPi * y;
    return {std::cos(angle) * out, up, std::sin(angle) * out};
}

Vector3 ImportanceSample::Next(const HammersleySample& sample, float roughness, const Vector3& n) {
    const float alpha = roughness * roughness, angle = 2 * engine::kPi * sample.x;
    const float cosine = std::sqrt((1 - sample.y) / (1 + (alpha * alpha - 1) * sample.y));
    const float sine = std::sqrt(engine::Clamp01(1 - cosine * cosine));
    const Vector3 tangent = Cross(std::abs(n.z) < 0.999f ? Vector3::Forward() : Vector3::Right(), n).Normalized();
    return tangent * (sine * std::cos(angle)) + Cross(n, tangent) * (sine * std::sin(angle)) + n * cosine;
}

}  // namespace Vosk::IBL
