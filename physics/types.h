#pragma once
// What the ball's contacts are told with. BallPhysics and GoalNetPhysics have their records as `Hit`.
#include "engine/scene/Ref.h"
#include "match/types.h"

namespace engine {
class Collider;
}
class TargetBase;

enum class ColliderType {
    Ground,
    Net,
    Target,
    Other,
    Goalkeeper,
    Wall,
    Pole,
    NoFeedback
};  // BallPhysics::ColliderType

// A ball's last contact. Its object gets it as the message "OnHit".
struct BallHit {
    ColliderType colliderType = ColliderType::Other;
    TargetPart targetPart = TargetPart::Inner;
    TargetType targetType = TargetType::Bullseye;
    engine::Ref<engine::Collider> collider;  // none for net and keeper
    engine::Vector3 point, normal, relativeVelocity;
    bool thunderBonus = false, goldBonus = false;  // of the ball at that moment
    ShotData lastShotData;
};

// A ball in the net, as the net answers it.
struct NetHit {
    engine::Vector3 point;
    engine::Vector3 normal;  // towards the ball
    engine::Vector3 relativeVelocity;
    engine::Vector3 j;  // with which the net answers
};

// A ball in a target.
struct TargetHit {
    engine::Vector3 point, velocity;
    int id = -1;  // of the target in its match; -1: none was hit
    engine::Ref<TargetBase> target;
    TargetPart part = TargetPart::Inner;
    bool movingTarget = false;
};

// The axes on which a ball keeps its speed when a keeper adds some of his own.
struct UseBounceForce {
    bool x = true, y = true, z = true;
};
