// The bot's kicks at the player's goal.
#include <algorithm>
#include <cmath>

#include "config/ConfigurationManager.h"
#include "match/bot/PlayerAI.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "match/wall/Wall.h"
#include "match/wall/WallManager.h"

namespace {

struct FreeKickLevel {
    PlayerAI::Range delay, slow, normal, fast;
    PlayerAI::FreeKickSkill skill;
};

// Columns: seconds that it waits, and strengths of slow, normal and fast shots. Then the chances of low, curved, slow
// and curved, malicious, inward curling, central, high central and post shots, and of a trait; its curve, where its
// goals go, and where its misses go.
// clang-format off
constexpr FreeKickLevel kFreeKickLevels[] = {
    {{0.75f, 1.4f}, {0.3f, 0.5f}, {0.5f, 0.75f}, {0.77f, 0.8f},  // very_easy
     {0,  5,  10, 0,  0,  10, 0,  0,  0,  {0, 0.25f},     {0.32f, 0.43f},  {0.8f, 1.85f},  {0.59f, 0.64f}, 2.7f}},
    {{0.75f, 1.5f}, {0.2f, 0.32f}, {0.47f, 0.76f}, {0.8f, 0.88f},  // easy
     {8,  7,  10, 0,  30, 10, 0,  0,  0,  {0.1f, 0.3f},   {0.32f, 0.43f},  {0.78f, 1.95f}, {0.59f, 0.7f},  3.1f}},
    {{0.74f, 1.7f}, {0.1f, 0.25f}, {0.45f, 0.76f}, {0.85f, 0.93f},  // medium
     {9,  15, 25, 0,  50, 7,  3,  8,  8,  {0.45f, 0.75f}, {0.31f, 0.45f},  {0.76f, 2.1f},  {0.58f, 0.7f},  3}},
    {{0.73f, 1.9f}, {0.05f, 0.2f}, {0.55f, 0.81f}, {0.83f, 0.94f},  // hard
     {15, 22, 25, 60, 75, 5,  10, 8,  13, {0.55f, 0.78f}, {0.31f, 0.45f},  {0.76f, 2.1f},  {0.58f, 0.7f},  2.9f}},
    {{0.71f, 2}, {0, 0.1f}, {0.6f, 0.85f}, {0.92f, 1},  // very_hard
     {18, 27, 75, 80, 84, 4,  12, 10, 15, {0.7f, 0.95f},  {0.31f, 0.465f}, {0.76f, 2.2f},  {0.58f, 0.61f}, 2.7f}},
    {{0.71f, 2.1f}, {0, 0.05f}, {0.6f, 0.85f}, {0.95f, 1},  // ultra_hard
     {18, 31, 75, 85, 86, 3,  14, 10, 18, {0.76f, 1},     {0.31f, 0.465f}, {0.76f, 2.2f},  {0.58f, 0.61f}, 2.6f}},
};
// clang-format on

constexpr int kChipTrick = 3;

bool Heads() {
    return engine::Random::Shared().Value() < 0.5f;
}

}  // namespace

// --- Choices for a whole match

void PlayerAI::InitFreeKicks(const StateData& data) {
    const FreeKickLevel& level = kFreeKickLevels[static_cast<size_t>(skillLevel)];
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    const auto skills =
        configuration ? configuration->GetAISkillsStrikerFK(engine::NameOf(skillLevel)) : AISkillsStrikerFK();
    useTrickShotProbability = Draw(0.25f, 0.5f);
    nextShotDelay_ = level.delay;
    pace_ = {level.slow, level.normal, level.fast, skills.slowShotChance, skills.normalShotChance};
    freeKicks_ = level.skill;
    freeKicks_.willGoalChance = skills.willGoalChance;
    DrawBall();
    if (data.useWall) {
        freeKicks_.willGoalChance *= 0.85f;
        nextShotDelay_.max += 0.25f + (data.useMovingWall ? 1.5f : 0);
        pace_.slowShotChance += 15;
        pace_.normalShotChance = engine::Clamp(pace_.normalShotChance - 10, 5.0f, 100.0f);
    }
    const auto roll = static_cast<float>(IntegerRoll());
    if (freeKicks_.traitChance > 0 && roll <= freeKicks_.traitChance && data.gameType != GameType::MiniGame)
        DrawTrait();
}

