#pragma once
// A striker's ball. It flies in fixed steps of its own, not as a rigid body, so that every flight can be repeated.
#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneObject.h"
#include "match/PlayerStats.h"
#include "physics/types.h"
#include "progression/minigames/IBoxTakedownPlayableEntity.h"

namespace engine {
class PhysicsMaterial;
class TrailRenderer;
class Rigidbody;
class SphereCollider;
struct RayHit;
}  // namespace engine
class BallBonus;
class GoalNetPhysics;
class PlayerShots;
class StateData;
class TargetsManager;

class BallPhysics : public engine::Component, public IBoxTakedownPlayableEntity {
public:
    using ColliderType = ::ColliderType;
    using Hit = BallHit;
    enum class GravityState { Fake, LerpToNormal, Normal };  // the shot's own gravity, changing to normal, normal

    // Set by the scene.
    engine::LayerMask collisionsMask, groundMask, wallMask, poleMask, noFeedbackMask;
    std::shared_ptr<const engine::PhysicsMaterial> material;
    engine::Color trailColor, trailColor2;  // trailColor2: an opponent's free kick, once the keeper has touched it
    float bouncinessCoeff = 1;              // share of its speed that it keeps as it becomes a rigid body

    engine::Ref<GoalNetPhysics> goalNet;  // set by the net
    engine::Ref<PlayerShots> shots;       // the striker; set by the match manager
    PlayerStats playerStats;
    bool isPlayerBall = false;  // its object has the tag "Ball"

    // Copied from the striker before each shot.
    engine::Plane goalPlane;
    engine::Rect goalArea;
    engine::Vector3 windDir;  // of the mini-game; it changes where a shot is aimed, not its flight
    float windAcceleration = 0;

    // The flight: true from Shot() until the shot is over. The ball rolls on for a while after that.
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
    bool stopEffectEnable = false;  // the lucky shot holds it in the air
    bool hasHitMinigameBox = false;
    bool replayMode = false, shotByPlayer = false;
    double startShotTime = 0, endShotTime = 0;  // game time
    float startShotMatchTime = 0;
    float timeMultiplier = 1;
    float lastTimeOffset = 0;                 // the offset with which Shot() was called
    engine::Vector3 ballInterpolationOffset;  // from its position to where it is shown; fades out until it arrives
    Hit lastHit;
    TargetHit lastTargetHitData;

    void OnStartGame(StateData& data);
    void PrepareShot(const ShotData& shotData, float timeMult, double startShotT);
    // `timeOffset` in seconds. Above 0: the kick was that long ago. Below 0: the ball waits that long.
    void Shot(const ShotData& shotData, float timeMult, float timeOffset, bool isPlayer, bool isReplay, bool prepared);
    void Shot(const ShotData& shotData, float timeMult, bool isPlayer, bool isReplay) {
        Shot(shotData, timeMult, 0, isPlayer, isReplay, false);
    }
    void Shot(const ShotData& shotData, bool isPlayer, bool isReplay) { Shot(shotData, 1, isPlayer, isReplay); }
    engine::Routine ShotDelayed(ShotData shotData, float timeMult, float timeOffset);
    void UndoShot();
    void DisableCustomPhysics() { physicsEnabled = false; }
    void PlaceForShot();  // on its striker's spot
    void SetPosition(const engine::Vector3& position);
    void ToggleCollision(bool value) { canCollide = value; }
    void LerpToPosition(const engine::Vector3& target, double startTime, double endTime);
    bool Rollback(float offset, float& error);
    // The keeper saves the ball. Returns how much of the time step was used.
    float OnGKImpact(const engine::Vector3& prevPos, const engine::Vector3& normal, float timestep,
                     const engine::Vector3& extraForce, const UseBounceForce& useBounceForce);
    void SetPellaroPhysics(bool active);  // makes it a rigid body, or ends that
    void EnableTrail();
    void DisableTrail();
    void ClearTrail();
    void SetTrailColor(const engine::Color& color);  // until the next shot

    engine::Vector3 GetPosition() const;  // in the physics; the object is drawn a little behind it
    engine::Vector3 GetPrevPosition() const;
    engine::Vector3 GetPrevPositionTime() const;
    engine::Vector3 GetVelocity() const;
    engine::Vector3 GetGravity() const;
    engine::Vector3 GetConstantAcceleration() const;
    engine::Vector3 GetNextPosition(float seconds = -1) const;
    engine::Vector3 GetFuturePositionInTime(float seconds) const;
    engine::Vector3 GetFuturePositionInTimeUnClamped(float seconds) const;
    engine::Vector3 GetHistoryPositionInTime(float secondsAgo) const;  // zero when it isn't known any more

    float GetTimeFor2dDisplacement(float magnitude) const { return magnitude / now_.velocity.Length(); }

    float shotTime() const;
    float shotDuration() const { return endShotTime - startShotTime; }
    float normalizedShotTime() const;  // 1 at the planned arrival, more after it; 0 without a shot
    bool shouldUpdateCamera() const;

