#pragma once
// One striker of a match: where he stands, how he kicks, and the shot that his swipe, the bot's aim or a message
// becomes. Source files by theme: _Swipe, _Opponent, _Kick.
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

    static inline engine::PerRun<bool> UseCorrection{true};  // the player's shots may pass the posts a little farther

    // Set by the scene.
    ShotDistance startDistance = ShotDistance::Near;
    engine::Ref<engine::SceneObject> striker;  // the figure; its origin is where the ball lies
    int playerId = 0;                          // 0 or 1
    bool usefakeshot = false;                  // every swipe becomes the same shot, to try things out

    int NeedToMove = 0, AINeedToMove = 0;  // steps to other spots that the player and the bot owe
    int RealSpeed = 0;                     // km/h of the last shot, as shown
    float speedPercent = 0;                // 0 was the fastest that was possible, 100 the slowest
    int animId = 0;                        // the next kick, in Vazizo's tables
    int trickIndex = 0;                    // prepared; 0 is none
    int redBlueColor = 0;                  // 0 blue, 1 red
    int ballAccuracy = 1, ballPower = 1, ballCurve = 1, ballFire = 1;  // of the ball, with the player's skills
    ShotData lastShot;

    // The place of the next shot, from PrepareNewShot() on.
    ShotDistance currDistance = ShotDistance::Near;
    engine::Ref<ShootPosition> shotStartPosition;
    engine::Vector3 startPosition, prevStartPosition;  // on the ground
    engine::Vector3 direction;                         // level, towards the middle of the goal
    engine::Plane fieldPlane, ballPlane, goalPlane;
    engine::Rect goalArea;            // the goal's mouth less the ball, in the world's x and y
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
    engine::Vector3 SpotPosition(const StateData& stateData);  // of the current spot, as this striker stands there
    engine::Vector3 PlaceBeside(const PlayerShots& other, const StateData& stateData) const;  // at that one's spot

    void ComputeShotData(StateData& stateData, BallPhysics* ball = nullptr);  // from the last swipe into `lastShot`
    // Whether the ball will touch the wall where that will be then.
    bool CheckFutureWallCollsion(StateData& stateData, const BallPhysics& ball, const engine::Vector3& startPos,
                                 float delay);
    using Aim = ShotsUtils::Aim;
    Aim ClampDirection(const engine::SceneObject& goalCenter, const engine::Vector3& direction, bool aiEnabled);
    static bool IsFastShot(float strength) { return strength > 0.8f; }

    // The bot's shot into `lastShot`. One that `willHit` goes round the wall, as that will stand in `extraTime`
    // seconds.
    void ComputeAIShotData(StateData& stateData, const engine::Vector3& target, float strength, float lateralInput,
                           bool willHit, float extraTime);
    // Seconds of that flight; its aims, curve and angle go into `shot`.
    float GetFlyingTime(StateData& stateData, const engine::Vector3& start, const engine::Vector3& target,
                        float strength, float lateralInput, ShotData& shot);
    float GetMaxFlyingTime(const StateData& stateData) const { return FarthestFlight(stateData).max; }
    float GetMinFlyingTime(const StateData& stateData) const { return FarthestFlight(stateData).min; }
    // False for a line that runs almost along the plane.
    static bool LinePlaneIntersection(engine::Vector3& intersection, const engine::Vector3& linePoint,
                                      const engine::Vector3& lineVec, const engine::Vector3& planeNormal,
                                      const engine::Vector3& planePoint);
    void PrepareAnimBot(StateData& stateData, float strength);
    void ComputeHeadDirectionBot(StateData& stateData);

    // The shot of an opponent elsewhere; his striker goes to its spot.
    void SetupLastShotFromNetwork(StateData& stateData, const vazizo::shot_taken& shotTaken);
    void PrepareAnimFromNetwork(StateData& stateData, int animId);

    void PrepareAnim(StateData& stateData, int& animId, float speed);
    float PlayShot(StateData& stateData, float extraDelay = 0, float startTime = 0);  // seconds until the ball is hit
    float PlayShotTutorial();
    void PlayShotStartAnim();
    void SetAnimSwipeSpeed(float speed);
    float GetAnimDelay() const;
    float GetShotDurationFK() const;

    // The colour of the ball to save, over the head of the opponent's striker.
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
    engine::Vector3 Lateral() const;  // along which shots bend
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
    bool IsPlayer() const;  // and not the opponent
    float Kick(float impactTime, float speed);
    engine::Routine MoveIndicator();

    ShootPosition::Offset offset_;  // of this striker at the spot
    bool moveDirection_ = true;     // on to the next spot, or back to the one before
    int movesCounter_ = 0;          // shots from this distance
    std::string animName_;          // of the next kick
    engine::Ref<AnimatorHandler> animatorHandler_;
    engine::Ref<LookAtShotPos> head_;
    engine::Ref<engine::ParticleSystem> redBlueIndicator_;
    engine::RoutineHandle moveIndicator_;
};
