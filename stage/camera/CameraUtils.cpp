#include "stage/camera/CameraUtils.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/scene/PerRun.h"

using engine::kDegToRad;
using engine::kPi;
using engine::Vector3;

// --- Spheres on the screen

float CameraUtils::GetFocalLength(const engine::Camera& camera) {
    return static_cast<float>(camera.PixelHeight()) / (2 * std::tan(camera.fieldOfView * kDegToRad / 2));
}

// Square pixels for a focal length of one pixel.
static float AreaOfSphere(const Vector3& center, float radius, const engine::Camera& camera) {
    Vector3 place = camera.ViewMatrix().Point(center);
    float squared = radius * radius, behind = squared - place.z * place.z;
    return -kPi * squared * std::sqrt(std::abs((place.SqrLength() - squared) / behind)) / behind;
}

float CameraUtils::ProjectSphere(const Vector3& center, float radius, const engine::Camera& camera) {
    float focalLength = GetFocalLength(camera);
    return focalLength * focalLength * AreaOfSphere(center, radius, camera);
}

float CameraUtils::GetFov(const Vector3& center, float radius, const engine::Camera& camera, float wantedArea) {
    float area = AreaOfSphere(center, radius, camera);
    if (!(area > 0)) return camera.fieldOfView;  // the camera is beside it or within it
    float focalLength = std::sqrt(wantedArea / area);
    return 2 * std::atan(static_cast<float>(camera.PixelHeight()) / (2 * focalLength)) * engine::kRadToDeg;
}

// --- Camera positions

CameraUtils::Framing CameraUtils::GetBallOffsetAndTarget(float distance, float ballScreenPos, float angle,
                                                         float fieldOfView) {
    float height = std::tan(fieldOfView * kDegToRad / 2) * distance * ballScreenPos;
    engine::Quaternion tilt = engine::Quaternion::AngleAxis(angle, Vector3::Right());
    return {tilt * Vector3(0, height, -distance), tilt * Vector3(0, height, distance)};
}

CameraUtils::Framing CameraUtils::GetRandomReplayConfig() {
    constexpr Vector3 offsets[] = {
        {1.4f, 1.7f, -4.5f}, {0.2f, 0.2f, -4.3f}, {-2.5f, 2.1f, -4.3f}, {-3.5f, 4.0f, -5.0f}, {-8.8f, 2.0f, -2.3f}};
    static engine::PerRun<int> last;
    *last = (*last + engine::Random::Shared().Range(1, 5)) % 5;
    return {offsets[*last], {0, 0.4f, 0.4f}};
}

// --- Springs

CameraUtils::Spring CameraUtils::NoiseSpringParams(float decay, float seconds, float frequency) {
    float omega = 2 * kPi * frequency;
    return {std::log(1 - engine::Clamp01(decay)) / (-omega * std::max(seconds, 0.001f)), omega};
}

void CameraUtils::NoiseSpring(Vector3& place, Vector3& velocity, const Vector3& target, const Spring& spring,
                              float step) {
    float damping = 1 + 2 * step * spring.zeta * spring.omega;
    float pull = step * spring.omega * spring.omega, sum = damping + step * pull;
    Vector3 next = (place * damping + velocity * step + target * (step * pull)) / sum;
    velocity = (velocity + (target - place) * pull) / sum;
    place = next;
}
