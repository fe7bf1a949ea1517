#pragma once
// The view from behind a goalkeeper who awaits a shot.
#include "engine/base/Math.h"

class StateData;
namespace engine {
class Camera;
}

struct KeeperView {
    float camPosDir = -19.9f;         // metres from the spot of the shot; below 0: towards the keeper
    float camPosUp = 2;               // metres above the ground
    float camLookDir = 10;            // metres before the keeper; the camera looks at that point
    float camFovValue = 55;           // degrees; more on screens narrower than 9:16
    float sidePosDisplace = 1.3f;     // metres sideways when the shot comes from a side spot,
    float centerPosDisplace = 0.85f;  // and from the middle one
    float netAlpha = 0.25f;           // of the goal net, which hangs in the way

    // Places the camera and makes the net transparent; returns its sideways offset.
    engine::Vector3 Frame(const StateData& data, engine::Camera& camera) const;
};

// Before the shot, the camera stands far behind the goal and shows all of it. During the run-up it moves in to the
// KeeperView, which is too narrow for the posts. Until then, the near plane cuts away what stands behind the goal.
class KeeperWait {
public:
    void Begin(engine::Camera& camera, bool fromMiddle);  // after KeeperView::Frame()
    // `shotTime`: seconds since the kick, below 0 during the run-up.
    void CloseIn(engine::Camera& camera, float shotTime);
    void Finish(engine::Camera& camera);

private:
    void Show(engine::Camera& camera, float share) const;  // 0: the whole goal, 1: the KeeperView

    engine::Vector3 place_;
    engine::Quaternion turn_;
    float fieldOfView_ = 0, nearPlane_ = 0;
    float aside_ = 0;  // metres, so that the keeper doesn't hide the striker
    float runUp_ = 0;  // `shotTime` when the run-up began; 0 before
    bool isRunning_ = false;
};
