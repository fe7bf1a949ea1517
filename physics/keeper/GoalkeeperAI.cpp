#include "physics/keeper/GoalkeeperAI.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "engine/scene/Type.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/StateData.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperBehaviour.h"

using engine::Clamp;
using engine::Vector3;

DESCRIBE(GoalkeeperAI) {
    FIELDS(skillLevel, shouldCatch);
}

static constexpr GoalkeeperAI::Skill kSkills[] = {
    {2, 5, 0, 4, 0, 1, 2, 1.05f, 1.26f, 85},          // very_easy
    {2, 4, 0, 5.5f, 0, 1, 3, 1.05f, 1.25f, 85},       // easy
    {3, 3, 2, 1000, 0, 1, 8, 1, 1.2f, 86},            // medium
    {6, 1, 3, 1000, 2.8f, 1, 12, 0.99f, 1.09f, 88},   // hard
    {15, 1, 6, 1000, 4, 1, 13.5f, 0.95f, 1.05f, 92},  // very_hard
    {15, 1, 7, 1000, 5, 1, 16, 0.9f, 1, 96},          // ultra_hard
};

static float Draw(float from, float to) {
    return engine::Random::Shared().Range(from, to);
}

static bool Chance(float percent) {
    return Draw(0, 100) < percent;
}

// Where the ball passes the keeper, in his local coordinates.
static Vector3 Passing(const GoalkeeperBehaviour& keeper) {
    return keeper.GKGraphics->ToLocal(keeper.perfectPlungeTarget);
}

void GoalkeeperAI::InitGoalkeeperAI() {
    const float replays = Draw(0, 1);
    matchMaxReplays = replays < 0.3f ? 1 : replays < 0.6f ? 2 : 3;
    matchReplaysShown = currentLuckySaves = 0;
    const auto level = static_cast<size_t>(skillLevel);
    skill = level < std::size(kSkills) ? kSkills[level] : Skill{.maxEffortHeCanSave = 1000};
    if (const ConfigurationManager* configuration = ConfigurationManager::Instance())
        baseSaveChance = configuration->GetAISkillsGoalkeeper(engine::NameOf(skillLevel));
}

// --- Deciding whether to save

// How many seconds before the ball arrives the keeper starts to dive.
static float LeadOf(const PlayerShots& shots) {
    if (shots.lastShot.strength < 0.45f) return Draw(0.6f, 0.76f);
    if (shots.lastShot.strength < 0.8f) return Draw(0.39f, 0.58f);
    const float lead = Draw(0.21f, 0.29f);
    return Chance(8) ? Draw(0.38f, 0.45f) + 0.005f * static_cast<float>(shots.ballPower) : lead;
}

static float EffortOf(const StateData& data) {
    const PlayerShots& shots = *data.playerShots;
    const float x = std::abs(shots.lastShot.finalTarget.x), y = shots.lastShot.finalTarget.y;
    const float strength = shots.lastShot.strength, power = static_cast<float>(shots.ballPower - 1);
    const float wide = x < 2.7f ? 0 : std::min((x - 2.1f) * 3.6f, 5.5f);
    const float high = y < 0.55f ? 2 : y < 1.7f ? 0 : std::min((y - 1.2f) * 5.1f, 5.5f);
    const float pace = strength <= 0.25f  ? 0.25f * power + 1.74f
                       : strength < 0.75f ? 0
                                          : 2.25f * strength + 0.5f * power;
    const float curve =
        0.03f * std::abs(data.playerInputs->lastTouch.lateralInput) + 0.43f * static_cast<float>(shots.ballCurve - 1);
    return wide + high + pace + (y < 0.35f ? 0 : curve) + (shots.trickIndex >= 1 ? 2.5f : 0);
}

