#pragma once
// A camera behind the keeper that no scene uses: CameraManager has its own view. It has several views to choose from,
// and can glide back after a shot to take in the whole goal.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "stage/camera/KeeperView.h"

namespace engine {
class Camera;
}
class CameraShake;
class StateData;

class GoalkeeperCamera : public engine::Component {
public:
    struct CamConfig : KeeperView {
        float endAnimSpeed = 2;        // of the glide: share of the way in a second
        float endAnimDisplace = 1.5f;  // metres that it goes back at most
        float endAnimRotSpeed = 20;    // degrees a second for a ball at the edge of the screen
    };

    // Set by the scene.
    std::vector<CamConfig> camConfigs;
    float rotationSpeed = 1;

    void PrepareNewShot(StateData& data);
    void FollowBall(const StateData& data, bool rotate);  // once a frame
    void ChangeCamConfig();
    void AnimateToPos() { gliding_ = StartRoutine(Glide()); }  // only after FollowBall() has turned the camera

    void OnCreate() override;

private:
    engine::Routine Glide();
    float SeenAt(const engine::Vector3& place) const;  // as a share of the screen's width, from the left
    float Aside() const;                               // its sideways offset, roughly as a share of the screen's width
    void TurnBy(float degrees);

    engine::Ref<engine::Camera> camera_;
    engine::Ref<CameraShake> shake_;
    engine::Ref<StateData> data_;  // from the last PrepareNewShot()
    size_t config_ = 0;
    engine::Vector3 displace_, place_, startPlace_;  // sideways offset; position without the shake, and before the shot
    bool followed_ = false;
    engine::RoutineHandle gliding_;
};
