#pragma once
// Arithmetic of cameras: how large a ball is on the screen, where to stand to see it, and the spring of shakes.
#include "engine/base/Math.h"

namespace engine {
class Camera;
}

class CameraUtils {
public:
    static float GetFocalLength(const engine::Camera& camera);  // pixels
    // The area that a sphere covers on the screen, in square pixels, and the field of view with which it covers so
    // much.
    static float ProjectSphere(const engine::Vector3& center, float radius, const engine::Camera& camera);
    static float GetFov(const engine::Vector3& center, float radius, const engine::Camera& camera, float wantedArea);

    // Where the camera stands and looks, seen from the ball: x right, y up, z along the shot.
    struct Framing {
        engine::Vector3 offset, target;
    };
    // So that the ball is seen below the middle by that share of half of the screen.
    static Framing GetBallOffsetAndTarget(float distance, float ballScreenPos, float angle, float fieldOfView);
    static Framing GetRandomReplayConfig();  // never the same twice in a row

    struct Spring {
        float zeta = 0, omega = 0;  // damping ratio; radians a second
    };
    // Loses the share `decay` of its swing within some seconds, at so many swings a second.
    static Spring NoiseSpringParams(float decay, float seconds, float frequency);
    // One step of it towards a place. Stable, however long the step is.
    static void NoiseSpring(engine::Vector3& place, engine::Vector3& velocity, const engine::Vector3& target,
                            const Spring& spring, float step);
};
