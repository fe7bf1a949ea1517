#include "match/shooting/Referee.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Camera.h"
#include "match/Converters.h"
#include "match/GameplayManager.h"
#include "net/ServerConnection.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "protocol/referee_request.h"
#include "protocol/referee_request_goalkeeper.h"
#include "stage/camera/CameraManager.h"

using engine::Vector2;
using engine::Vector3;

// --- Shots

static RefereeMessage ShotOf(const vazizo::referee_request& request) {
    using Distance = vazizo::referee_request::distance_enum;
    RefereeMessage shot;
    shot.animationId = request.animation_id;
    shot.startPostion = ToVector2(request.input_start_pos);
    shot.endPosition = ToVector2(request.input_end_pos);
    shot.duration = static_cast<float>(request.input_duration);
    shot.length = static_cast<float>(request.input_length);
    shot.speed = static_cast<float>(request.input_speed);
    shot.lateralInput = static_cast<float>(request.lateral_input);
    shot.screenSize = ToVector2(request.screen_size);
    shot.screenInches = static_cast<float>(request.screen_inches);
    shot.adjustYval = static_cast<float>(request.adjust_y_val);
    shot.screenToUnits = static_cast<float>(request.screen_to_units);
    shot.lastDestination = ToVector3(request.last_destination);
    shot.shootStartPos = shot.ballStartPosition = ToVector3(request.shoot_start_pos);
    shot.distance = request.distance == Distance::far   ? ShotDistance::Far
                    : request.distance == Distance::mid ? ShotDistance::Mid
                                                        : ShotDistance::Near;
    shot.positionIndex = request.position_index;
    shot.gameType = static_cast<GameType>(request.game_type);
    shot.ballId = request.ball_id;
    shot.ballLevel = request.ball_level;
    shot.autoAimOffset = ToVector3(request.auto_aim_offset);
    return shot;
}

void Referee::OnRefereeRequest(const vazizo::referee_request& request) {
    if (const auto point = SimulateComputeShotData(ShotOf(request), GameplayManager::Get()->GetStateData()))
        ServerConnection::Instance()->SendRefereeResponse(*point);
}

ShotsUtils::Aim Referee::clampDirection(const RefereeMessage& shot, const engine::SceneObject& goalCenter,
                                        const Vector3& direction) {
    return ShotsUtils::ClampDirection(goalCenter, shot.shootStartPos, shot.distance, direction, true);
}

float Referee::GetShotHeight(const RefereeMessage& shot, ShotDistance distance, float touchLength) {
    const CameraManager* camera = CameraManager::Instance();
    if (!camera || shot.screenSize.y == 0) return -1;
    const float perfect =
        camera->ChooseCamFovSet(shot.screenSize.x / shot.screenSize.y).perfectTouchLengths.At(distance);
    return ShotsUtils::GetShotHeight(distance, shot.screenToUnits * touchLength, perfect);
}

std::optional<Vector3> Referee::SimulateComputeShotData(const RefereeMessage& shot, const StateData& data) {
    const Vector3 ball = shot.ballStartPosition;
    const engine::SceneObject& goal = *data.goalCenter;
    const Vector3 way = clampDirection(shot, goal, ShotsUtils::Level(shot.lastDestination - ball)).direction;
    float toGoal = 0;
    engine::Plane(goal.Forward(), goal.Position()).Raycast({ball, way}, toGoal);

    const float from =
        shot.adjustYval > -0.65f ? data.cameraManager->cam()->WorldToScreen(ball).y : shot.startPostion.y;
    float height = GetShotHeight(shot, shot.distance, shot.endPosition.y - from);
    if (!(height >= 0)) return {};
    const Vazizo::ShotAnim& kick = Vazizo::Kick(shot.gameType == GameType::PenaltyKicks, shot.animationId);
    if (kick.specialMove == Vazizo::specialMoves::panenka) height = std::max(height, 1.3f);
    const float directHeight = ShotsUtils::HeightForDirectShot(shot.gameType);
    if (directHeight > 0 && height - ball.y < directHeight) height = ball.y;
    return Vector3(ball.x + way.x * toGoal, height, ball.z + way.z * toGoal);
}

// --- Dives

static RefereeMessageGoalkeeper DiveOf(const vazizo::referee_request_goalkeeper& request) {
    auto measure = [](double value) { return std::max(0.0, value); };
    RefereeMessageGoalkeeper dive;
    dive.startPostion = ToVector2(request.start_pos);
    dive.endPosition = ToVector2(request.end_pos);
    dive.duration = measure(request.duration);
    dive.length = measure(request.length);
    dive.ptStart = ToVector3(request.pt_start);
    dive.ptEnd = ToVector3(request.pt_end);
    dive.glovesSkill = request.gloves_skill;
    dive.opponentPowerSkill = request.opp_power_skill;
    dive.ballETA = measure(request.ball_eta);
    dive.time = measure(request.time);
    dive.extraTime = measure(request.extra_time);
    dive.lastShotStrength = static_cast<float>(request.last_shot_strength);
    dive.lastShotFinalTarget = ToVector3(request.last_shot_final_target);
    dive.LastShotPositionIndex = request.last_shot_pos_index;
    dive.LastShotTrickIndex = request.last_shot_trick_index;
    dive.goalKeeperPosition = ToVector3(request.goalkeeper_pos);
    dive.perfectPlungeTarget = ToVector3(request.perfect_plunge_target);
    return dive;
}

