// Whether the player's swipe saves: it must point at the ball, be as steep as the ball is high, and come in time.
#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "engine/draw/Camera.h"
#include "match/bot/PlayerAI.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "match/shooting/RefereeGoalkeeperData.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "stage/camera/CameraManager.h"

using engine::Clamp01;
using engine::Vector2;
using engine::Vector3;
using Analytics = VazizoAnalyticsEvents;

namespace {

constexpr Vector3 kChest = {0, 1.2f, 0};  // balls and swipes below are relative to it, in the keeper's axes

template <class T>
T Parameter(const char* name) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration ? configuration->GetGeneralParameter(name, T{}) : T{};
}

void Count(void (Analytics::*mistake)()) {
    if (Analytics* analytics = Analytics::Instance()) (analytics->*mistake)();
}

void Tell(double time, const char* mistake) {
    if (GameplayManager* manager = GameplayManager::Get())
        manager->StartRoutine(manager->ShowGKMistakeFeedback(time, mistake));
}

struct Direction {
    bool isRight = false;
    bool isValid = false;  // also up or down from the chest, as the ball is
};

Direction JudgeDirection(const Vector3& ball, const Vector3& swipe) {
    const Vector3 right = Vector3::Right();
    const bool isNear = std::abs(ball.x) < 1.215f;
    const float steep = 45 + 40 * Clamp01(std::abs(ball.x) - 0.5f);  // degrees from which a way is up or down
    auto isSteep = [&](const Vector3& way, float tolerance) {
        const float angle = Angle(way, right);
        return angle > steep - tolerance && angle < 180 - steep + tolerance;
    };
    if (isSteep(ball, 0)) {
        const bool isRight = isSteep(swipe, static_cast<float>(Parameter<int>("extraSwipe1")) + (isNear ? 13.5f : 0));
        return {isRight, isRight && Dot(Cross(ball, right), Cross(swipe, right)) >= 0};
    }
    const float tolerance = static_cast<float>(Parameter<int>("extraSwipe2")) + (isNear ? 20.5f : 0);
    const bool isRight = !isSteep(swipe, -tolerance) && swipe.x * ball.x >= (isNear ? -0.65f : -0.12f);
    return {isRight, isRight};
}

enum class Height { Right, TooLow, TooHigh };

Height JudgeHeight(const StateData& data, const Vector3& ball, float degrees, int gloves) {
    const ShotData& shot = data.otherPlayerShots->lastShot;
    const int power =
        data.aiEnabled && data.otherPlayerAI ? data.otherPlayerAI->powerBallStat : data.otherPlayerShots->ballPower;
    const float tolerance = 1.25f * shot.strength + (shot.strength > 0.85f ? 1.2f * static_cast<float>(power) : 0);
    if (ball.y < -0.45f || shot.finalTarget.y < 0.36f) {
        const float steepest = static_cast<float>((shot.positionIndex == 0 ? 36 : 44) + gloves - 1) + tolerance;
        return degrees <= steepest ? Height::Right : Height::TooHigh;
    }
    return ball.y > 0.45f && degrees < 35 - tolerance ? Height::TooLow : Height::Right;
}

// How many seconds before the ball arrives a swipe must come to save it.
struct Window {
    float early, late;  // the fewest and the most
};

Window WindowOf(const PlayerShots& shooter, int gloves, bool isCentral) {
    constexpr Window bonuses[] = {{0.03f, 0.05f}, {0.05f, 0.08f}, {0.065f, 0.11f}, {0.09f, 0.13f}, {0.12f, 0.15f}};
    const Window bonus = gloves >= 2 && gloves <= 6 ? bonuses[gloves - 2] : Window{};
    const ShotData& shot = shooter.lastShot;
    Window window = {0.233f - bonus.early, 0.58f + bonus.late};
    if (shooter.trickIndex == 1) {
        const PlayerData* player = PlayerData::Instance();
        window.late = (player && player->userData.Level() > 11 ? 0.25f : 0.29f) + std::min(bonus.late, 0.11f);
    }
    if (shot.strength >= 0.85f) window.late += 0.25f;
    if (isCentral) return {window.early - 0.05f, window.late + 0.145f};

    // Near posts and bar there is less time: for slow balls he mustn't dive so early, for hard ones not so late.
    auto narrow = [&](float place, float from, float edge) {
        const float share = 1 - Clamp01(edge - place) / (edge - from);
        if (shot.strength < 0.55f) window.late -= 0.057f * share;
        if (shot.strength > 0.8f) window.early += 0.054f * share;
    };
    const Vector3& target = shot.finalTarget;
    const bool isFarPost = (shot.positionIndex == 2 && target.x > 0) || (shot.positionIndex == 1 && target.x < 0);
    if (std::abs(target.x) > 2.86f) narrow(std::abs(target.x), 2.86f, isFarPost ? 3.42f : 3.57f);
    if (target.y > 1.84f) narrow(target.y, 1.84f, shot.strength >= 0.77f ? 2.27f : 2.17f);
    if (target.y < 0.36f) window.late += 0.125f;
    return window;
}

}  // namespace