    // In the mini-game with boxes, the ball becomes a rigid body once it has hit a box.
    void OnChallengeStarting() override;
    void OnChallengeStart() override {}
    void OnChallengeEnded() override;
    void OnShotStarting() override { hasHitMinigameBox = false; }
    void OnShotEnded() override;
    void OnBoxHit(const engine::Vector3& normal, bool isBaseBox, bool isFirstHit) override;
    engine::Vector3 GetEntityPosition() const override { return GetPosition(); }
    engine::Vector3 GetPreviousEntityPosition() const override { return GetPrevPosition(); }
    engine::Vector3 GetEntityVelocity() const override;
    void ForceEntityPosition(const engine::Vector3& position) override { Owner().SetPosition(position); }
    void SetColliderActive(bool active) override;

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    // The ball at the end of a step. Times count from the kick, so that the same shot is the same at any time.
    struct BallState {
        engine::Vector3 position, velocity;
        engine::Quaternion rotation;
        engine::Vector3 angularVelocity;  // radians a second
        float time = 0;                   // game time since the kick, in seconds
    };
    static constexpr int kStatesCount = 64;

    // BallPhysics.cpp
    void SetCurvedShot(const ShotData& shot);
    void SetDirectShot(const ShotData& shot);
    void Move();
    float Step(float step);
    void Advance(float step);
    void Turn(float step);
    void BendGravity(float step);
    void FollowLerp();
    engine::Vector3 Predict(const engine::Vector3& from, float seconds) const;
    int FindState(float time) const;
    void Draw();
    void FadeTrail();
    float Progress() const { return 1 - goalETA_ / flyingTime_; }  // share of the planned flight that is over
    bool IsPenalty() const;
    static engine::Vector3 AboveGround(engine::Vector3 position);

    // BallPhysics_Collisions.cpp
    float Collide(const engine::Vector3& from, const engine::Vector3& velocity, float step);
    std::vector<engine::RayHit> FindContacts(const engine::Vector3& from, const engine::Vector3& to) const;
    bool FindOverlap(const engine::Vector3& from, const engine::Vector3& to, float radius, engine::RayHit& hit) const;
    ColliderType Classify(const engine::Collider& collider) const;
    bool PassesThrough(const engine::Collider& collider) const;
    float Touch(const engine::Vector3& from, const engine::RayHit& contact, float step);
    void SetLastHit(ColliderType type, engine::Collider* collider, const engine::Vector3& point,
                    const engine::Vector3& normal);
    void SendHit();
    float Bounce(const engine::Vector3& from, const engine::Vector3& point, const engine::Vector3& normal,
                 float friction, float restitution, float step);
    float BounceOffWall(const engine::Vector3& from, const engine::Vector3& point, const engine::Vector3& normal,
                        float step);
    void Reflect(const engine::Vector3& normal, float friction, float restitution, float step);
    void Roll(const engine::Vector3& along, const engine::Vector3& normal);
    void BounceOffPole();
    void BounceOffKeeper();
    void KeepOutOfGoal();
    bool TouchNet(const engine::Vector3& from, const engine::Vector3& velocity, float free, float step);
    void BounceOffNet(const engine::Vector3& from, const engine::Vector3& velocity, const NetHit& hit, float step);
    void HitForeseenWall(float step);

    // BallPhysics_Body.cpp
    void AddBody();
    void LetGo(const engine::Vector3& velocity);

    // BallPhysics_Outcome.cpp
    void CheckGoal(const engine::Vector3& from, const engine::Vector3& to);
    void CheckTargets(const engine::Vector3& from, const engine::Vector3& to);
    bool OnTrigger(const engine::RayHit& contact);
    void EnterFireRing(engine::SceneObject& ring);
    void HitTarget(engine::Collider* collider, const engine::Vector3& point, const engine::Vector3& normal);
    float WaitAfterFlight() const;
    void EndFlight();
    void CheckPassedGoal();
    void OnMissedTargets();
    bool IsRemote() const;
    void ReportOutcome();
    void SendShotAchievementEvent() const;

    engine::Ref<StateData> stateData_;
    engine::Ref<TargetsManager> targetsManager_;
    engine::Ref<BallBonus> bonuses_;
    engine::Ref<engine::TrailRenderer> trail_;
    engine::Color trailCurrentColor_;

    BallState now_;  // the ball's state in the physics
    std::array<BallState, kStatesCount> states_;
    int newest_ = 0;
    double kickTime_ = 0;    // game time that the states count from
    float accumulator_ = 0;  // seconds that the flight is behind the clock; below 0 it is ahead
    int stuckSteps_ = 0;     // successive steps that a contact ended at once
    engine::Vector3 gravity_, constAccel_;
    GravityState gravityState_ = GravityState::Normal;
    float flyingTime_ = 1, goalETA_ = 0;  // planned, and what is left of it
    float disableTime_ = 0;               // seconds that it rolls on after its flight
    bool shotOutcomeSent_ = false, hasPassGoal_ = false;
    bool useGoalCheckFix_ = true;  // goals are checked with the ball's position after contacts, not before
    int lastNetTriangle_ = 0;
    bool wasFirstNetHitPosSide_ = false;  // it first touched the net from outside
    bool isRigid_ = false;
    engine::Ref<engine::Rigidbody> body_;  // nullptr while none is needed
    engine::Ref<engine::SphereCollider> collider_;
    bool keepsBody_ = false;

    engine::Plane wallPlane_;
    bool wasWallCollided_ = false;  // in the previous flight
    engine::Vector3 keeperForce_;
    UseBounceForce bounceFormGk_;
    int justGkColided_ = 0;                    // steps for which it stays where the keeper touched it
    std::optional<engine::Vector3> atGloves_;  // after a save: the next frame still shows it here, at the gloves
    bool lerpToPos_ = false;
    double lerpStartTime_ = 0, lerpEndTime_ = 0;  // game time
    engine::Vector3 startLerpPos_, lerpToTarget_;
};
