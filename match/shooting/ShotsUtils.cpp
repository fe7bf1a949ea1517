#include "match/shooting/ShotsUtils.h"

#include <algorithm>
#include <cmath>

#include "config/ConfigurationManager.h"
#include "match/GameplayManager.h"
#include "match/shooting/InputUtils.h"
#include "physics/crossbar/CrossbarChallengeManager.h"
#include "stage/camera/CameraManager.h"

namespace {

using engine::Clamp;
using engine::Clamp01;
using engine::Lerp;
using engine::Vector3;

// Factors of the shortest and the longest flight, for a ball's power from 2 to 10.
constexpr float kPowerMinFreeKicks[] = {0.976f, 0.965f, 0.955f, 0.945f, 0.934f, 0.918f, 0.91f, 0.895f, 0.884f};
constexpr float kPowerMin[] = {0.955f, 0.935f, 0.92f, 0.905f, 0.885f, 0.865f, 0.843f, 0.824f, 0.804f};
constexpr float kPowerMax[] = {0.97f, 0.96f, 0.95f, 0.94f, 0.93f, 0.91f, 0.9f, 0.88f, 0.87f};

// For a ball's curve skill from 1 to 10: the strongest curve possible, and the factor from the swipe's bend to it.
struct Curve {
    float cap, gain;
};
constexpr Curve kCurvesFreeKicks[] = {{4, 0.134f},     {5.65f, 0.134f}, {6.75f, 0.134f}, {7.5f, 0.134f},
                                      {8.25f, 0.144f}, {9.25f, 0.154f}, {10, 0.164f},    {11, 0.174f},
                                      {13, 0.183f},    {16, 0.196f}};
constexpr Curve kCurves[] = {{3.9f, 0.134f}, {5.4f, 0.134f},  {6.75f, 0.134f},  {8, 0.134f},     {8.5f, 0.134f},
                             {9.1f, 0.134f}, {9.85f, 0.159f}, {10.75f, 0.184f}, {11.5f, 0.209f}, {12.75f, 0.234f}};

struct Window {
    float min, max, spread;  // spread: added towards the farthest part of the goal
    float extraForCurve;     // added to the longest flight
};
Window WindowOf(ShotDistance distance) {
    switch (distance) {
        case ShotDistance::Near:
            return {0.441f, 0.855f, 0.05f, 0.055f};
        case ShotDistance::Mid:
            return {0.48f, 0.945f, 0.03f, 0.07f};
        case ShotDistance::Far:
            return {0.59f, 1.15f, 0.02f, 0.08f};
        default:
            return {};
    }
}

// Degrees from one horizontal direction to another; positive to the right.
float TurnTo(const Vector3& from, const Vector3& to) {
    return std::atan2(from.z * to.x - from.x * to.z, Dot(from, to)) * engine::kRadToDeg;
}

}  // namespace

ShotsUtils::FlyingTime ShotsUtils::GetPerfectTouchSpeed(GameType gameType, ShotDistance distance,
                                                        const Vazizo::ShotAnim& shotAnim, int positionIndex,
                                                        float distanceRatio, int ballPower, int ballCurve,
                                                        int ballAccuracy, float lateralInput) {
    GameplayManager* manager = GameplayManager::Get();
    auto isMiniGame = [&](MiniGameType type) {
        return gameType == GameType::MiniGame && manager && manager->GetStateData().miniGameType == type;
    };
    bool freeKicks = gameType == GameType::PenaltyKicks;

    Window window = WindowOf(distance);
    if (distance == ShotDistance::Mid && (freeKicks || isMiniGame(MiniGameType::Goalkeeper))) {
        window.spread = 0.2f;
        window.min = 0.654f - (positionIndex == 0 ? 0.056f : 0) + shotAnim.extraMinSpeed;
        window.max = 1.24f + shotAnim.extraMaxSpeed;
    }
    FlyingTime time = {window.min + window.spread * distanceRatio, window.max + window.spread * distanceRatio};

    constexpr float straight = 9.5f;  // swipes that bend less count as straight
    float bend = std::abs(lateralInput);
    if (bend > straight) {
        float curve = static_cast<float>(Clamp(ballCurve, 1, 10));
        if (curve > 1) time.min += Lerp(0.088f + 0.0017f * curve, 0.09f + 0.0037f * curve, (bend - straight) / 55);
        if (gameType == GameType::Targets || isMiniGame(MiniGameType::TargetShoting)) time.max += window.extraForCurve;
    }

    bool hasPower = ballPower >= 2 && ballPower <= 10;
    if (freeKicks) {
        using Move = Vazizo::specialMoves;
        Move move = shotAnim.specialMove;
        float extra = 0.0135f * static_cast<float>(Clamp(ballAccuracy, 1, 10)) - 0.0258f;
        bool hard = move == Move::strong_shot || move == Move::rabona || move == Move::panenka;
        time.max += hard ? extra * 0.1f : extra;
        if (hasPower) time.min *= kPowerMinFreeKicks[ballPower - 2];
    } else if (hasPower) {
        time.min *= kPowerMin[ballPower - 2];
        time.max *= kPowerMax[ballPower - 2];
    }
    if (const CrossbarChallengeManager* crossbar = CrossbarChallengeManager::Running())
        crossbar->InfluenceMinAndMaxFlyingTimeForThisChallenge(time.min, time.max);
    return time;
}

