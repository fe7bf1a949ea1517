#pragma once
// The bot as a striker: when it shoots, at what, how hard, with how much curve, and whether it means to score. The
// opponent's PlayerShots turns that into a shot. Chances are percentages. Source files by theme: _Race, _FreeKicks.
#include <array>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "match/types.h"

class StateData;
class TargetBase;

class PlayerAI : public engine::Component {
public:
    enum class AITraits {
        None,
        SlowShooter,
        FastShooter,
        CentralPreference,
        CurveShooter,
        LowShooter,
        LongWaiter,
        Count
    };

    // The shot that it has decided on.
    struct ShotData {
        engine::Ref<TargetBase> selectedTarget;
        engine::Vector3 targetPos;
        float speed = 0;         // strength, 0 to 1
        float lateralForce = 0;  // curve
    };
    // The target that it has chosen in a race.
    struct PrepareData {
        engine::Ref<TargetBase> selectedTarget;
        engine::Vector3 targetPos;
        bool willHitCenter = false, willHit = false;
        float lateralForce = 0;
    };

    AISkillLevel skillLevel = AISkillLevel::very_easy;  // set before the match
    float shotPower = 0;                                // set by the scene: how much farther its misses in races go
    int curveBallStat = 1, powerBallStat = 1, accuracyBallStat = 1;  // of its ball
    AITraits trait = AITraits::None;                                 // its habit in this match's free kicks

    ShotData lastShotData;
    PrepareData lastPrepareData;
    bool willGoal = false;    // this free kick is meant to score
    float nextShotTimer = 0;  // seconds until it shoots
    bool forceShoot = false, botFrozen = false;
    bool hasUsedTrickShot = false;
    float useTrickShotProbability = 0.2f;  // 0 to 1; rises from kick to kick

    void InitPlayerAI(GameType gameType);
    void OnBeginThink(StateData& data);
    bool OnThink(StateData& data);  // every frame; true when it is time to shoot
    void OnEndThink(StateData& /*data*/) {}
    void ForceShoot(StateData& data);  // when its turn runs out
    void FreezeBot() { botFrozen = true; }
    void UnfreezeBot() { botFrozen = false; }
    void RestartBot(float secondsPassed);  // in a race it gets the points that it would have made meanwhile
    void StopFeigning();                   // hides the faked connection problem

    // The bot's current shot in a race, while the player is away and sees nothing.
    float SecondsOfShot(const StateData& data) const;  // until it looks for the next target
    bool ShootUnseen(const StateData& data);           // whether it has hit

    // The values of a skill level. The tables are in the source files.
    struct Range {
        float min = 0, max = 0;
        float Draw() const;
    };
    struct Pace {  // strengths of its three kinds of shots, and how often it takes the first two
        Range slow{0, 0.2f}, normal{0.5f, 0.8f}, fast{0.9f, 1};
        float slowShotChance = 20, normalShotChance = 60;
    };
    struct RaceSkill {
        int rubberBandingBetterActivation = 0, rubberBandingWorseActivation = 0;  // points behind, and points ahead
        int maxConsecutiveMissedShots = 0, maxConsecutiveHitShots = 0;
        float movingTargetPreference = 0;  // per cent for each bullseye that moves
        float bullsEyeMovingAccuracyFactor = 1, bullsEyeMovingPerfectChanceFactor = 1;
        std::array<float, 3> angleAccuracy{}, bullsEyeFixedAccuracy{}, bullseyeFixedPerfectChance{};  // by distance
    };
    struct FreeKickSkill {  // sideways: goal widths from the middle; upwards: metres
        float lowShotChance = 0, curveShotChance = 0, slowAndCurveChance = 0;
        float maliciousShotChance = 0, internalCurveChance = 0;
        float centralShotChance = 0, centralHighShotChance = 0, poleGoalChance = 0, traitChance = 0;
        Range curveShot, willGoalLateral, willGoalHeight, willMissLateral;
        float willMissVerticalMax = 0;
        float willGoalChance = 65;
    };

private:
    struct Kick {  // a free kick that is being chosen
        float lateral = 0, height = 0, speed = 0, curve = 0;
        bool isSlow = false, isCurled = false;
    };

    // PlayerAI.cpp
    static float Draw(float from, float to);
    static int DrawInteger(int from, int below);
    static float Roll() { return Draw(0, 100); }
    static int IntegerRoll() { return DrawInteger(0, 100); }
    void SetupAISkill(const StateData& data);  // for one shot
    void BeginFreeKick(const StateData& data);
    void PrepareTarget(StateData& data);
    void HandOver(StateData& data, float extraTime);
    void FeignBadConnection();
    void ShowBadConnection();

    // PlayerAI_Race.cpp
    void InitRace(const StateData& data);
    void BeginRaceShot(const StateData& data);
    void KeepRaceClose(int lead);
    void RubberBandingBetter();
    void RubberBandingWorse();
    void ChooseTarget(const StateData& data);
    bool WillHit(const StateData& data, float accuracy) const;
    TargetBase* PickTarget(const StateData& data, const std::vector<TargetBase*>& targets) const;
    void PrepareShot(const StateData& data, float speed);
    engine::Vector3 GetShotTarget(const StateData& data, const PrepareData& chosen) const;
    engine::Vector3 AimAtBullseye(const PrepareData& chosen) const;
    engine::Vector2 AimAtCorner(bool isLeft, bool willHit) const;

    // PlayerAI_FreeKicks.cpp
    void InitFreeKicks(const StateData& data);
    void DrawBall();
    void DrawTrait();
    void ChooseKick(StateData& data, Kick kick);
    int DrawTrick(const StateData& data);
    void AimAtGoal(const StateData& data, Kick& kick, int spot) const;
    void AimWide(Kick& kick) const;
    void Curl(Kick& kick, int spot) const;
    void MakeMalicious(Kick& kick, int spot);
    void AimAtWall(const StateData& data);

    Pace pace_;
    Range nextShotDelay_;
    RaceSkill baseRace_, race_;  // for the whole match, and for this shot
    FreeKickSkill freeKicks_;
    float chooseTargetDelay_ = -1;    // it aims when `nextShotTimer` is down to this; -1: it has aimed
    float reactionToTargetLoss_ = 1;  // in a race: `chooseTargetDelay_` as a share of the whole wait
    engine::Ref<TargetBase> prevTarget_;
    bool showFakeConnectionPopup_ = false, fakeConnectionShown_ = false;
    float fakeConnectionTimer_ = -1, fakeConnectionRemoveTimer_ = -1;
};