float GoalkeeperAI::SaveChance(const StateData& data, float effort) const {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    const bool parries = configuration && configuration->GetGeneralParameter("useAutoParryForBot", false);
    if (parries && skillLevel >= AISkillLevel::medium && std::abs(Passing(*data.otherGoalkeeper).x) < 0.55f &&
        data.playerShots->lastShot.finalTarget.y < 1.5f)
        return 100;
    const PlayerStats& stats = data.otherBallPhysics->playerStats;
    if (stats.continuousSavedCount >= skill.maxConsecutiveSaves || effort > skill.maxEffortHeCanSave) return 0;
    if (effort < skill.minEffortToScore) return 100;
    if (stats.unEffortGoals >= skill.maxUnEffortGoals && effort < skill.minEffortRequired) return 100;
    return baseSaveChance * (data.useWall ? 0.93f : 1) - effort * (stats.continuousSavedCount >= 2 ? 1.25f : 1);
}

bool GoalkeeperAI::IsOutOfLuck(const ShotData& shot, float effort) {
    if (std::abs(shot.finalTarget.x) >= 3.65f || shot.finalTarget.y >= 2.26f || effort < skill.luckySaveEffort)
        return false;
    if (++currentLuckySaves <= skill.maxLuckySaves) return false;
    currentLuckySaves = 0;
    return true;
}

void GoalkeeperAI::PreparePlunge(StateData& data) {
    GoalkeeperBehaviour& keeper = *data.otherGoalkeeper;
    const ShotData& shot = data.playerShots->lastShot;
    replaysToShow = replayShowCount = 0;
    shouldCatch = prepared = false;
    if (!keeper.strikerHasShot) return;

    plungeTime = keeper.ballETA - LeadOf(*data.playerShots);
    const float effort = EffortOf(data);
    shouldCatch = Draw(0, 100) <= SaveChance(data, effort);
    const float widest = 3.79f + Draw(0, 0.2f);  // up to here, he takes it for a shot at the goal
    if (shouldCatch && IsOutOfLuck(shot, effort)) shouldCatch = false;
    Vector3 target = shouldCatch ? keeper.perfectPlungeTarget : Miss(data);

    PlayerStats& stats = data.otherBallPhysics->playerStats;
    if (shot.finalTarget.y > 2.34f || std::abs(shot.finalTarget.x) > widest) {
        shouldCatch = false;
        target = {Clamp(target.x, -3.8f, 3.8f), Clamp(target.y, 0.0f, 2.8f), target.z};
    } else if (shouldCatch) {
        stats.AddSaved();
    } else {
        stats.AddUnSaved(effort < skill.minEffortRequired);
    }
    keeper.computePlungeTargetAi(shouldCatch, target);
    DrawReplays();
    prepared = true;
    AwaitBall(data);
}

void GoalkeeperAI::AwaitBall(const StateData& data) const {
    if (prepared && !shouldCatch) data.otherGoalkeeper->GuessWrong();
}

void GoalkeeperAI::DrawReplays() {
    const PlayerData* player = PlayerData::Instance();
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (matchReplaysShown >= matchMaxReplays || !player || player->userData.Level() <= 2 || !configuration) return;
    const float chance = configuration->GetBotReplayChance(shouldCatch);
    if (chance <= 0 || Draw(0, 1) > chance) return;
    const float count = Draw(0, 1);
    replaysToShow = count < 0.8f ? 1 : count < 0.95f ? 2 : 3;
    ++matchReplaysShown;
}

bool GoalkeeperAI::ShouldPlunge(const StateData& data) {
    if (data.ballPhysics->wallCollided || !prepared || replaysToShow > replayShowCount) return false;
    if (TimeManager::time() <= plungeTime) return false;
    replaysToShow = replayShowCount = 0;
    return true;
}

// --- Choosing how to miss

double GoalkeeperAI::LateTime(double ballETA) const {
    return std::max(TimeManager::time() + Draw(skill.LateGkReactionTimeMin, skill.LateGKReactionTimeMax),
                    ballETA - 0.27f);
}