void GoalkeeperBehaviour::computePlungeTarget(StateData& data, const GoalkeeperInputs::TouchData& touchData) {
    auto onPlane = [&](Vector2 point) {
        const engine::Ray ray = data.cameraManager->cam()->ScreenRay(point);
        float distance = 0;
        GKPlane.Raycast(ray, distance);
        return ray.At(distance);
    };
    const Vector3 from = onPlane(touchData.startPostion), to = onPlane(touchData.endPosition);
    const Vector3 direction = (to - from).Normalized();
    const PlayerShots& shooter = *data.otherPlayerShots;
    *RefereeGoalkeeperData::LastRefereeGKData = {.ptStart = from,
                                                 .ptEnd = to,
                                                 .ballETA = ballETA,
                                                 .time = TimeManager::time(),
                                                 .extraTime = extraTime,
                                                 .lastShotStrength = shooter.lastShot.strength,
                                                 .lastShotFinalTarget = shooter.lastShot.finalTarget,
                                                 .LastShotPositionIndex = shooter.lastShot.positionIndex,
                                                 .LastShotTrickIndex = shooter.trickIndex,
                                                 .goalKeeperPosition = GKGraphics->Position(),
                                                 .perfectPlungeTarget = perfectPlungeTarget};
    willBlock = false;
    plungeTarget = GKGraphics->Position() + kChest + direction * (touchData.length * kPlungeLengthMultiplier);
    if (!strikerHasShot) return;

    const bool isHelped =
        *GameManager::BotEnabled && data.otherPlayerAI && data.otherPlayerAI->skillLevel == AISkillLevel::very_easy;
    const int gloves = isHelped ? std::max(glovesSkill, 2) : glovesSkill;
    const Vector3 ball = GKGraphics->ToLocal(perfectPlungeTarget) - kChest;
    const Vector3 swipe = GKGraphics->ToLocal(plungeTarget) - kChest;
    const float aside = std::abs(ball.x);
    const Vector2 drawn = touchData.endPosition - touchData.startPostion;
    lastTouchAngle = std::atan2(drawn.y, std::abs(drawn.x)) * engine::kRadToDeg;

    const Direction aim = JudgeDirection(ball, swipe);
    const Height height = JudgeHeight(data, ball, lastTouchAngle, gloves);
    const bool judgesOverhead = Parameter<bool>("useVerticalSaveFixActive");
    const bool isCentral = aside <= (ball.y < 0.4f ? 0.79f : 0.755f) && ball.y <= (judgesOverhead ? 0.8f : 1.7f);
    const bool isOverhead = judgesOverhead && aside < 0.9f && ball.y > 0.8f;
    const bool goesUp = lastTouchAngle > 70 && (swipe.x * ball.x >= 0 || std::abs(swipe.x) < 0.3f);
    validSwipe = wasWalidSwipe =
        isCentral || (aim.isValid && (aside <= 1 || height == Height::Right)) || (isOverhead && goesUp);
    tooSoon = false;
    if (validSwipe) {
        plungeTarget = perfectPlungeTarget;
        return JudgeTiming(data, ball, direction, isCentral, gloves, touchData.allowance);
    }

    data.otherBallPhysics->canUseLerp = false;
    if (height != Height::Right)
        Count(height == Height::TooHigh ? &Analytics::OnKicksTooHigh : &Analytics::OnKicksTooLow);
    if (!aim.isRight) {
        plungeTarget.x = engine::Clamp(plungeTarget.x, -3.0f, 3.0f);
        Count(&Analytics::OnKicksWrongDirection);
        if (data.IsMiniGame(MiniGameType::Goalkeeper) && data.miniGameData.redBlueConfig.useRedBlue)
            Tell(TimeManager::time(), "WRONG BALL");
        return;
    }
    plungeTarget.x = perfectPlungeTarget.x;
    if (height == Height::Right) return;
    plungeTarget.y = height == Height::TooLow ? std::min(plungeTarget.y, 0.7f) : std::max(plungeTarget.y, 1.9f);
    Tell(TimeManager::time(), height == Height::TooLow ? "TOO LOW!" : "TOO HIGH!");
}

void GoalkeeperBehaviour::JudgeTiming(StateData& data, const Vector3& ball, const Vector3& direction, bool isCentral,
                                      int gloves, float allowance) {
    constexpr float shortestDive = 0.11f;  // seconds; `allowance` doesn't lower the limit below this
    const ShotData& shot = data.otherPlayerShots->lastShot;
    Window window = WindowOf(*data.otherPlayerShots, gloves, isCentral);
    window.early = std::max(window.early - allowance, std::min(window.early, shortestDive));
    window.late += allowance;
    const float left = ballETA - TimeManager::time() - extraTime;
    const bool isOut = !willBeGoal && ShotIsVeryOut(shot, false, ball.x);
    if (left >= window.early && left <= window.late) {
        if (!isOut) willBlock = data.otherBallPhysics->canUseLerp = true;
        return;
    }
    data.otherBallPhysics->canUseLerp = false;
    tooSoon = left > window.late;
    if (isOut) return;
    if (tooSoon && shot.finalTarget.y < 0.36f) {  // else he would lie in the ball's way: he falls short, or flies past
        const float aside = std::abs(ball.x), reach = aside > 1.9f ? 0.26f * aside + 0.44f : 0.58f * aside + 1.96f;
        plungeTarget = GKGraphics->Position() + direction * reach;
        plungeTarget.y = 0;
    }
    Tell(tooSoon ? ballETA - 0.1f : ballETA, tooSoon ? "TOO EARLY" : "TOO LATE");
    Count(tooSoon ? &Analytics::OnKicksTooEarly : &Analytics::OnKicksTooLate);
}

bool GoalkeeperBehaviour::ShotIsVeryOut(const ShotData& shotData, bool forAnalytics, float plungeTargetX) {
    const Vector3& target = shotData.finalTarget;
    if (!forAnalytics && target.y < 0.38f && Parameter<bool>("accurateLowShotBlockActive"))
        return std::abs(plungeTargetX) > 3.8f;
    const bool allowsCurve = !forAnalytics && Parameter<bool>("largeWindowsForCurveShotActive");
    return std::abs(target.x) > 3.79f + (allowsCurve ? 0.0155f * shotData.lateralForce.Length() : 0) ||
           target.y > 2.33f;
}
