#pragma once
// A striker's ball. It flies by its own fixed steps, not as a rigid body, so that every flight can be repeated.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "match/PlayerStats.h"
#include "physics/types.h"

class BallBonus;
class GoalNetPhysics;
class PlayerShots;
class StateData;

class BallPhysics : public engine::Component {
public:
    using ColliderType = ::ColliderType;
    using Hit = BallHit;
    enum class GravityState { Fake, LerpToNormal, Normal };  // a shot's own, on the way to, and the earth's

    // Set by the scene.
    engine::LayerMask collisionsMask, groundMask, wallMask, poleMask, noFeedbackMask;

    engine::Ref<GoalNetPhysics> goalNet;  // set by the net
    engine::Ref<PlayerShots> shots;       // the striker; set by the match manager
    PlayerStats playerStats;
    bool isPlayerBall = false;  // by the tag "Ball"

    // Copied from the striker before each shot.
    engine::Plane goalPlane;
    engine::Rect goalArea;
    engine::Vector3 windDir;  // of the mini-game; the shot takes it into account, not the flight
    float windAcceleration = 0;

    // The flight: on from Shot() until the shot is over. The ball rolls on for a while after that.
    bool physicsEnabled = false;
    bool canCollide = true;
    bool isGoal = false, isOut = false;
    bool hasHitTarget = false, hasHitCrossbar = false, hasFireRing = false;
    bool gkCollided = false, wallCollided = false;
    bool topPost = false, pole = false;
    bool firstNetHit = true;  // it hasn't touched the net yet
    int willHitWall = 0;
    bool willBeBlocked = false, canUseLerp = false;  // set by the keeper
    bool disableCamera = false;
    bool replayMode = false, shotByPlayer = false;
    float startShotTime = 0, endShotTime = 0, startShotMatchTime = 0;  // game time and match time
    float timeMultiplier = 1;
    Hit lastHit;
    TargetHit lastTargetHitData;

    void OnStartGame(StateData& data);
    void PrepareShot(const ShotData& shotData, float timeMult, float startShotT);
    // With an offset above 0 the kick was so many seconds ago; below 0 the ball waits.
    void Shot(const ShotData& shotData, float timeMult, float timeOffset, bool isPlayer, bool isReplay, bool prepared);
    void UndoShot();
    void SetPosition(const engine::Vector3& position);
    void ToggleCollision(bool value) { canCollide = value; }
    void LerpToPosition(const engine::Vector3& target, float startTime, float endTime);
    bool Rollback(float offset, float& error);
    // The keeper's save; the step that was used up.
    float OnGKImpact(const engine::Vector3& prevPos, const engine::Vector3& normal, float timestep,
                     const engine::Vector3& extraForce, const UseBounceForce& useBounceForce);
    void SetPellaroPhysics(bool active);  // as a rigid body, or back
    void EnableTrail();
    void DisableTrail();

    engine::Vector3 GetPosition() const;  // of the physics; the object is drawn a little behind
    engine::Vector3 GetPrevPosition() const;
    engine::Vector3 GetPrevPositionTime() const;
    engine::Vector3 GetVelocity() const;
    engine::Vector3 GetGravity() const;
    engine::Vector3 GetConstantAcceleration() const;
    engine::Vector3 GetNextPosition(float seconds = -1) const;
    engine::Vector3 GetFuturePositionInTime(float seconds) const;
    engine::Vector3 GetFuturePositionInTimeUnClamped(float seconds) const;
    engine::Vector3 GetHistoryPositionInTime(float secondsAgo) const;  // zero when it isn't known any more

    float shotTime() const;
    float shotDuration() const { return endShotTime - startShotTime; }
    float normalizedShotTime() const;  // 1 at the planned arrival, and on
    bool shouldUpdateCamera() const;
};
