#pragma once
// One striker of a match: where he stands, how he kicks, and how his swipe, the bot's aim or a network message becomes
// a shot. Source files by theme: _Swipe, _Opponent, _Kick.
#include <string>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "match/shooting/ShootPosition.h"
#include "match/shooting/ShotsUtils.h"
#include "match/types.h"
#include "match/Vazizo.h"
#include "protocol/forward.h"

namespace engine {
class ParticleSystem;
}  // namespace engine
class AnimatorHandler;
class BallPhysics;
class LookAtShotPos;
class StateData;

class PlayerShots : public engine::Component {
public:
    using Distance = ShotDistance;
    using PositioningType = ::PositioningType;
    using ShotData = ::ShotData;

    static inline engine::PerRun<bool> UseCorrection{true};  // the player's aim is corrected less beside the posts

    // Set by the scene.
    ShotDistance startDistance = ShotDistance::Near;
    engine::Ref<engine::SceneObject> striker;  // the figure; its origin is where the ball lies
    int playerId = 0;                          // 0 or 1
    bool usefakeshot = false;                  // for tests by hand: every swipe becomes the same shot

    int NeedToMove = 0, AINeedToMove = 0;  // how many spots the player and the bot still have to move on
    int RealSpeed = 0;                     // km/h of the last shot, as shown
    float speedPercent = 0;                // 0: the fastest shot possible, 100: the slowest
    int animId = 0;                        // row of the next kick in Vazizo's tables
    int trickIndex = 0;                    // of the prepared trick; 0: none
    int redBlueColor = 0;                  // 0 blue, 1 red
    // The player's: his ball's values plus his skills. The opponent's and `ballFire` are always 1.
    int ballAccuracy = 1, ballPower = 1, ballCurve = 1, ballFire = 1;
    ShotData lastShot;

    // Where the next shot is taken. PrepareNewShot() updates this.
    ShotDistance currDistance = ShotDistance::Near;
    engine::Ref<ShootPosition> shotStartPosition;
    engine::Vector3 startPosition, prevStartPosition;  // on the ground
    engine::Vector3 direction;                         // horizontal, towards the middle of the goal
    engine::Plane fieldPlane, ballPlane, goalPlane;
    engine::Rect goalArea;            // where the ball's middle fits into the goal, in world x and y
    engine::Vector3 lastDestination;  // where the swipe pointed
    engine::Vector3 lastShotTarget;

    void OnStartGame(StateData& stateData);
    void PrepareNewShot(StateData& stateData);
    void PlaceStriker(bool isPlayer, StateData& stateData, bool resetHeadPos);
    void MoveToNextPosition(StateData& stateData, bool canChangeDistance);
    void MoveToNextDistance(StateData& stateData);
    void MoveToSpecificDistance(ShotDistance distance) { currDistance = distance; }
    void SetNewBarrierForPractice();
    ShotDistance GetCurrentDistance() const { return currDistance; }
    ShootPosition* ShotStartPosition() const { return shotStartPosition; }
    engine::Vector3 SpotPosition(const StateData& stateData);  // where this striker stands at his current spot
    engine::Vector3 PlaceBeside(const PlayerShots& other, const StateData& stateData) const;  // at the spot of `other`

    void ComputeShotData(StateData& stateData, BallPhysics* ball = nullptr);  // from the last swipe into `lastShot`
    // Whether the ball will touch the wall, which may have moved by then.
    bool CheckFutureWallCollsion(StateData& stateData, const BallPhysics& ball, const engine::Vector3& startPos,
                                 float delay);
    using Aim = ShotsUtils::Aim;
    Aim ClampDirection(const engine::SceneObject& goalCenter, const engine::Vector3& direction, bool aiEnabled);
    static bool IsFastShot(float strength) { return strength > 0.8f; }

