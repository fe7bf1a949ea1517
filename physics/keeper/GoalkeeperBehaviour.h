#pragma once
// One goalkeeper of a match; the player's has the tag "Player". He computes where a shot will pass him, dives, and
// deflects the ball if the dive is a save. Whether it is one was decided before, by the swipe or the bot: no collider
// takes part. Source files by theme: _Dive chooses the clip, _Swipe judges the player.
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "engine/scene/Component.h"
#include "physics/keeper/GoalkeeperInputs.h"
#include "physics/keeper/KeeperAnim.h"

class BallPhysics;
class GameplayManager;
class PlayerShots;
class StateData;

class GoalkeeperBehaviour : public engine::Component {
public:
    static constexpr float kPlungeLengthMultiplier = 3.6f;  // metres of reach for each unit of a swipe

    // Set by the scene.
    engine::Ref<engine::SceneObject> GKPlaneCenter;  // of the plane in which he meets the ball
    engine::Ref<engine::SceneObject> GKGraphics;     // the figure
    std::vector<GoalkeeperAnimation> animations;

    std::vector<KeeperAnim> newAnimations;  // for the same clips; filled at his first match
    int glovesSkill = 1;

    // The shot that he faces. Moments are game time.
    engine::Plane GKPlane;        // faces the striker
    engine::Plane GKPlaneShadow;  // in front of that, where he deflects the ball
    engine::Rect GKArea;          // the goal's mouth on his plane, seen from the ball
    bool strikerHasShot = false;  // and the ball will get here
    bool willBeGoal = false;
    engine::Vector3 perfectPlungeTarget;         // where the ball passes
    engine::Vector3 perfectPlungeTargetInPlane;  // where he meets it: farther back if it dips under the bar
    float gkPlaneBallIntersectTime = 0;          // seconds from the kick until it is there
    double ballETA = 0;                          // game time shortly before the ball is there
    float extraTime = 0, waitTime = 0;           // seconds that a dipping ball adds
    engine::Vector3 backDisplace;                // additional movement of a save, in depth
    int randomIdleId = 0;

    // His dive.
    bool willBlock = false;  // his dive is a save; false again once he has saved
    engine::Vector3 plungeTarget;
    double plungeImpactTime = -1;
    int plungeAnimationId = -1, plungeHitboxId = -1;
    engine::Vector2 plungeDeltaMovement;
    float plungeSpeed = 0;
    bool plungeMirrored = false;
    bool hasSendedPlunge = false;  // the opponent was informed that there is no dive

    // The player's swipe.
    bool validSwipe = false, wasWalidSwipe = false;  // it pointed at the ball
    bool tooSoon = false;
    float lastTouchAngle = 0;  // degrees above the horizontal

    bool isPlayerGK() const;
    engine::Vector3 GKCenter() const;

    void OnStartGame(StateData& data);
    void PrepareNewShot(StateData& data, bool isReplay);
    void OnShot(StateData& data, const ShotData& shot, BallPhysics& ball, float delay);  // seconds until the kick
    void OnRollback(float offset) { ballETA += offset; }
    void ResetParams() { wasWalidSwipe = validSwipe = willBlock = false; }

    void Plunge(StateData& data);                                             // as the player's last swipe says
    bool CheckAutoPlunge(GameplayManager& gameplaymanager, StateData& data);  // saves what comes straight at him
    void sendNullPlunge(GameplayManager& gameplaymanager, StateData& data);
    void computePlungeTargetAi(bool shouldCatch, const engine::Vector3& target);
    void PlungeAi(StateData& data);
    void GuessWrong();  // steps aside from a ball that comes at him, when he must not save it
    // Repeats the dive of a remote opponent.
    void PlungeMP(StateData& data, int animationId, int hitboxId, engine::Vector2 deltaMovement, float speed,
                  bool mirrored, bool ballSaved, const engine::Vector3& target);
    void PlungeTutorial(StateData& data);
    bool CheckPlunge(BallPhysics& ball);  // at each fixed step of a dive; true once it is over

    void computePlungeTarget(StateData& data, const GoalkeeperInputs::TouchData& touchData);
    static bool ShotIsVeryOut(const ShotData& shotData, bool forAnalytics, float plungeTargetX);
    // Returns the movement that brings a hit box to the ball, sideways and up. Its depth is stored in `backDisplace`.
    engine::Vector2 CalculateNewDisplacement(int animId, int hitboxId);
    // Returns how many metres he must move forward so as not to dive into a post. `moved`: his movement until the
    // impact; `reach`: metres that he then gets to his right.
    float ClearOfPost(const engine::Vector3& moved, float reach) const;

    void OnCreate() override;

private:
    // A dive that he could make.
    struct AnimData : GoalkeeperAnimation::Reach {
        const GoalkeeperAnimation* anim = nullptr;
        float distanceFromMain = 0;
    };

    // GoalkeeperBehaviour.cpp
    PlayerShots& Shooter(const StateData& data) const;
    BallPhysics& FacedBall(const StateData& data) const;
    AnimatorHandler& Handler() const;
    void PlayIdle();
    engine::Routine ChangeIdleAnim(std::string anim, float animSpeed, double endTime);
    void AwaitDip(const ShotData& shot, BallPhysics& ball, float delay);
    bool Reports(const StateData& data) const;
    void Report(StateData& data, bool ballSaved, float timestamp) const;
    void Save(BallPhysics& ball);
    engine::Routine Feel(const char* mood, float delay, float seconds);
    engine::Vector3 DrawRebound(const BallPhysics& ball, float speedNeeded);

    // GoalkeeperBehaviour_Dive.cpp
    void startPlunge(StateData& data, bool isABot, bool isTutorial);
    void startPlungeMP(StateData& data);
    std::optional<AnimData> ChooseDive(float impactTime, bool isABot) const;
    void SpoilDive(AnimData& dive, bool isABot) const;
    engine::Vector2 ClearOfBall(const AnimData& dive, const BallPhysics& ball, float impactTime) const;
    engine::Routine StepAside(float metres);  // to his right
    static int64_t getDisplacementsPoints(const AnimData& dive);
    static int64_t getSpeedPoints(const AnimData& dive);
    static bool Compare(const AnimData& x, const AnimData& y);  // whether x is the better one

    // GoalkeeperBehaviour_Swipe.cpp
    void JudgeTiming(StateData& data, const engine::Vector3& ball, const engine::Vector3& direction, bool isCentral,
                     int gloves, float allowance);

    bool isBeaten_ = false;
    engine::Ref<StateData> data_;
    engine::Random rng_;  // seeded with the match: saved balls bounce the same way on both machines
};
