#pragma once
// How distance, ball and kick shape a shot. The player's shots, the bot's and the referee's are all made with these.
#include "match/Vazizo.h"

class ShotsUtils {
public:
    // The shortest and the longest flight that is possible. `distanceRatio` is 0 towards the near end of the goal and 1
    // towards the far one.
    struct FlyingTime {
        float min = 0, max = 0;
    };
    static FlyingTime GetPerfectTouchSpeed(GameType gameType, ShotDistance distance, const Vazizo::ShotAnim& shotAnim,
                                           int positionIndex, float distanceRatio, int ballPower, int ballCurve,
                                           int ballAccuracy, float lateralInput);

    static float GetShotHeight(ShotDistance distance, float touchLength);  // pixels upwards

    struct ExitAngles {
        float min = 0, max = 0;
    };
    static ExitAngles GetExitAngles(GameType gameType, ShotDistance distance, const Vazizo::ShotAnim& shotAnim,
                                    float height);

    static float GetLateralForce(int ballCurve, GameType gameType, const Vazizo::ShotAnim& shotAnim, float lateralInput,
                                 ShotDistance distance);
};
