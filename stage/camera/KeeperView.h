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
    float camLookDir = 10;            // metres before the keeper, where it looks
    float camFovValue = 55;           // degrees; more on screens narrower than 9:16
    float sidePosDisplace = 1.3f;     // metres aside when the shot comes from a side spot,
    float centerPosDisplace = 0.85f;  // and from the middle one
    float netAlpha = 0.25f;           // of the goal net, which hangs in the way

    // Places the camera and makes the net clear; returns the step aside.
    engine::Vector3 Frame(const StateData& data, engine::Camera& camera) const;
};

// While he waits, a keeper sees his whole goal from afar. During the run-up the camera closes in on his view, which is
// too narrow for the posts. What stands behind the goal is cut away meanwhile.
class KeeperWait {
public:
    void Begin(engine::Camera& camera, bool fromMiddle);  // which has been given his view
    // With the seconds since the kick, below 0 during the run-up.
    void CloseIn(engine::Camera& camera, float shotTime);
    void Finish(engine::Camera& camera);

private:
    void Show(engine::Camera& camera, float share) const;  // 0: the goal, 1: his view

    engine::Vector3 place_;
    engine::Quaternion turn_;
    float fieldOfView_ = 0, nearPlane_ = 0;
    float aside_ = 0;  // metres: he must not hide the striker
    float runUp_ = 0;  // when the run-up was first seen
    bool isRunning_ = false;
};