// Mostly he dives at the wrong time, else to the wrong place.
GoalkeeperAI::Mistake GoalkeeperAI::DrawMistake(const StateData& data) {
    const PlayerShots& shots = *data.playerShots;
    const ShotData& shot = shots.lastShot;
    const Vector3& aim = shot.finalTarget;
    const float bend = shot.lateralForce.x;
    const double ballETA = data.otherGoalkeeper->ballETA;
    const bool curlsOut =
        shots.ballCurve >= 3 && std::abs(bend) > 3 && std::abs(aim.x) < 4 && aim.y > 0.6f && bend * aim.x > 0;
    const float deceit = 0.7f * static_cast<float>(shots.ballCurve * shots.ballCurve) + 0.2f * bend * bend +
                         6 * shot.strength * shot.strength * static_cast<float>(shots.ballPower);
    Mistake mistake;
    mistake.isFooled = curlsOut && Chance(std::min(deceit, 85.0f));

    if (Chance(mistake.isFooled ? 55 : 80)) {
        mistake.isEarly = shot.strength < 0.8f && Chance(shot.strength < 0.4f ? skill.tooEarlyChanceOnSlowShot : 30);
        plungeTime = mistake.isEarly ? std::max(TimeManager::time() + 0.72f, ballETA - Draw(0.58f, 0.9f))
                                     : LateTime(ballETA) + (shot.strength < 0.5f && aim.y < 0.37f ? 0.55f : 0);
        mistake.side = Chance(7);
        mistake.height = Chance(12);
    } else {
        mistake.side = Chance(30);
        mistake.height = !mistake.side;
        if (Chance(10)) mistake.side = mistake.height = true;
    }
    if (mistake.isFooled) mistake.height = mistake.height && !Chance(75);
    if (curlsOut) mistake.side = mistake.isFooled;  // if the curve hasn't fooled him, he knows the side
    return mistake;
}

void GoalkeeperAI::FallForTrick(const StateData& data, Mistake& mistake) {
    const int trick = data.playerShots->trickIndex;
    if (trick < 1 || !Chance(trick == 1 ? 70 : 80)) return;
    const double now = TimeManager::time(), ballETA = data.otherGoalkeeper->ballETA;
    if (trick == 1) {
        plungeTime = now + Draw(0.69f, 0.81f);
        mistake.side = false;
    } else if (trick == 2) {
        plungeTime = LateTime(ballETA);
    } else if (trick == 3) {
        plungeTime = std::max(now + 0.71f, ballETA - Draw(0.57f, 1));
        mistake.side = mistake.height = false;
    }
}

static Vector3 WrongSide(const GoalkeeperBehaviour& keeper, bool isFooled) {
    const Vector3 ball = Passing(keeper);
    if (std::abs(ball.x) > 0.8f)
        return keeper.GKGraphics->ToWorld({-(isFooled ? 0.75f : Draw(0.25f, 0.52f)) * ball.x, ball.y, ball.z});
    float aside = Draw(0.35f, 0.7f) * (keeper.perfectPlungeTarget.y > 1.7f ? 1.75f : 1);
    if (engine::Random::Shared().Range(0, 100) >= 50) aside = -aside;
    return keeper.GKCenter() + keeper.GKGraphics->Right() * aside;
}

// Returns where he dives to, and sets when.
Vector3 GoalkeeperAI::Miss(const StateData& data) {
    const GoalkeeperBehaviour& keeper = *data.otherGoalkeeper;
    Mistake mistake = DrawMistake(data);
    FallForTrick(data, mistake);

    const Vector3 ball = keeper.perfectPlungeTarget;
    Vector3 target = mistake.side ? WrongSide(keeper, mistake.isFooled) : ball;
    target.y = ball.y;
    if (mistake.height && ball.y < 1.55f) {
        target.y = Draw(1.7f, 1.9f);
        if (!mistake.side) target.x = ball.x * Draw(0.9f, 1.1f);
    } else if (mistake.height) {
        target.y = ball.y < 1.85f || engine::Random::Shared().Range(0, 100) < 20 ? 0.2f : 1;
    }

    const float x = Passing(keeper).x, aside = std::abs(x);
    const Vector3 towardsBall = keeper.GKPlaneCenter->Right() * engine::Sign(x);
    if (mistake.isEarly && data.playerShots->lastShot.finalTarget.y < 0.37f)  // else he would lie in the ball's way
        return keeper.GKCenter() + towardsBall * (aside <= 0.85f                      ? 2.25f
                                                  : aside > 2 && std::abs(ball.x) > 1 ? 1.76f
                                                                                      : 1);
    return target;
}
