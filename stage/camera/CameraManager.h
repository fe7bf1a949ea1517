#pragma once
// The match camera: frames the ball before each shot and follows it in flight.
#include <vector>

#include "core/FSMObject.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "match/types.h"
#include "stage/camera/KeeperView.h"

namespace engine {
class Camera;
class ClipPlayer;
enum class CameraClear;
}  // namespace engine
class BallPhysics;
class CameraShake;
class StateData;

enum class CamStates {
    None,
    BagCutscene,
    FinishGameCutscene,
    PrepareStriker,
    StrikerBallFollow,
    StrikerBallLuckyShotFollow,
    PrepareStrikerReplay,
    StrikerBallReplayFollow,
    PrepareGoalkeeper,
    GoalkeeperBallFollow,
    SpecialEventReward
};

class CameraManager : public engine::Component {
public:
    struct FovSet {
        float logicalFov = 52;    // degrees, used to work out where the camera stands
        float graphicalFov = 52;  // degrees, used to draw
    };
    struct PerfectTouchLengths {  // swipe lengths for a shot of perfect height, in the units of InputUtils
        float near = 1.47f, med = 1.535f, far = 1.633f;

        float At(ShotDistance distance) const {
            return distance == ShotDistance::Near ? near : distance == ShotDistance::Mid ? med : far;
        }
    };
    struct CamFovByAspectRatio {
        float startFromAspectRatio = 0;  // holds for screens up to this width / height
        FovSet shootingRaceFovSet, freeKicksFovSet{51, 51};
        PerfectTouchLengths perfectTouchLengths;
    };
    std::vector<CamFovByAspectRatio> camFovByAspectRatios;  // set by the scene

    static CameraManager* Instance();  // the one created last
    void Init(StateData& stateData);
    void SetState(CamStates state);
    CamStates State() const { return fsm_.State(); }

    // The set for screens of that shape; the widest one for all wider screens. Default values if there are no sets.
    CamFovByAspectRatio ChooseCamFovSet(float aspectRatio) const;
    void SelectCamFovSet();
    const CamFovByAspectRatio& GetCurrentCamFovData() const { return fovData_; }  // of this screen

    engine::Camera* cam() const { return camera_; }  // the camera on the same object
    CameraShake* shake() const { return shake_; }

    void OnCreate() override;
    void OnFrame() override;

private:
    void AddStates();
    void Shake();
    void EnterFinishGame();
    void EnterSpecialEventReward();
    void ExitSpecialEventReward();

    // The player's shot.
    void PrepareStriker();
    void FollowWindow();
    void PrepareReplay();
    void BeginShot();
    void FollowShot();
    void FollowReplay();
    void FollowLuckyShot();
    enum class Shot { Plain, Replay, Lucky };
    void Follow(const BallPhysics& ball, Shot shot);
    float ZoomSpeed(Shot shot) const;
    void Coast();
    void Move(float dt);

    // The opponent's.
    void PrepareGoalkeeper();
    void AwaitShot();
    void FollowOpponentsBall();
    void LookIntoNet(const engine::Vector3& ball);

    engine::Ref<engine::Camera> camera_;
    engine::Ref<CameraShake> shake_;
    engine::Ref<engine::ClipPlayer> clips_;
    engine::Ref<StateData> data_;
    Vosk::Core::FSMObject<CameraManager*, CamStates> fsm_;
    CamFovByAspectRatio fovData_;

    engine::Vector3 place_;        // position without the shake, which is added anew in each frame
    engine::Vector3 velocity_;     // along the camera's own axes
    float strikerFov_ = 52;        // degrees, as last chosen by PrepareStriker()
    engine::Vector2 preparedFor_;  // size of the screen when the shot was prepared
    float ballArea_ = 0;           // square pixels that the ball covers before the shot; the zoom keeps it that large
    float fovVelocity_ = 0;        // degrees a second
    bool nextTimeUpdatePosition_ = true;  // false: a lucky shot's camera stops, as its target is almost beside it
    KeeperView keeperView_;
    KeeperWait keeperWait_;
    engine::Vector3 keeperDisplace_;     // its sideways offset from the ball's spot, as last placed
    float following_ = 0;                // how much it follows the opponent's ball, 0 to 1
    float turning_ = 0;                  // towards that ball, in degrees a frame
    float wentBack_ = 0;                 // metres that it has moved back after a goal against the player
    engine::CameraClear clearBefore_{};  // the camera's clear mode before a reward was shown
};
