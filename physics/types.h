#pragma once
// Records of what a ball touches. BallPhysics::Hit is a BallHit, and GoalNetPhysics::Hit extends NetHit.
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

// A ball's last contact. The ball's object gets it as the message "OnHit".
struct BallHit {
    ColliderType colliderType = ColliderType::Other;
    TargetPart targetPart = TargetPart::Inner;
    TargetType targetType = TargetType::Bullseye;
    engine::Ref<engine::Collider> collider;  // nullptr for net and keeper
    engine::Vector3 point, normal, relativeVelocity;
    bool thunderBonus = false, goldBonus = false;  // of the ball at that moment
    ShotData lastShotData;
};

// A ball's contact with the net.
struct NetHit {
    engine::Vector3 point;
    engine::Vector3 normal;  // towards the ball
    engine::Vector3 relativeVelocity;
    engine::Vector3 j;  // impulse from the ball to the net; the ball gets its opposite
};

// A ball's contact with a target.
struct TargetHit {
    engine::Vector3 point, velocity;
    int id = -1;  // of the target in its match; -1: none was hit
    engine::Ref<TargetBase> target;
    TargetPart part = TargetPart::Inner;
    bool movingTarget = false;
};

// The axes on which a saved ball keeps its speed, when the keeper's dive adds a force to it.
struct UseBounceForce {
    bool x = true, y = true, z = true;
};
