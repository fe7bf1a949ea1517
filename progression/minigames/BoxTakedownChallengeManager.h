#pragma once
// The mini-game in which stacks of boxes are shot down. One of three rules applies: all boxes must fall, the red ones
// must stay, or each box counts points. Sources: BoxTakedownChallengeManager (sets and shots), _Rules (points, lives,
// win and loss).
#include <optional>
#include <vector>

#include "core/Manager.h"
#include "engine/physics/Solid.h"
#include "engine/scene/Event.h"
#include "engine/scene/Routine.h"
#include "match/MiniGameData.h"

class IBoxTakedownPlayableEntity;
class MinigameBox;
namespace engine {
class ParticleSystem;
struct Contact;
}  // namespace engine

class BoxTakedownChallengeManager : public Manager<BoxTakedownChallengeManager> {
public:
    using BoxTakedownRuleType = ::BoxTakedownRuleType;
    using Object = engine::Ref<engine::SceneObject>;
    using Boxes = std::vector<engine::Ref<MinigameBox>>;

    static BoxTakedownChallengeManager* Instance() { return Get(); }
    static BoxTakedownChallengeManager* Running() { return Get() && Get()->challengeOngoing_ ? Get() : nullptr; }

    // Set by the scene
    std::vector<Object> boxSets;  // templates; the stages refer to them by name
    Object boxesSetContainer;
    Object goalObj;                           // hidden during the challenge
    Object playingEntityObj;                  // the ball
    Object hitEffect;                         // a template: particles at a shot's first hit
    float waitTimeBeforeRespawn = 0.8f;       // seconds from a hit until the shot may be judged
    float checkLoseConditionWaitTime = 0.2f;  // seconds for which the boxes rest before a loss counts

    engine::Event<> OnShotEnded;
    int Points = 0;

    bool ChallengeOngoing() const { return challengeOngoing_; }
    bool LastLost() const { return lastLost_ || lastLoseNotice_; }
    BoxTakedownRuleType CurrentRuleType() const { return minigameData_.boxTakedownConfig.RuleType; }
    const Boxes& ActiveBoxes() const { return activeBoxes_; }  // boxes that are still standing

    // Called by the match
    void Configure(const MiniGameData& gameData);
    void StartChallenge();
    void EndChallenge();
    void CheckSpawnCondition();  // before each shot: new boxes, when they are needed
    void OnTryAgain();           // the player has paid for another chance

    // Called by the ball and the boxes
    void OnShotStart();
    void OnShotMiss();
    void OnBoxHit(const engine::Contact& collision, MinigameBox& box);
    void OnBoxOnGround(MinigameBox& box);

    void OnFrame() override;
    void OnFixedStep() override;

private:
    IBoxTakedownPlayableEntity& Ball() const;
    int SetCount() const { return static_cast<int>(minigameData_.boxTakedownConfig.boxTakedownSets.size()); }
    void InstantiateNewSet(bool useSameShape);
    void SpawnSet();
    void FreeCurrentSet();
    bool AreThereMovingBoxes() const;

    static std::optional<engine::RayHit> FireRayCast(const engine::Vector3& previous, const engine::Vector3& current,
                                                     const engine::Vector3& offset);
    void HoldRedsBelow(const MinigameBox& touched);
    void ShowFirstHit(const MinigameBox& box);
    engine::Routine JudgeShot();
    engine::Routine EndShotNextFrame();
    void EndShot();

    void CheckStatus(const MinigameBox* lastFallen);
    void CheckRedsAreUp(const MinigameBox* lastFallen);
    void CheckAllAreDown(const MinigameBox& lastFallen);
    void ProcessPoint(const engine::Vector3& position, int point);
    void TakeLife();
    engine::Routine FailForRedBox();
    void AwaitLoss(int reason);
    void UpdatePendingLoss();
    void WinFeedback(int stars);
    void LoseFeedback(bool canContinue, int reason);

    MiniGameData minigameData_;
    bool challengeOngoing_ = false;
    int currentSetIndex_ = -1;
    bool shouldSpawnSet_ = false;  // in the next frame
    Object currentBoxSet_;
    Boxes activeBoxes_;
    engine::Ref<engine::ParticleSystem> cachedHitEffect_;

    // The current shot
    Boxes hittedBoxes_;  // hit while they were standing
    Boxes markedBoxes_;  // kinematic until the next shot
    engine::Vector3 previousEntityPosition_;
    engine::RoutineHandle judging_;
    bool firstHitThisShot_ = false, handledCustomCollisionThisShot_ = false;
    bool shotIsOver_ = true, shotHasCostLife_ = false;

    std::optional<int> lastLoseReason_;  // UIContinuePlayPanel::LoseReason
    bool shouldCheckLoseCondition_ = false;
    float currentWaitTime_ = 0;
    bool lastWon_ = false, lastLost_ = false, lastLoseNotice_ = false;
};