void Referee::OnrefereeGoalkeeperRequest(const vazizo::referee_request_goalkeeper& request) {
    const StateData& data = GameplayManager::Get()->GetStateData();
    if (data.goalkeeper && data.goalkeeper->GKGraphics)
        ServerConnection::Instance()->SendRefereeGolkeeperResponse(simulategoalkeeper(DiveOf(request), data));
}

bool Referee::ShotIsVeryOut(const Vector3& finalTarget) {
    return finalTarget.y > 2.34f || std::abs(finalTarget.x) > 3.75f;
}

// Whether ball and swipe, both seen from the keeper's chest, go the same way: up, down, or to one side.
static bool IsSameSector(const Vector3& ball, const Vector3& swipe) {
    const float steep = 45 + 40 * engine::Clamp01(std::abs(ball.x) - 0.5f);
    auto isSteep = [&](const Vector3& way) {
        const float angle = Angle(way, Vector3::Right());
        return angle > steep && angle < 180 - steep;
    };
    if (isSteep(ball)) return isSteep(swipe) && ball.y * swipe.y + ball.z * swipe.z >= 0;
    return !isSteep(swipe) && swipe.x * ball.x >= 0;
}

static bool IsSteepEnough(const RefereeMessageGoalkeeper& dive, float height) {
    const Vector2 drawn = dive.endPosition - dive.startPostion;
    const float degrees = std::atan2(drawn.y, std::abs(drawn.x)) * engine::kRadToDeg, strength = dive.lastShotStrength;
    const float tolerance =
        0.9f * static_cast<float>(dive.glovesSkill - 1) + 1.25f * strength + (strength > 0.85f ? 1.2f : 0);
    if (height > 0.45f) return degrees >= height + 32 - tolerance;
    return height >= -0.45f || degrees <= height + (dive.LastShotPositionIndex == 0 ? 35.0f : 40.0f) + tolerance;
}

static bool IsInTime(const RefereeMessageGoalkeeper& dive, bool isNearBody) {
    struct Seconds {  // before the ball arrives
        float fewest, most;
    };
    constexpr Seconds bonuses[] = {{0.03f, 0.055f}, {0.05f, 0.095f}, {0.065f, 0.13f}, {0.09f, 0.17f}, {0.125f, 0.225f}};
    const Seconds bonus = dive.glovesSkill >= 2 && dive.glovesSkill <= 6 ? bonuses[dive.glovesSkill - 2] : Seconds{};
    Seconds window = {0.24f - bonus.fewest,
                      dive.LastShotTrickIndex == 1 ? 0.51f + std::min(bonus.most, 0.12f) : 0.58f + bonus.most};
    if (dive.lastShotStrength >= 0.85f) window.most += 0.25f;

    auto narrow = [&](float place, float from, float edge) {
        if (place <= from) return;
        const float share = engine::InverseLerp(from, edge, place);
        window = {window.fewest + 0.032f * share, window.most - 0.05f * share};
    };
    const Vector3& target = dive.lastShotFinalTarget;
    if (isNearBody) {
        window = {window.fewest - 0.05f, window.most + 0.15f};
    } else {
        narrow(std::abs(target.x), 2.9f, 3.41f);
        narrow(target.y, 1.85f, 2.25f);
        if (target.y < 0.35f) window.most += 0.39f;
    }
    const float left = dive.ballETA - dive.time - dive.extraTime;
    return left >= window.fewest && left <= window.most;
}

bool Referee::simulategoalkeeper(const RefereeMessageGoalkeeper& dive, const StateData& data) {
    constexpr Vector3 chest = {0, 1.2f, 0};
    const engine::SceneObject& keeper = *data.goalkeeper->GKGraphics;
    const Vector3 reach = (dive.ptEnd - dive.ptStart).Normalized() * (dive.length * kPlungeLengthMultiplier);
    const Vector3 swipe = keeper.ToLocal(dive.goalKeeperPosition + chest + reach) - chest;
    const Vector3 ball = keeper.ToLocal(dive.perfectPlungeTarget) - chest;

    const bool isNearBody = std::abs(ball.x) < 0.75f && ball.y <= 1.7f;
    const bool reaches =
        isNearBody || (IsSameSector(ball, swipe) && (std::abs(ball.x) <= 1 || IsSteepEnough(dive, ball.y)));
    return reaches && IsInTime(dive, isNearBody) && !ShotIsVeryOut(dive.lastShotFinalTarget);
}
