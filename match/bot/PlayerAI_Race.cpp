// The bot in a shooting race: which target it takes, and whether it hits.
#include <algorithm>
#include <cmath>

#include "app/GameManager.h"
#include "config/ConfigurationManager.h"
#include "match/bot/PlayerAI.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "physics/ball/BallPhysics.h"
#include "physics/targets/Bullseye.h"
#include "physics/targets/TargetsManager.h"

using engine::Vector2;
using engine::Vector3;

namespace {

struct RaceLevel {
    PlayerAI::Pace pace;
    int pointsAhead;               // the lead at which it begins to play worse
    int fewestMisses, mostMisses;  // in a row, before it surely hits
    int hits;                      // in a row, at most
    float movingPreference, movingAccuracy, movingPerfect;
};

// clang-format off
constexpr RaceLevel kRaceLevels[] = {
    // slow            normal          fast           slow %, normal %
    {{{0, 0.3f},      {0.44f, 0.72f}, {0.75f, 0.8f},  30, 68},  3,   2, 3,  2,    5,  0.81f, 0.67f},  // very_easy
    {{{0, 0.3f},      {0.45f, 0.75f}, {0.75f, 0.82f}, 25, 70},  4,   2, 3,  3,    15, 0.82f, 0.69f},  // easy
    {{{0.11f, 0.32f}, {0.48f, 0.77f}, {0.77f, 0.89f}, 20, 53},  6,   1, 2,  5,    22, 0.83f, 0.82f},  // medium
    {{{0.22f, 0.4f},  {0.61f, 0.81f}, {0.82f, 0.95f}, 11, 19},  7,   1, 2,  11,   29, 0.89f, 0.77f},  // hard
    {{{0.23f, 0.43f}, {0.68f, 0.81f}, {0.85f, 1},     7,  12},  10,  1, 2,  160,  32, 0.9f,  0.79f},  // very_hard
    {{{0.28f, 0.45f}, {0.63f, 0.8f},  {0.88f, 1},     4,  9},   12,  1, 1,  200,  36, 0.98f, 0.9f},   // ultra_hard
};
// clang-format on

constexpr int kPointsBehind = 7;  // the deficit at which it begins to play better
constexpr int kStubborness = 80;  // per cent chance to try a missed target again

using ByDistance = std::array<float, 3>;

ByDistance ChancesOf(const std::vector<float>& configured, float factor) {
    ByDistance chances{};
    for (size_t i = 0; i < chances.size() && i < configured.size(); ++i) chances[i] = configured[i] * factor;
    return chances;
}

void Scale(ByDistance& chances, float factor) {
    for (float& chance : chances) chance *= factor;
}

float Cubed(float factor) {
    return factor * factor * factor;
}

bool IsCorner(const TargetBase& target) {
    return target.targetType == TargetType::TopLeftAngle || target.targetType == TargetType::TopRightAngle;
}

}  // namespace

void PlayerAI::InitRace(const StateData& data) {
    const RaceLevel& level = kRaceLevels[static_cast<size_t>(skillLevel)];
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    const auto skills =
        configuration ? configuration->GetAISkillsStrikerSR(engine::NameOf(skillLevel)) : AISkillsStrikerSR();
    const float accuracy = data.useWall ? 0.87f : 1;
    pace_ = level.pace;
    baseRace_ = {kPointsBehind,
                 level.pointsAhead,
                 DrawInteger(level.fewestMisses, level.mostMisses + 1),
                 level.hits,
                 level.movingPreference,
                 level.movingAccuracy,
                 level.movingPerfect,
                 ChancesOf(skills.baseAngleAccuracy, accuracy),
                 ChancesOf(skills.baseBullseyeFixedAccuracy, accuracy),
                 ChancesOf(skills.baseBullseyeFixedPerfectChance, accuracy)};
    if (skillLevel >= AISkillLevel::very_hard) curveBallStat = 3;
    if (skillLevel == AISkillLevel::ultra_hard) powerBallStat = 2;

    nextShotDelay_ = {skills.nextShotDelayMin, skills.nextShotDelayMax};
    if (!data.useWall) return;
    const bool moves = data.useMovingWall;  // the wall object may still have the last match's settings
    nextShotDelay_.min *= skills.nextShotDelayMinWallsCoeff * (moves ? skills.nextShotDelayMinMovingWallsCoeff : 1);
    nextShotDelay_.max *= skills.nextShotDelayMaxWallsCoeff * (moves ? skills.nextShotDelayMaxMovingWallsCoeff : 1);
    nextShotDelay_ = {std::max(nextShotDelay_.min, 0.2f), std::max(nextShotDelay_.max, 0.45f)};
}