void PlayerAI::DrawBall() {
    struct Ball {
        int curve, power, accuracy;
    } ball = {1, 1, 1};
    if (skillLevel == AISkillLevel::medium) ball = {2, 1, 2};
    if (skillLevel == AISkillLevel::hard) ball = {DrawInteger(3, 5), 2, DrawInteger(3, 5)};
    if (skillLevel == AISkillLevel::ultra_hard) ball = {DrawInteger(8, 11), DrawInteger(9, 11), DrawInteger(8, 11)};
    if (skillLevel == AISkillLevel::very_hard) {
        ball = {7, 8, DrawInteger(6, 9)};
        if (IntegerRoll() < 50) std::swap(ball.curve, ball.power);
    }
    curveBallStat = ball.curve;
    powerBallStat = ball.power;
    accuracyBallStat = ball.accuracy;
}

void PlayerAI::DrawTrait() {
    trait = static_cast<AITraits>(DrawInteger(1, static_cast<int>(AITraits::Count)));
    switch (trait) {
        case AITraits::SlowShooter:
        case AITraits::FastShooter:
            pace_.slowShotChance = trait == AITraits::SlowShooter ? 70 : 16;
            pace_.normalShotChance = 10;
            break;
        case AITraits::CentralPreference:
            freeKicks_.centralHighShotChance = 35;
            freeKicks_.willGoalLateral.min = 0.29f;
            break;
        case AITraits::CurveShooter:
            freeKicks_.lowShotChance = 5;
            freeKicks_.curveShotChance = freeKicks_.slowAndCurveChance = 90;
            freeKicks_.maliciousShotChance *= 1.1f;
            freeKicks_.internalCurveChance *= 1.1f;
            freeKicks_.curveShot = {0.75f, 1};
            curveBallStat = skillLevel == AISkillLevel::medium ? 4 : std::max(curveBallStat, 6);
            break;
        case AITraits::LowShooter:
            freeKicks_.lowShotChance = 70;
            break;
        default:
            nextShotDelay_ = {nextShotDelay_.min * 1.33f, nextShotDelay_.max * 1.35f};
    }
}

// --- Choices for one kick

void PlayerAI::ChooseKick(StateData& data, Kick kick) {
    const bool isMiniGame = data.gameType == GameType::MiniGame;
    const int spot = data.otherPlayerShots->shotStartPosition->index;
    kick.isCurled = Roll() < (kick.isSlow ? freeKicks_.slowAndCurveChance : freeKicks_.curveShotChance);
    kick.curve = kick.isCurled ? freeKicks_.curveShot.Draw() : Draw(0, 0.1f);
    const int trick = data.otherPlayerShots->trickIndex = DrawTrick(data);
    willGoal = Roll() < freeKicks_.willGoalChance + (trick > 0 ? 2.5f : 0) || isMiniGame;

    willGoal ? AimAtGoal(data, kick, spot) : AimWide(kick);
    if (kick.isCurled && kick.height > 0.6f) Curl(kick, spot);
    const bool mustHitWall = data.useWall && !willGoal && Roll() < 50;
    if (trick == kChipTrick) {
        kick.speed = Draw(pace_.slow.min, pace_.slow.max * 1.1f);
        kick.height = std::max(kick.height, Draw(1.1f, freeKicks_.willGoalHeight.max));
    }
    if (kick.isCurled && !data.useWall && kick.height > 1 && Roll() <= freeKicks_.maliciousShotChance && !isMiniGame)
        MakeMalicious(kick, spot);
    if (isMiniGame) {  // within the keeper's reach
        kick.height = std::min(kick.height, 2.07f);
        kick.lateral = engine::Clamp(kick.lateral, -0.44f, 0.44f);
    }

    lastShotData = {nullptr, data.goalCenter->ToWorld({kick.lateral * Vazizo::kGoalWidth, kick.height, 0}), kick.speed,
                    kick.curve};
    if (mustHitWall) AimAtWall(data);
}

// At most one trick until `hasUsedTrickShot` is reset. The chance grows with each kick. 0: none.
int PlayerAI::DrawTrick(const StateData& data) {
    const bool isShowingOff = data.gameType == GameType::MiniGame && data.miniGameData.canDoSpecialMoves;
    if (isShowingOff) {
        hasUsedTrickShot = false;
        useTrickShotProbability = 0.4f;
    }
    int trick = 0;
    if (!hasUsedTrickShot && Draw(0, 1) <= useTrickShotProbability && (data.useSpecialMove || isShowingOff)) {
        hasUsedTrickShot = true;
        trick = DrawInteger(1, 5);
    }
    useTrickShotProbability += Draw(0.25f, 0.3f);
    return trick;
}

