#pragma once
// The second lesson: the bot shoots, time slows to a stop, and a swipe towards the ball saves it. After the lesson, the
// first free kicks start.
#include "physics/keeper/GoalkeeperInputs.h"
#include "progression/tutorial/states/InGameTutorial.h"

class GoalkeepingTutorial : public InGameTutorial {
public:
    void OnEnter() override;
    void OnStep(int step) override;
    void OnExit() override;
    void OnInterrupt() override;
    void OnSwipeState(GoalkeeperInputs::TouchState state, bool isGood);

    void OnFrame() override;

private:
    enum Steps { Greeting, RunUp, Flight, Dive, Praise, StepCount };

    void SetupScene();
    void SetupBot();
    void SetupKeeper();
    void Shoot();
    void SlowDown();
    void SpeedUp();
    static void RestoreTime();

    bool readyToPlunge_ = false;
    bool slowedDown_ = false;
    bool handShown_ = false;
    double toolTipShowTime_ = 0;           // real time
    float timeMultAtSave_ = 0;             // the game clock's multiplier when he saved the ball
    float timeSinceSpeedUpTimeStart_ = 0;  // real seconds
};