// --- Keeping the race close

void PlayerAI::BeginRaceShot(const StateData& data) {
    race_ = baseRace_;
    reactionToTargetLoss_ = *GameManager::WaveModeEnabled ? Draw(0.5f, 0.8f) : Draw(0.8f, 1);
    nextShotTimer = nextShotDelay_.Draw() + (data.otherPlayerShots->currDistance == ShotDistance::Far ? 0.1f : 0);
}

void PlayerAI::KeepRaceClose(int lead) {
    if (-lead >= race_.rubberBandingBetterActivation)
        RubberBandingBetter();
    else if (lead >= race_.rubberBandingWorseActivation)
        RubberBandingWorse();
}

void PlayerAI::RubberBandingBetter() {
    race_.maxConsecutiveMissedShots -= 3;
    race_.maxConsecutiveHitShots += 4;
    for (ByDistance* chances : {&race_.angleAccuracy, &race_.bullsEyeFixedAccuracy, &race_.bullseyeFixedPerfectChance})
        Scale(*chances, 1.57f);
    race_.bullsEyeMovingAccuracyFactor *= Cubed(1.26f);
    race_.bullsEyeMovingPerfectChanceFactor *= Cubed(1.12f);
    race_.movingTargetPreference *= Cubed(1.2f);
    nextShotTimer *= 0.8f;
    shotPower *= 1.145f;
    reactionToTargetLoss_ *= 0.75f;
}

void PlayerAI::RubberBandingWorse() {
    race_.maxConsecutiveMissedShots += 2;
    race_.maxConsecutiveHitShots -= 1;
    Scale(race_.angleAccuracy, 0.85f);
    Scale(race_.bullsEyeFixedAccuracy, 0.85f);
    Scale(race_.bullseyeFixedPerfectChance, 0.25f);
    race_.bullsEyeMovingAccuracyFactor *= Cubed(0.9f);
    race_.bullsEyeMovingPerfectChanceFactor *= Cubed(0.85f);
    race_.movingTargetPreference *= Cubed(0.95f);
    nextShotTimer *= 1.22f;
    shotPower *= 0.84f;
}

// --- The target

TargetBase* PlayerAI::PickTarget(const StateData& data, const std::vector<TargetBase*>& targets) const {
    const bool hasMissed = data.otherBallPhysics->playerStats.continuousTargetMissCount > 0;
    if (IntegerRoll() < kStubborness && hasMissed && prevTarget_ && prevTarget_->Owner().IsActive()) return prevTarget_;

    auto any = [](const std::vector<TargetBase*>& list) {
        return list[static_cast<size_t>(DrawInteger(0, static_cast<int>(list.size())))];
    };
    TargetBase* target = any(targets);
    if (!data.useMovingTargets) return target;
    std::vector<TargetBase*> moving = targets;
    std::erase_if(moving,
                  [](const TargetBase* one) { return one->targetType != TargetType::Bullseye || one->Speed() == 0; });
    const float preference = race_.movingTargetPreference * static_cast<float>(moving.size());
    return !moving.empty() && preference > static_cast<float>(IntegerRoll()) ? any(moving) : target;
}

// Without targets, it waits a moment and then repeats its last shot.
void PlayerAI::ChooseTarget(const StateData& data) {
    const std::vector<TargetBase*> targets = data.targetsManager->GetActiveTargets();
    if (targets.empty()) {
        nextShotTimer = 0.25f;
        return;
    }
    TargetBase* target = prevTarget_ = PickTarget(data, targets);
    const float curve = Draw(-0.8f, 0.8f);

    const auto distance = static_cast<size_t>(data.otherPlayerShots->currDistance);
    float accuracy = IsCorner(*target) ? race_.angleAccuracy[distance] : 0, perfect = 0;
    if (target->targetType == TargetType::Bullseye) {
        const bool moves = target->Speed() != 0;
        accuracy = race_.bullsEyeFixedAccuracy[distance] * (moves ? race_.bullsEyeMovingAccuracyFactor : 1);
        perfect = race_.bullseyeFixedPerfectChance[distance] * (moves ? race_.bullsEyeMovingPerfectChanceFactor : 1);
    }
    const bool willHit = WillHit(data, accuracy);
    const bool isPerfect = perfect > static_cast<float>(IntegerRoll());
    lastPrepareData = {target, target->Owner().Position(), isPerfect, willHit, curve};
}

