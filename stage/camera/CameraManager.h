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
        float logicalFov = 52;    // with which the ball is framed
        float graphicalFov = 52;  // with which it is seen
    };
    struct PerfectTouchLengths {  // swipes of perfect height, in units (InputUtils)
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

    // The set for screens of that shape; the widest for those that are wider still. Plain values where there is none.
    CamFovByAspectRatio ChooseCamFovSet(float aspectRatio) const;
    void SelectCamFovSet();
    const CamFovByAspectRatio& GetCurrentCamFovData() const { return fovData_; }  // of this screen

    engine::Camera* cam() const { return camera_; }  // of the same object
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

    engine::Vector3 place_;               // without the shake, which shows for one frame at a time
    engine::Vector3 velocity_;            // along the camera's own axes
    float strikerFov_ = 52;               // degrees, of the last framing of a shot
    engine::Vector2 preparedFor_;         // the screen's size then
    float ballArea_ = 0;                  // square pixels that the ball covered then; following keeps it that large
    float fovVelocity_ = 0;               // degrees a second
    bool nextTimeUpdatePosition_ = true;  // a lucky shot's camera stands still while it turns to the target
    KeeperView keeperView_;
    KeeperWait keeperWait_;
    engine::Vector3 keeperDisplace_;     // the step aside of its last framing
    float following_ = 0;                // the opponent's ball: from 0 to 1
    float turning_ = 0;                  // to it, in degrees a frame
    float wentBack_ = 0;                 // metres, after a goal against the player
    engine::CameraClear clearBefore_{};  // while a reward is shown over what was there
};
