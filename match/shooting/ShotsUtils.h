#pragma once
// Computes a shot's values from the distance, the ball and the kind of kick. The player's shots, the bot's and the
// referee's all use these functions.
#include "match/Vazizo.h"

class ShotsUtils {
public:
    // The shortest and the longest flight possible, in seconds. `distanceRatio` is 0 towards the nearest part of the
    // goal and 1 towards the farthest.
    struct FlyingTime {
        float min = 0, max = 0;
    };
    static FlyingTime GetPerfectTouchSpeed(GameType gameType, ShotDistance distance, const Vazizo::ShotAnim& shotAnim,
                                           int positionIndex, float distanceRatio, int ballPower, int ballCurve,
                                           int ballAccuracy, float lateralInput);

    static float GetShotHeight(ShotDistance distance, float touchLength);  // `touchLength`: pixels upwards
    static float GetShotHeight(ShotDistance distance, float units, float perfectUnits);
    static float HeightForDirectShot(GameType gameType);  // shots that rise less are direct shots; 0: none is

    // A horizontal direction, corrected so that it misses a post by a few degrees at most. With the distances to the
    // nearest and the farthest part of the goal.
    struct Aim {
        engine::Vector3 direction;
        float distanceMin = 0, distanceMax = 0;

        float DistanceRatio(float toGoal) const { return (toGoal - distanceMin) / (distanceMax - distanceMin); }
    };
    static Aim ClampDirection(const engine::SceneObject& goalCenter, const engine::Vector3& spot, ShotDistance distance,
                              const engine::Vector3& direction, bool widened);
    static engine::Vector3 Level(const engine::Vector3& v) { return engine::Vector3(v.x, 0, v.z).Normalized(); }

    struct ExitAngles {
        float min = 0, max = 0;
    };
    static ExitAngles GetExitAngles(GameType gameType, ShotDistance distance, const Vazizo::ShotAnim& shotAnim,
                                    float height);

    static float GetLateralForce(int ballCurve, GameType gameType, const Vazizo::ShotAnim& shotAnim, float lateralInput,
                                 ShotDistance distance);
};