float ShotsUtils::GetShotHeight(ShotDistance distance, float touchLength) {
    CameraManager::PerfectTouchLengths lengths;
    if (CameraManager* camera = CameraManager::Instance()) lengths = camera->GetCurrentCamFovData().perfectTouchLengths;
    return GetShotHeight(distance, InputUtils::screenToUnits() * touchLength, lengths.At(distance));
}

float ShotsUtils::GetShotHeight(ShotDistance distance, float units, float perfect) {
    bool near = distance == ShotDistance::Near, mid = distance == ShotDistance::Mid;
    float highest = near ? Vazizo::shotMaxHeightNear : mid ? Vazizo::shotMaxHeightMid : Vazizo::shotMaxHeightFar;

    constexpr float middle = Vazizo::shotPerfectHeight;
    float beyond = units - perfect;
    if (beyond > -0.1f && beyond < 0.3f) return middle - 0.175f;  // about perfect
    if (beyond > 0) return Lerp(middle, highest, beyond / (1.4f * perfect));
    float lacking = beyond / (0.51f * perfect);
    return std::max(middle - lacking * lacking * lacking * lacking, 0.0f);
}

float ShotsUtils::HeightForDirectShot(GameType gameType) {
    if (const ConfigurationManager* configuration = ConfigurationManager::Instance())
        return configuration->GetParsedHeightForDirectShot(gameType);
    return gameType == GameType::PenaltyKicks ? 0.36f : 0.53f;
}

ShotsUtils::Aim ShotsUtils::ClampDirection(const engine::SceneObject& goalCenter, const Vector3& spot,
                                           ShotDistance distance, const Vector3& way, bool widened) {
    auto to = [&](float share) {
        Vector3 point = goalCenter.ToWorld({share * Vazizo::kGoalWidth, 0, 0});
        return Vector3(point.x - spot.x, 0, point.z - spot.z);
    };
    Vector3 toLeft = to(0.495f), toRight = to(-0.495f);
    auto [nearest, farthest] = std::minmax({toLeft.Length(), toRight.Length(), to(0).Length()});

    // A shot that would miss a post keeps half of the angle by which it misses, but at most `most`. When widened, the
    // posts count as `free` degrees farther out.
    float free = widened ? Vazizo::shotAngleTargetOffset : 0;
    float most = distance == ShotDistance::Near  ? Vazizo::shotMaxAngleErrorNear
                 : distance == ShotDistance::Mid ? Vazizo::shotMaxAngleErrorMid
                                                 : Vazizo::shotMaxAngleErrorFar;
    float pastLeft = -TurnTo(toLeft, way) - free, pastRight = TurnTo(toRight, way) - free;
    float turn = 0;
    if (pastLeft > 0)
        turn = pastLeft - std::min(most, pastLeft / 2);
    else if (pastRight > 0)
        turn = std::min(most, pastRight / 2) - pastRight;
    return {engine::Quaternion::Euler(0, turn, 0) * way, nearest, farthest};
}

ShotsUtils::ExitAngles ShotsUtils::GetExitAngles(GameType gameType, ShotDistance distance,
                                                 const Vazizo::ShotAnim& shotAnim, float height) {
    float steepest = 0;
    switch (distance) {
        case ShotDistance::Near:
            steepest = 5;
            break;
        case ShotDistance::Mid:
            steepest = 2.6f;
            break;
        case ShotDistance::Far:
            steepest = 1.2f;
            break;
        default:
            return {};
    }
    ExitAngles angles = {-11, Clamp01(height / Vazizo::kGoalHeight) * steepest};
    if (distance == ShotDistance::Mid && gameType == GameType::PenaltyKicks) {
        angles.min = -15.5f + shotAnim.extraAngle;
        angles.max = angles.max * 0.9f + shotAnim.extraAngle;
    }
    return angles;
}

float ShotsUtils::GetLateralForce(int ballCurve, GameType gameType, const Vazizo::ShotAnim& shotAnim,
                                  float lateralInput, ShotDistance distance) {
    bool freeKicks = gameType == GameType::PenaltyKicks;
    Curve curve = {Vazizo::shotMaxLateralForce, 0.134f};
    if (ballCurve >= 1 && ballCurve <= 10) curve = (freeKicks ? kCurvesFreeKicks : kCurves)[ballCurve - 1];
    if (freeKicks) {
        curve.cap *= shotAnim.lateralMult;
    } else if (distance == ShotDistance::Mid) {
        curve.cap *= 1.2f;
    } else if (distance == ShotDistance::Far) {
        curve.cap += 10;
        curve.gain += 0.05f;
    }
    return Clamp(curve.gain * lateralInput, -curve.cap, curve.cap);
}
