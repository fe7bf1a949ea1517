#pragma once
// The rules of one mini-game, as a stage of the career or the lucky shot sets them.
#include <string>
#include <vector>

#include "match/types.h"

struct FireRingConfig {
    bool moving = false;
    float displacementMin = 0, displacementMax = 0;  // metres
    float speedMin = 0, speedMax = 0;                // metres a second
};
struct WaveConfig {
    int minTargets = 0, maxTargets = 0;
    int spawnAt = 0;  // a new wave comes when at most this many targets are left
};
struct WindConfig {
    float accelerationMin = 0, accelerationMax = 0;
    float maxSpeed = 0;
};
struct RedBlueConfig {
    bool useRedBlue = false;
    int shotCount = 0;
    float blueChance = 0;
    float maxSameColor = 0;
};
struct WallConfig {
    bool moving = false;
    float displacementMin = 0, displacementMax = 0;
    float speedMin = 0, speedMax = 0;
    int wallConfig = 0;  // 1 to 4: a list of patterns for mini-games; any other: the shooting races' list
};

enum class BoxTakedownRuleType { TakeAllDown, KeepRedsUp, Points };
struct BoxTakedownChallengeConfig {
    std::vector<std::string> boxTakedownSets;
    BoxTakedownRuleType RuleType = BoxTakedownRuleType::TakeAllDown;
    int boxPoint = 0, redBoxPoints = 0;
    bool useSequence = false;  // the sets in their order, not at random
};

struct CrossbarChallengeConfig {  // all as shares of the bar's length
    float crossbarActivePortion = 0, crossbarActivePortionVariance = 0;
    float crossbarActivePortionReductionStep = 0, crossbarActivePortionMinValue = 0;
    float activePortionSpeed = 0, activePortionSpeedIncrementStep = 0, activePortionMaxSpeed = 0;
    float activePortionMaxMovement = 0;
};

struct MiniGameData {
    MiniGameType minigameType = MiniGameType::TargetShoting;
    bool useTimeLimit = false, useLifesLimit = false;
    bool useFireRing = false, useWaves = false, useWind = false, useWall = false;
    bool useMovingTargets = false, useAnimatedTargets = false, randomAnimatedTargets = false;
    std::vector<std::string> animatedTargetsPattern;
    std::vector<float> animatedTargetsSpeeds;
    int animatedTargetsLifes = 0;
    float timeLimit = 0;
    int lifesLimit = 0;
    int completeScore = 0, previousCompleteScore = 0;  // the one to reach next, and the one before it
    FireRingConfig fireRingConfig;
    WaveConfig waveConfig;
    WallConfig wallConfig;
    WindConfig windConfig;
    RedBlueConfig redBlueConfig;
    BoxTakedownChallengeConfig boxTakedownConfig;
    CrossbarChallengeConfig crossbarChallengeConfig;
    int lifesRemaining = 0;
    float timeRemaining = 0, timeOffset = 0;
    bool canDoSpecialMoves = false;  // the bot may use tricks

    static MiniGameData GetDefaultMinigameData();
    std::string toString() const;
};

// When all boxes must fall, medals depend on the lives left, not on points.
inline bool MedalsCountLives(const MiniGameData& game) {
    return game.minigameType == MiniGameType::BoxTakedown &&
           game.boxTakedownConfig.RuleType == BoxTakedownRuleType::TakeAllDown;
}
