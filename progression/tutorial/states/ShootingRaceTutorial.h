#pragma once
// The first lesson: a swipe sends the ball into a target. After a miss the player tries again. The lesson is prepared
// while UIWaitConnectionPanel covers the screen, and its end starts the first race.
#include <string>
#include <vector>

#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "match/shooting/PlayerInputs.h"
#include "progression/tutorial/states/InGameTutorial.h"

class ShootingRaceTutorial : public InGameTutorial {
public:
    static inline engine::PerRun<bool> loading{true};
    static inline engine::PerRun<float> loadingPerc;  // 0 to 1

    // Set by the scene; either may be nullptr.
    engine::Ref<engine::SceneObject> TrailCamera;
    engine::Ref<engine::SceneObject> brokenTargetTemplate;

    bool ShotDone = false;  // the target is hit

    void OnEnter() override;
    void OnStep(int step) override;
    void OnExit() override;
    void OnInterrupt() override;
    void OnSwipeState(PlayerInputs::TouchState state, bool isGood);

    void OnFrame() override;

private:
    void SetupScene();
    void SetupShot();
    void SetupTarget();
    engine::Routine Prepare();
    engine::Routine WarmUp();
    void ShowSwipe();
    void Shoot();
    void JudgeShot();
    engine::Routine TryAgain();
    void PutAway();

    std::vector<std::string> toolTipStart_, toolTipEnd_;  // text keys, one for each step
    int currentStep_ = -1;
    double loadedTime_ = 0;  // game time from which the player can shoot; 0 before
    bool swipeStarted_ = false;
    bool firstTime_ = true;
    bool interrupted_ = false;
};
