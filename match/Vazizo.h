#pragma once
// Constants that tune the match, and small helpers. Metres, seconds, degrees.
#include <array>
#include <optional>
#include <string_view>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"
#include "engine/scene/PerRun.h"
#include "match/types.h"

namespace engine {
class Camera;
class CanvasGroup;
class Renderer;
class SceneObject;
}  // namespace engine

class Vazizo {
public:
    static constexpr float kBallRadius = 0.126f;
    static constexpr float kBallSqrRadius = 0.015876f;
    static constexpr float kInvSqrBallRadius = 62.988155f;
    static constexpr float kBallMass = 0.45f;
    static constexpr float kBallInvMass = 2.2222223f;
    static constexpr float kBallInertia = 0.00285768f;
    static constexpr int kDefaultBallId = 5000;
    static constexpr float kGoalWidth = 7.32f;
    static constexpr float kGoalHeight = 2.44f;
    static constexpr float kTimestep = 0.0166666f;  // fixed step of a ball; not quite 1/60

    static constexpr float kKickEndAnimationTime = 0.233f;  // from the kick's last phase to the foot's touch
    static constexpr float kKickStartAnimationTime = 0.467f;
    static constexpr float kTrickKickAnimationTime = 1.23f;
    static constexpr float kKickAnimationTime = 0.7f;
    static constexpr float kTrickKickAnimationPenaltyTime = 1.23f;
    static constexpr float kKickAnimationPenaltyTime = 1.02f;
    static constexpr float kGoalkeeperPlaneOffset = 0.4f;  // in front of the keeper's plane: there he meets the ball

    static constexpr float kStrikerSRInputLagMin = 0, kStrikerSRInputLagMax = 2;
    static constexpr float kStrikerFKInputLagMin = 0.08f, kStrikerFKInputLagMax = 2;
    static constexpr float kLagMaxExtraFlyingTime = 0.16f;
    static constexpr float kLagMinForReplay = 0.4f, kLagMinForShotReplay = 0.4f;
    static constexpr float kLagMaxTimeMultiplier = 1.25f;
    static constexpr float kLagMaxAnimTimeMultiplier = 1.15f;

    // Distance of the wall from the ball, and of its left and right positions from the middle.
    static constexpr float kWallDistNear = 5.8f, kWallDistMid = 5.5f, kWallDistFar = 5.5f, kWallDistGK = 7;
    static constexpr float kWallLatOffsetNear = 0.8f, kWallLatOffsetMid = 0.8f, kWallLatOffsetFar = 0.8f;
    static constexpr float kWallLatOffsetGK = 0.9f;

    static constexpr float lateralInputPower = 100;    // factor of a swipe's bend
    static constexpr float shotAngleTargetOffset = 2;  // a shot may miss a post by this without correction
    static constexpr float shotMaxAngleErrorNear = 4, shotMaxAngleErrorMid = 4, shotMaxAngleErrorFar = 4;
    static constexpr float shotPerfectHeight = 1;  // of a swipe of perfect length
    static constexpr float shotMaxHeightNear = 3.8f, shotMaxHeightMid = 4.1f, shotMaxHeightFar = 4.3f;
    static constexpr float shotMaxLateralForce = 20;  // for balls whose curve skill is unknown
    static constexpr float shotMaxStrengthError = 0;

    static constexpr bool moveCamera = true;  // the camera follows the ball
    static constexpr float cameraDistance = 3.3f, cameraDistanceWithStriker = 3.7f;
    static constexpr float cameraBallScreenY = 0.6f, cameraAngle = 8;
    static constexpr float PK_cameraDistance = 3.7f, PK_cameraBallScreenY = 0.6f, PK_cameraAngle = 8;

    static constexpr float directShotSlowdown = 0.11f;  // share by which its flying time grows
    static constexpr float directShotParabolaStrength = 0.75f;
    static constexpr float directShotGravityMultiplier = 4;

    static constexpr int hitsToMoveNear = 6, hitsToMoveMid = 6;  // spots until the striker goes farther back
    static constexpr int hitsToMoveDiastInWallMode = 3;
    static constexpr std::string_view shotPos = "shot_pos";  // the setting with the player's kicking side
    static constexpr int innerTargetThunderAmount = 30, outerTargetThunderAmount = 20;

    static inline engine::PerRun<float> targetWindowTime{1.0f};
    static inline engine::PerRun<float> comboDiminishingMultiplyer{3.0f};  // drain of the thunder bar, from the server

    struct FireModeConfiguration {
        int extraPoints;
        int startProgress;
        float decreaseMultiplier;
    };
    static constexpr std::array<FireModeConfiguration, 5> fireModeConfigs = {
        {{2, 0, 1.0f}, {2, 0, 0.8f}, {3, 0, 0.8f}, {3, 33, 0.8f}, {4, 33, 0.8f}}};
    // For a ball's fire level, which counts from 1.
    static const FireModeConfiguration& FireMode(int ballFire) {
        return fireModeConfigs[static_cast<size_t>(engine::Clamp(ballFire - 1, 0, 4))];
    }

    enum class specialMoves { weak_shot, strong_shot, stop_fake, left_right, rabona, look_feint, panenka };
    enum class ShootPosition { left, right };  // the kicking side
    static ShootPosition KickingSide();        // the player's, from the settings

    // One way to kick.
    struct ShotAnim {
        specialMoves specialMove;
        std::string_view name;  // the animator's state; there is a "_Reversed" one too
        float impactTime;       // until the foot meets the ball
        float maxAnimSpeedMult;
        float extraMinSpeed, extraMaxSpeed;  // seconds of flight, in free kicks
        float lateralMult;                   // of the curve, in free kicks
        float extraAngle;
        float lateralErrorMult, verticalErrorMult;
        bool lookAtTarget;  // the head turns to where the ball will go
        bool fakeLook;      // the head turns to the other side instead
        float animationSpeed;
    };
    static const std::array<ShotAnim, 3> shotAnimations;         // plain kicks: weak, strong, from standing
    static const std::array<ShotAnim, 6> shotAnimationsPenalty;  // free kicks: weak, strong, and the tricks

    static const ShotAnim& Kick(bool freeKick, int animId);  // an `animId` beyond the table is clamped

    enum class WindDirectionCriteria { All, NoUpwards, NoDiagonals };
    static int GetRandomWindDirection(WindDirectionCriteria criteria, std::optional<int> avoidLastValue = {});

    static bool IsVisibleFrom(const engine::Renderer& renderer, const engine::Camera& camera);
    // Shows or hides part of a page by its alpha; its object stays active. Its animations stop while it is hidden.
    static void ToggleCanvasGroup(engine::CanvasGroup* group, bool active, bool force = false);
    static void ToggleAllChildrenAnim(engine::SceneObject& object, bool active);
};