    // Computes the bot's shot into `lastShot`. With `willHit`, it avoids the wall; `extraTime` is the time in seconds
    // until the bot begins to kick.
    void ComputeAIShotData(StateData& stateData, const engine::Vector3& target, float strength, float lateralInput,
                           bool willHit, float extraTime);
    // Returns the flying time in seconds, and sets the targets, curve and exit angle of `shot`.
    float GetFlyingTime(StateData& stateData, const engine::Vector3& start, const engine::Vector3& target,
                        float strength, float lateralInput, ShotData& shot);
    float GetMaxFlyingTime(const StateData& stateData) const { return FarthestFlight(stateData).max; }
    float GetMinFlyingTime(const StateData& stateData) const { return FarthestFlight(stateData).min; }
    // False when the line is almost parallel to the plane.
    static bool LinePlaneIntersection(engine::Vector3& intersection, const engine::Vector3& linePoint,
                                      const engine::Vector3& lineVec, const engine::Vector3& planeNormal,
                                      const engine::Vector3& planePoint);
    void PrepareAnimBot(StateData& stateData, float strength);
    void ComputeHeadDirectionBot(StateData& stateData);

    // The shot of a remote opponent. His striker moves to the spot that it came from.
    void SetupLastShotFromNetwork(StateData& stateData, const vazizo::shot_taken& shotTaken);
    void PrepareAnimFromNetwork(StateData& stateData, int animId);

    void PrepareAnim(StateData& stateData, int& animId, float speed);
    float PlayShot(StateData& stateData, float extraDelay = 0, float startTime = 0);  // seconds until the ball is hit
    float PlayShotTutorial();
    void PlayShotStartAnim();
    void SetAnimSwipeSpeed(float speed);
    float GetAnimDelay() const;
    float GetShotDurationFK() const;

    // Shows the colour of the ball to save, over the head of the opponent's striker.
    engine::Routine ShowRedBlueIndicator();
    void StopIndicatorMovement();

    void OnCreate() override;

private:
    void ResetStartPosition(const StateData& stateData);
    void Step(const StateData& stateData, bool canChangeDistance, int shotsToMoveBack);
    void MoveInWallMode(StateData& stateData, bool canChangeDistance);
    void JoinPlayer(const StateData& stateData);
    void MoveTo(StateData& stateData, ShotDistance distance, int index);
    int SpotIndex() const { return shotStartPosition ? shotStartPosition->index : 0; }
    engine::Vector3 Lateral() const;  // the direction in which shots bend
    ShotsUtils::FlyingTime FarthestFlight(const StateData& stateData) const;
    void AvoidWall(StateData& stateData, ShotData& shot, const engine::Vector3& target, float extraTime) const;
    float CurveOf(const StateData& stateData, const Vazizo::ShotAnim& kick, float lateralInput) const;
    void AddAimError(ShotData& shot, float lateralForce) const;
    engine::Vector3 AimHelp(const StateData& stateData, const ShotData& shot) const;
    void Correct(const StateData& stateData, ShotData& shot, const BallPhysics& ball, float lateralForce) const;
    void RecordForReferee(const StateData& stateData, float belowBall, const engine::Vector3& help) const;
    void TellLuckyShot(const ShotData& shot) const;
    int KickFor(const StateData& stateData, float strength) const;
    const Vazizo::ShotAnim& CurrentKick(const StateData& stateData) const;
    void NameKick(const StateData& stateData);
    void LookAtAim(const StateData& stateData);
    bool IsPlayer() const;  // this is the player's side, not the opponent's
    float Kick(float impactTime, float speed);
    engine::Routine MoveIndicator();

    ShootPosition::Offset offset_;  // of this striker at the spot
    bool moveDirection_ = true;     // true: to the next spot, false: to the previous one
    int movesCounter_ = 0;          // moves since the distance changed
    std::string animName_;          // of the next kick
    engine::Ref<AnimatorHandler> animatorHandler_;
    engine::Ref<LookAtShotPos> head_;
    engine::Ref<engine::ParticleSystem> redBlueIndicator_;
    engine::RoutineHandle moveIndicator_;
};
