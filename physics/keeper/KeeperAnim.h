#pragma once
// For the frames of a dive in which the keeper may meet the ball: where the parts of his body are, and how far he must
// be moved so that one of them meets it. KeeperAnimCreator finds them in the clip.
#include <vector>

#include "physics/keeper/GoalkeeperAnimation.h"

namespace engine {
class Component;
}

struct HitBox {
    float scale = 0.1f;          // its size in metres
    engine::Vector3 offset;      // its position in the keeper's local coordinates
    engine::Vector2 boneOffset;  // added to that
    int colliderHash = 0;

    engine::Vector2 Middle() const { return static_cast<engine::Vector2>(offset) + boneOffset; }
};

class KeeperAnim : public KeeperClip {
public:
    struct Frame {
        int index = 0;  // 60 to a second
        bool isMain = false;
        std::vector<HitBox> hitBoxes;

        bool HasHitBox(int hash) const { return GetHitBox(hash) != nullptr; }
        const HitBox* GetHitBox(int hash) const;
        void AddHitBox(const HitBox& hitBox) { hitBoxes.push_back(hitBox); }
        void DeleteHitBox(int hash);
    };

    engine::Vector2 maxPositiveMovement, minNegativeMovment;  // metres
    float minSpeed = 0.6f, maxSpeed = 2.5f;
    std::vector<Frame> frames;

    Frame* GetFrame(int index, bool autoCreate);  // first removes frames without hit boxes

    // Displacements are in the keeper's local coordinates. `side`: the ball is on his right; else boxes are mirrored.
    engine::Vector3 GetBestHitBoxDisplace(const Frame& frame, const engine::Animator& animator,
                                          const engine::Vector3& collisionPoint) const;
    engine::Vector3 ComputeNeededDisplace(const HitBox& box, bool side, const engine::Vector3& local) const;
    static bool isBetterForNotPenetrating(const HitBox& box, const HitBox& best, const engine::Vector3& point,
                                          const engine::Vector3& needed, const engine::Vector3& bestDisplace);
    static bool isBetterForHighJumps(const HitBox& box, const HitBox& best, const engine::Vector3& bestDisplace);

    // The best of all hit boxes for a ball that reaches a point in `collisionTime` seconds. GoalkeeperAnimation chooses
    // by cells of the goal instead.
    struct Collider {
        const HitBox* bestHit = nullptr;  // nullptr without frames
        const Frame* bestFrame = nullptr;
        engine::Vector3 bestDisplace;  // along the world's axes
        bool isReverse = false;
        int64_t score = 0;
        engine::Vector3 localPos;
    };
    Collider ComputeBestCollider(const engine::Vector3& collisionPoint, float collisionTime,
                                 const engine::Animator& animator) const;
    void Play(engine::Component& behaviour, engine::Animator& animator, const engine::Vector3& displace,
              const Frame& frame, float impactTime, bool isReverse, bool willBlock) const;
};
