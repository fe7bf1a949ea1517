#pragma once
// The crossbar mini-game: a marked piece of the bar slides to and fro, and a ball that hits it there scores. Places on
// the bar are shares of its length from its left end. Its object is shown only while a challenge runs.
#include <vector>

#include "core/Manager.h"
#include "match/MiniGameData.h"

namespace engine {
class Collider;
}

class CrossbarChallengeManager : public Manager<CrossbarChallengeManager> {
public:
    using Object = engine::Ref<engine::SceneObject>;

    // Set by the scene. The set begins at the bar's left end, and has the children "CrossbarChallengeLimit" at its
    // right end, "CrossbarLeftDelimiter" with "LeftProlongation", and "CrossbarRightDelimiter".
    Object setTemplate, CrossbarChallengeSetContainer;
    Object hitEffect, closeEffect;  // templates
    std::vector<engine::Ref<engine::Collider>> crossbarColliders;
    float prolongationScaleFactor = 1;  // for each metre between the delimiters
    float hitTolerance = 0.001f;
    float CrossbarProlongationFadeDuration = 0.4f;  // seconds in which the delimiters close on a hit

    static CrossbarChallengeManager* Running();  // nullptr if none runs
    bool ChallengeOngoing() const { return challengeOngoing_; }

    void Configure(const CrossbarChallengeConfig& currentChallenge);
    void StartChallenge();
    void EndChallenge();
    void InstantiateDynamicContent();
    void DestroyDynamicContent();
    void OnStep();  // marks a new piece for each spot, shorter and faster

    // Called by the ball.
    void OnShotStart();
    bool EvaluateHit(const engine::Vector3& ballPosition, const engine::Vector3& hitPosition,
                     const engine::Collider& hitCollider);  // whether it has scored
    void OnFlyingTimeEnded();
    void OnShotEnd();  // called by the match, before it prepares the next shot

    // This challenge changes neither the flying time nor the aim.
    void InfluenceMinAndMaxFlyingTimeForThisChallenge(float& /*flyingTimeMin*/, float& /*flyingTimeMax*/) const {}
    engine::Vector3 GetAutoAimOffset(const engine::Vector3& /*finalTarget*/, int /*accuracy*/,
                                     double /*endTime*/) const {
        return {};
    }

    float GetActiveCenter() const { return activeCenter_; }
    float GetActiveLength() const { return activeLength_; }
    engine::Vector3 GetActiveCenterWorldPosition() const { return PointAt(activeCenter_); }

    void OnFrame() override;

private:
    engine::Vector3 PointAt(float share) const { return leftEnd_ + bar_ * share; }
    void Slide();
    void PlaceDelimiters(float left, float right);
    void ShowDelimiters(bool shown);
    void AnimateLimits(float factor, float finalPosition);
    void ProcessPoint(const engine::Vector3& ballPosition) const;

    CrossbarChallengeConfig config_;
    bool challengeOngoing_ = false;
    int stepCount_ = 0;
    std::vector<Object> switchedOn_;  // colliders that were off before the challenge

    Object set_, leftDelimiter_, prolongation_, rightDelimiter_, hitEffect_, closeEffect_;
    engine::Vector3 leftEnd_, bar_;  // the left end, and the vector to the right end

    float activeCenter_ = 0.5f, activeLength_ = 1;
    float leftLimit_ = 0, rightLimit_ = 1;  // limits for the middle of the marked piece
    float speed_ = 0;                       // shares a second; negative: to the left

    bool isShooting_ = false, isFlying_ = false, hasScored_ = false;
    double hitTime_ = -1;  // game time of the point; -1: none
    float hitShare_ = 0;   // where on the bar that was
    engine::Vector3 hitPosition_;
};
