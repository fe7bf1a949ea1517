// The driver's words for a match. They look at the pitch as a player does, and answer with real swipes.
#include <algorithm>
#include <cmath>
#include <utility>

#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "career/CareerStageData.h"
#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/program/Driver.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/shooting/ShotsUtils.h"
#include "match/wall/Wall.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallPhysics.h"
#include "physics/crossbar/CrossbarChallengeManager.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "physics/targets/TargetsManager.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"
#include "progression/minigames/MinigameBox.h"
#include "stage/camera/CameraManager.h"

namespace {

using engine::Driver;
using engine::Screen;
using engine::Vector2;
using engine::Vector3;
using engine::Words;

constexpr double kLongestTurn = 60;  // seconds to wait for the player's next turn

float Between(float from, float to) {
    return engine::Random::Shared().Range(from, to);
}

// A random number from -`most` to `most`; numbers near 0 are more likely.
float Scatter(float most) {
    return Between(0, most) - Between(0, most);
}

StateData* RunningMatch() {
    GameplayManager* match = GameplayManager::Get();
    return match && match->IsGameStarted() ? &match->GetStateData() : nullptr;
}

Vector2 SeenAt(const StateData& data, const Vector3& place) {
    return static_cast<Vector2>(data.cameraManager->cam()->WorldToScreen(place));
}

// --- Turns

Vector2 BallOnScreen(const StateData& data) {
    return SeenAt(data, data.ballPhysics->Owner().Position());
}

bool IsStrikersTurn() {
    const StateData* data = RunningMatch();
    return data && data->playerInputs->IsLive() && !data->playerInputs->IsBlocked() &&
           !GameUtils::IsPointerOverUIObject(BallOnScreen(*data));
}

float SecondsToBall(const GoalkeeperBehaviour& keeper) {
    return keeper.ballETA - TimeManager::time() - keeper.extraTime;
}

bool IsKeepersTurn() {
    const StateData* data = RunningMatch();
    if (!data || !data->goalkeeper || !data->goalkeeperInputs->inputsEnabled) return false;
    return !data->goalkeeper->strikerHasShot || SecondsToBall(*data->goalkeeper) > 0.15f;
}

Driver::Test TurnTest(bool asStriker, bool asKeeper) {
    return [=](std::string& found) {
        const bool shoots = IsStrikersTurn(), keeps = IsKeepersTurn();
        found = shoots           ? "the player is to shoot"
                : keeps          ? "the player is to save"
                : RunningMatch() ? "it is not the player's turn"
                                 : "no match is running";
        return (asStriker && shoots) || (asKeeper && keeps);
    };
}

const engine::DriverCondition turnCondition("turn", [](Driver&, Words& words) {
    if (words.Take("striker")) return TurnTest(true, false);
    return TurnTest(!words.Take("keeper"), true);
});

// --- Shooting

// How many pixels above the ball a swipe must end for a shot of this height, or of the nearest possible one.
float RiseFor(const PlayerShots& shots, float height, float room) {
    float leastError = 1e9f, first = 0, last = 0;  // several rises may give the same height
    for (float rise = 0.08f * Screen::Size().y; rise < room; ++rise) {
        const float error = std::abs(ShotsUtils::GetShotHeight(shots.currDistance, rise) - height);
        if (error < leastError) first = rise;
        if (error <= leastError) last = rise;
        leastError = std::min(error, leastError);
    }
    return (first + last) / 2;
}

// Where a swipe from the ball must end for a shot at `aim`, a point in the goal's plane.
Vector2 SwipeEndFor(const StateData& data, const Vector3& aim) {
    const PlayerShots& shots = *data.playerShots;
    const Vector3 ball = data.ballPhysics->Owner().Position();
    const float ballHeight = BallOnScreen(data).y;
    const float y = ballHeight + RiseFor(shots, aim.y, Screen::Size().y - ballHeight);
    const Vector3 toRight = Cross(Vector3::Up(), aim - ball);
    float left = 0, right = Screen::Size().x;
    while (right - left > 0.1f) {
        const float x = (left + right) / 2;
        const engine::Ray ray = data.cameraManager->cam()->ScreenRay({x, y});
        float toGoal = 0, toField = 0;
        shots.goalPlane.Raycast(ray, toGoal);
        const bool isOnField = shots.fieldPlane.Raycast(ray, toField) && toField > 0 && toField < toGoal;
        (Dot(ray.At(isOnField ? toField : toGoal) - ball, toRight) > 0 ? right : left) = x;
    }
    return {left, y};
}

// The world position of `point`: metres to the right of the goal's middle, as the striker sees it, and upwards.
Vector3 InGoal(const StateData& data, Vector2 point) {
    const Vector3 middle = data.goalCenter->Position();
    return {middle.x - point.x, point.y, middle.z};
}

// The lowest box that may fall; of several, the one nearest the middle.
std::optional<Vector3> BoxToHit(const BoxTakedownChallengeManager& challenge) {
    const auto badness = [](const Vector3& place) { return 20 * place.y + std::abs(place.x); };
    std::optional<Vector3> best;
    for (const MinigameBox* box : challenge.ActiveBoxes()) {
        const Vector3 place = box->Owner().Position();
        if (!box->ShouldntFall() && !box->HoldsRed() && (!best || badness(place) < badness(*best))) best = place;
    }
    return best;
}

struct Shot {
    Vector3 aim;
    float bow = 0;  // how far the swipe is bent, in screen widths to the right
};

constexpr float kFullBow = 0.24f;
constexpr float kBendOfBow = 165;  // the lateral input that a bow of 1 gives

// When a ball that is swiped now will have flown `share` of its way, on the clock of targets and walls.
double ArrivalTime(const StateData& data, float share) {
    const PlayerShots& shots = *data.playerShots;
    const float flight = shots.lastShot.flyingTime > 0 ? shots.lastShot.flyingTime : 0.8f;
    return data.MotionTime() + 0.15f + Vazizo::Kick(false, shots.animId).impactTime + share * flight;
}

bool MeetsWall(const StateData& data, const Shot& shot) {
    if (!data.wallManager || !data.wallManager->showWall) return false;
    const PlayerShots& shots = *data.playerShots;
    const Wall& wall = *data.wallManager->wall;
    const Vector3 ball = data.ballPhysics->Owner().Position(), way = shot.aim - ball;
    const float share = Distance(ball, wall.Owner().Position()) / way.Length();
    const float curve = ShotsUtils::GetLateralForce(shots.ballCurve, data.gameType, Vazizo::Kick(false, 0),
                                                    kBendOfBow * shot.bow, shots.currDistance);
    const Vector3 aside = Cross(Vector3::Up(), way).Normalized() * (curve / 2 * share * (1 - share));
    const Vector3 slide = wall.GetFutureWallWorldPosition(ArrivalTime(data, share)) - wall.Owner().Position();
    const Vector3 passes = ball + way * share + aside - slide;
    return !engine::Physics::OverlapSphere({passes.x, 1, passes.z}, 0.2f, data.ballPhysics->wallMask).empty();
}

// Where the targets will be when the ball arrives, those that stand still first; without targets, the upper corners.
std::vector<Vector3> Aims(const StateData& data) {
    if (const auto* crossbar = CrossbarChallengeManager::Running()) return {crossbar->GetActiveCenterWorldPosition()};
    if (const auto* boxes = BoxTakedownChallengeManager::Running())
        if (const auto box = BoxToHit(*boxes)) return {*box};
    std::vector<TargetBase*> targets;
    if (data.targetsManager) targets = data.targetsManager->GetActiveTargets();
    std::erase_if(targets, [&](const TargetBase* target) { return target->IsTakenBy(data.playerShots->playerId); });
    std::ranges::stable_sort(targets, {}, &TargetBase::IsMoving);
    std::vector<Vector3> aims;
    for (const TargetBase* target : targets) {
        const Vector3 place = target->GetFutureWorldPosition(ArrivalTime(data, 1));
        aims.push_back({std::clamp(place.x, -3.2f, 3.2f), std::min(place.y, 2.05f), place.z});  // inside the frame
    }
    if (!aims.empty()) return aims;
    const float corner = data.playerShots->startPosition.x > 0 ? 2.8f : -2.8f;
    return {InGoal(data, {corner, 1.7f}), InGoal(data, {-corner, 1.7f})};
}

// A straight shot if the wall allows it, else one around it. Both are aimed against the wind.
Shot BestShot(const StateData& data) {
    const bool blows = data.miniGameData.useWind && !CrossbarChallengeManager::Running();
    const Vector3 drift = blows ? data.ballPhysics->windDir * (0.6f * data.ballPhysics->windAcceleration) : Vector3();
    const std::vector<Vector3> aims = Aims(data);
    for (float bow : {0.0f, kFullBow, -kFullBow})
        for (const Vector3& aim : aims)
            if (!MeetsWall(data, {aim, bow})) return {aim - drift, bow};
    return {aims.front() - drift, std::copysign(kFullBow, Scatter(1))};
}

// Waits until the camera has come to rest behind the ball.
StateData& AwaitShot(Driver& driver) {
    const Driver::Test isTurn = TurnTest(true, false);
    Vector2 before;
    int calmFrames = 0, frames = 0;
    driver.AwaitTurn(kLongestTurn, [&](std::string& found) {
        if (!isTurn(found)) return false;
        const StateData& data = *RunningMatch();
        const Vector2 now = BallOnScreen(data) + SeenAt(data, data.goalCenter->Position());
        calmFrames = Distance(now, std::exchange(before, now)) < 0.3f ? calmFrames + 1 : 0;
        return calmFrames >= 3 || ++frames > 90;
    });
    return *RunningMatch();
}

void ShootAt(Driver& driver, const StateData& data, const Vector3& aim, double seconds = 0.12, float bow = 0) {
    driver.Swipe({BallOnScreen(data), SwipeEndFor(data, aim), seconds, bow * Screen::Size().x});
}

const engine::DriverStep shootStep("shoot", [](Driver& driver, Words& words) {
    const bool atTarget = words.Take("target");
    const Vector2 point = atTarget ? Vector2() : Vector2{words.Number(), words.Number()};
    const double seconds = words.Seconds(0.12);
    const float bow = words.Number(0);
    const StateData& data = AwaitShot(driver);
    const Shot shot = atTarget ? BestShot(data) : Shot{InGoal(data, point)};
    ShootAt(driver, data, shot.aim, seconds, bow != 0 ? bow : shot.bow);
});

// --- Saving

// Swipes from the keeper's chest towards where he expects the ball; more steeply for a high ball.
void SaveShot(Driver& driver, float secondsEarly = 0, bool isFooled = false) {
    driver.AwaitTurn(kLongestTurn, TurnTest(false, true));
    const StateData& data = *RunningMatch();
    const GoalkeeperBehaviour& keeper = *data.goalkeeper;
    driver.AwaitTurn(kLongestTurn, [&](std::string& found) {
        found = "the opponent has not shot";
        const float lead = data.otherPlayerShots->trickIndex == 1 ? 0.335f : 0.43f;  // seconds, including the swipe
        return !IsKeepersTurn() || (keeper.strikerHasShot && SecondsToBall(keeper) <= lead + secondsEarly);
    });
    if (!IsKeepersTurn()) return;  // the ball never got here

    constexpr float chest = 1.2f;
    Vector3 ball = keeper.perfectPlungeTarget;
    if (isFooled) ball.x = -ball.x;
    if (ball.y > 1.6f) ball.y = std::max(ball.y, chest + 0.85f * std::abs(keeper.GKGraphics->ToLocal(ball).x));
    const Vector2 from = SeenAt(data, keeper.GKCenter() + Vector3::Up() * chest);
    const Vector2 way = (SeenAt(data, ball) - from).Normalized() * (0.15f * Screen::Size().y);
    driver.Swipe({.from = from, .to = from + way, .seconds = 3 * Driver::kFrame});
    driver.Run(0.3);
}

const engine::DriverStep saveStep("save", [](Driver& driver, Words&) { SaveShot(driver); });

// --- Whole matches

// Plays like an average player. As striker he waits a moment, and misses his aim by up to 1.5 metres; against a keeper
// he aims at a random point beside him. As keeper he dives a little too early or too late, and for every fifth ball to
// the wrong side. `faults` multiplies all that.
void PlayRoughly(Driver& driver, float faults) {
    if (IsKeepersTurn()) return SaveShot(driver, Scatter(0.4f) * faults, Between(0, 5) < faults);
    driver.Run(Between(0.3f, 1) * faults);
    const StateData& data = AwaitShot(driver);
    Shot shot = BestShot(data);
    if (data.HasKeepers()) shot = {InGoal(data, {std::copysign(Between(1.5f, 3), Scatter(1)), Between(0.5f, 2)})};
    ShootAt(driver, data, shot.aim + Vector3{Scatter(1.5f), Scatter(1), 0} * faults, Between(0.1f, 0.25f), shot.bow);
}

const engine::DriverStep playStep("play", [](Driver& driver, Words& words) {
    const bool roughly = words.Take("roughly");
    const float faults = roughly ? words.Number(1) : 0;
    driver.AwaitTurn(kLongestTurn, TurnTest(true, true));
    if (roughly) return PlayRoughly(driver, faults);
    if (IsKeepersTurn()) return SaveShot(driver);
    const StateData& data = AwaitShot(driver);
    const Shot shot = BestShot(data);
    ShootAt(driver, data, shot.aim, 0.12, shot.bow);
});

// Random input, also when it isn't the player's turn.
const engine::DriverStep flailStep("flail", [](Driver& driver, Words&) {
    auto anywhere = [](float low, float high) {
        return Vector2{Between(0.1f, 0.9f), Between(low, high)} * Screen::Size();
    };
    const float dice = Between(0, 100);
    if (dice < 2) {
        driver.Minimise(Between(0, 20));
    } else if (dice < 5) {
        for (int press = 0; press < 2 && RunningMatch(); ++press) {  // into the pause popup, and out
            engine::Input::PressKey(engine::Key::Back);
            driver.Run(Between(0, 3));
        }
    } else {
        driver.Swipe({anywhere(0.15f, 0.35f), anywhere(0.2f, 0.8f), Between(0.02f, 0.4f), Scatter(100)});
    }
    driver.Run(Between(0, 1));
});

// --- The score

template <int MatchScore::* Member>
engine::Value OfScore() {
    GameplayManager* match = GameplayManager::Get();
    return match ? engine::Value(match->GetStateData().score.*Member) : engine::Value();
}

const engine::DriverValue scoreValue("score", &OfScore<&MatchScore::hitShot>);
const engine::DriverValue opponentScoreValue("opponentScore", &OfScore<&MatchScore::hitShotOpp>);
const engine::DriverValue medalsValue("medals", [] {
    const GameManager* game = GameManager::Instance();
    return engine::Value(game && game->CurrentCareerStageData ? game->CurrentCareerStageData->starsWon : 0);
});

}  // namespace