bool PlayerAI::WillHit(const StateData& data, float accuracy) const {
    const PlayerStats& stats = data.otherBallPhysics->playerStats;
    const bool isGood = accuracy > static_cast<float>(IntegerRoll());
    const bool mustHit = stats.continuousTargetMissCount >= std::max(race_.maxConsecutiveMissedShots, 1);
    const bool mayHit = stats.continuousTargetHitCount < std::max(race_.maxConsecutiveHitShots, 1);
    return mustHit || (isGood && mayHit);
}

// --- Its shots while the player is away

float PlayerAI::SecondsOfShot(const StateData& data) const {
    constexpr float kFlight = 1.3f;  // seconds, with the moment after it
    const BallPhysics& ball = *data.otherBallPhysics;
    if (ball.physicsEnabled) return std::max(kFlight - ball.shotTime(), 0.0f);
    return nextShotTimer + Vazizo::kKickAnimationTime + kFlight;
}

bool PlayerAI::ShootUnseen(const StateData& data) {
    BallPhysics& ball = *data.otherBallPhysics;
    if (ball.physicsEnabled && ball.hasHitTarget) return false;  // this hit has already been counted
    const bool hits =
        WillHit(data, race_.bullsEyeFixedAccuracy[static_cast<size_t>(data.otherPlayerShots->currDistance)]);
    hits ? ball.playerStats.AddTargetHit() : ball.playerStats.AddTargetMiss();
    return hits;
}

// --- The aim

void PlayerAI::PrepareShot(const StateData& data, float speed) {
    PrepareData& chosen = lastPrepareData;
    if (const TargetBase* target = chosen.selectedTarget; target && target->Speed() > 0) {
        const float arrival =
            nextShotTimer + data.otherPlayerShots->GetMaxFlyingTime(data) + Vazizo::kKickAnimationTime;
        chosen.targetPos = target->GetFutureWorldPosition(GameplayManager::Get()->GetMatchTime() + arrival);
    }
    lastShotData = {chosen.selectedTarget, GetShotTarget(data, chosen), speed, chosen.lateralForce};
}

Vector3 PlayerAI::GetShotTarget(const StateData& data, const PrepareData& chosen) const {
    const TargetBase* target = chosen.selectedTarget;
    if (target && !IsCorner(*target)) return AimAtBullseye(chosen);
    const Vector2 share =
        target ? AimAtCorner(target->targetType == TargetType::TopLeftAngle, chosen.willHit) : Vector2(0, 0.5f);
    return data.goalCenter->ToWorld({share.x * Vazizo::kGoalWidth, share.y * Vazizo::kGoalHeight, 0});
}

Vector3 PlayerAI::AimAtBullseye(const PrepareData& chosen) const {
    const TargetBase& target = *chosen.selectedTarget;
    const float x = target.Owner().Position().x, power = std::abs(shotPower);
    const float side = (x < 0.5f ? 30 : x > 0.5f ? 70 : 50) >= IntegerRoll() ? -1.0f : 1.0f;
    Vector3 off;
    if (chosen.willHit) {
        if (!chosen.willHitCenter) off = {(0.5f + 0.07f * power) * side, Draw(-0.25f, 0.26f), 0};
    } else if (const auto* bullseye = dynamic_cast<const Bullseye*>(&target); bullseye && bullseye->IsMoving()) {
        const bool isFirstSide = IntegerRoll() < 50;
        if (bullseye->MovesUpAndDown())
            off = {Draw(-0.5f, 0.5f), isFirstSide || target.Owner().Position().y < 1.4f ? 1.1f : -1.1f, 0};
        else
            off = {isFirstSide ? -1.1f : 1.1f, Draw(-0.4f, 0.4f), 0};
    } else {
        off = {(Draw(0.83f, 0.89f) + 0.73f * power) * side, Draw(-0.3f, 0.8f), 0};
    }
    return chosen.targetPos + off;
}

// The aim as shares of the goal's size: sideways from its middle, and up from the ground.
Vector2 PlayerAI::AimAtCorner(bool isLeft, bool willHit) const {
    float out = 0.42f, height = 0;
    if (willHit) {
        height = Draw(0.79f, 0.88f);
    } else if (Roll() < 40) {  // past the post
        out = (isLeft ? 0.535f : 0.53f) + 0.75f * std::max(isLeft ? -shotPower : shotPower, 0.0f);
        height = Draw(0.49f, 1);
    } else {
        out = Draw(0.33f, 0.42f) - 0.1f * std::abs(shotPower);
        height = out >= 0.35f ? Draw(0.61f, 0.72f) : IntegerRoll() <= 29 ? 1 : Draw(0.6f, 0.75f);
    }
    return {isLeft ? out : -out, height};
}
