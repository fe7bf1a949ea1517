#pragma once
// The match camera: frames the ball before each shot and follows it in flight.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
}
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
        float logicalFov = 0;    // with which the ball is framed
        float graphicalFov = 0;  // with which it is seen
    };
    struct PerfectTouchLengths {  // swipes of perfect height, in units (InputUtils)
        float near = 1.47f, med = 1.535f, far = 1.633f;
    };
    struct CamFovByAspectRatio {
        float startFromAspectRatio = 0;  // holds for screens up to this width / height
        FovSet shootingRaceFovSet, freeKicksFovSet;
        PerfectTouchLengths perfectTouchLengths;
    };
    std::vector<CamFovByAspectRatio> camFovByAspectRatios;  // set by the scene

    static CameraManager* Instance();  // the one created last
    void Init(StateData& stateData);
    void SetState(CamStates state);
    CamFovByAspectRatio GetCurrentCamFovData() const;  // of this screen

    engine::Camera* cam() const;  // of the same object
    CameraShake* shake() const;
};
