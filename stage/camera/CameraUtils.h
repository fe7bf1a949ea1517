#pragma once
// Arithmetic of cameras: how large a ball is on the screen, where to stand to see it, and the spring of shakes.
#include "engine/base/Math.h"

namespace engine {
class Camera;
}

class CameraUtils {
public:
    static float GetFocalLength(const engine::Camera& camera);  // pixels
    // The area that a sphere covers on the screen, in square pixels, and the field of view at which it covers
    // `wantedArea`.
    static float ProjectSphere(const engine::Vector3& center, float radius, const engine::Camera& camera);
    static float GetFov(const engine::Vector3& center, float radius, const engine::Camera& camera, float wantedArea);

    // Where the camera stands and looks, seen from the ball: x right, y up, z along the shot.
    struct Framing {
        engine::Vector3 offset, target;
    };
    // Puts the ball below the middle of the screen, by the share `ballScreenPos` of half of its height.
    static Framing GetBallOffsetAndTarget(float distance, float ballScreenPos, float angle, float fieldOfView);
    static Framing GetRandomReplayConfig();  // never the same twice in a row

    struct Spring {
        float zeta = 0, omega = 0;  // damping ratio; radians a second
    };
    // A spring that loses the share `decay` of its swing within `seconds`, at `frequency` swings a second.
    static Spring NoiseSpringParams(float decay, float seconds, float frequency);
    // Moves `place` towards `target` for one step, in seconds. Stable, however long the step is.
    static void NoiseSpring(engine::Vector3& place, engine::Vector3& velocity, const engine::Vector3& target,
                            const Spring& spring, float step);
};