void PlayerAI::AimAtGoal(const StateData& data, Kick& kick, int spot) const {
    const bool isMiniGame = data.gameType == GameType::MiniGame;
    kick.lateral = freeKicks_.willGoalLateral.Draw();
    kick.height = freeKicks_.willGoalHeight.Draw();
    if (Roll() < freeKicks_.lowShotChance) kick.height = IntegerRoll() < 85 ? 0 : Draw(0.35f, 0.75f);
    if (data.useWall && kick.isSlow && kick.height > 1.3f) {  // lobbed over it
        kick.speed = 0;
        kick.height = Draw(2.05f, 2.07f);
    }

    const bool offTheBar = Roll() < freeKicks_.poleGoalChance && !isMiniGame;
    const bool offThePost = Roll() < freeKicks_.poleGoalChance && !isMiniGame;
    if (offTheBar) kick.height = kick.curve > 0.9f ? 2.2f : Draw(2.22f, 2.234f);
    if (offThePost) {
        kick.lateral = spot == 1 ? (Heads() ? 0.49f : -0.465f) : spot == 2 && Heads() ? 0.465f : -0.49f;
        if (kick.curve > 0.7f) kick.lateral *= 0.975f;
        return;
    }
    if (Roll() < freeKicks_.centralShotChance) {
        kick.lateral = Draw(0.05f, 0.11f);
        kick.height = Draw(0.2f, 1.35f);
    } else if (Roll() < freeKicks_.centralHighShotChance) {
        kick.lateral = Draw(0, 0.13f);
        kick.height = Draw(1.85f, freeKicks_.willGoalHeight.max);
    }
    if (Heads()) kick.lateral = -kick.lateral;
}

void PlayerAI::AimWide(Kick& kick) const {
    const bool isBeside = Roll() < 60;
    const bool atThePost = Roll() < freeKicks_.poleGoalChance, atTheBar = Roll() < freeKicks_.poleGoalChance;
    if (isBeside) {
        kick.lateral = freeKicks_.willMissLateral.Draw();
        kick.height = Draw(0.45f, 2.2f);
        const bool isAlsoOver = Roll() < 10;
        if (isAlsoOver) kick.height = Draw(2.4f, 3.3f);
        if (Roll() < freeKicks_.lowShotChance) {
            kick.height = 0;
            kick.lateral = std::max(kick.lateral, 0.63f);
        }
        if (atThePost && !isAlsoOver) kick.lateral = Draw(0.53f, 0.57f);
    } else {
        kick.lateral = Roll() < 10 ? Draw(0, 0.3f) : Draw(0.3f, 0.5f);
        kick.height = atTheBar ? Draw(2.31f, 2.4f) : Draw(Vazizo::kGoalHeight, freeKicks_.willMissVerticalMax);
    }
    if (Heads()) kick.lateral = -kick.lateral;
}

// Bends the ball inwards, from outside back into the goal, or outwards, away from the keeper.
void PlayerAI::Curl(Kick& kick, int spot) const {
    const bool inwards = Roll() < freeKicks_.internalCurveChance;
    kick.curve = std::copysign(kick.curve, inwards ? -kick.lateral : kick.lateral);
    const bool isNearPost = (spot == 2 && kick.lateral < -0.25f) || (spot == 1 && kick.lateral > 0.25f);
    if (!inwards || !willGoal || !isNearPost) return;
    kick.lateral = std::copysign(0.45f, kick.lateral);
    kick.height = std::max(kick.height, 1.76f);
}

// The ball starts towards one corner and arrives in the other.
void PlayerAI::MakeMalicious(Kick& kick, int spot) {
    const bool isHard = Roll() > 50;
    kick.curve = Draw(0.85f, 1);
    kick.speed = isHard ? Draw(0.9f, 1) : Draw(0.7f, 0.8f);
    kick.lateral = isHard ? -Draw(0.2f, 0.21f) : -Draw(0.28f, 0.36f);
    if (isHard && kick.height < 1.8f) kick.lateral = -0.26f;
    curveBallStat = engine::Clamp(curveBallStat, 5, 9);
    if (spot != 2) return;
    kick.height = std::max(kick.height, 1.75f);
    kick.lateral = -0.445f;
}

// Aims at a random player of the wall, where he will be when the ball arrives. Without a wall, the aim stays as it is.
void PlayerAI::AimAtWall(const StateData& data) {
    const Wall& wall = *data.wallManager->wall;
    std::vector<engine::SceneObject*> players = wall.Owner().Children();
    std::erase_if(players, [](const engine::SceneObject* player) { return !player->IsActive(); });
    if (players.empty()) return;
    const engine::Vector3 moved =
        wall.GetFutureWallWorldPosition(GameplayManager::Get()->GetMatchTime() + 1.4f) - wall.Owner().Position();
    const engine::SceneObject& player = *players[static_cast<size_t>(DrawInteger(0, static_cast<int>(players.size())))];
    lastShotData.targetPos = player.Position() + moved;
    lastShotData.targetPos.y = Draw(1.1f, wall.IsMoving() ? 1.33f : 1.5f);
    lastShotData.lateralForce = 0;
}
