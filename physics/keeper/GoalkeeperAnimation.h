#pragma once
// One of the keepers' dives: which cells of the goal it covers at which of its frames, how far it may be moved and how
// fast it may be played. content/templates/match/Goalkeeper.xml lists them.
#include <optional>
#include <string>
#include <vector>

#include "physics/keeper/GoalkeeperUtils.h"
#include "physics/types.h"

namespace engine {
class Animator;
}
class AnimatorHandler;
class GoalkeeperBehaviour;

// The uncovered margins of a cell, in cells. Negative: the covered area goes beyond it. Left is towards column 0.
struct CellOffset {
    float left = 0, right = 0, top = 0, bottom = 0;

    engine::Rect Remove(const engine::Rect& rect) const;
    engine::Rect RemoveMirrored(const engine::Rect& rect) const;
};

struct HitboxCell {
    GKCellColumn x = GKCellColumn::_1;
    GKCellRow y = GKCellRow::Low;
    CellOffset offsets;
};

struct Hitbox {
    int frame = 0;  // of the clip, 60 to a second
    bool isMain = false;
    std::vector<HitboxCell> cells;
    std::vector<std::string> parts;  // of the body that may stop the ball then, see KeeperAnimCreator

    float Time() const { return static_cast<float>(frame) / 60; }
    void Cover(const engine::Rect& area);  // sets the margins; `area`: metres in the keeper's local coordinates
};

// A dive's clip and the two states that play it.
struct KeeperClip {
    std::string clipName;       // also the name of its state
    bool canBeMirrored = true;  // there is a state whose name has "_mirrored" added
    int nameHash = 0, nameHashMirrored = 0;
    float duration = -1;  // seconds, once known

    void Initialize(const engine::Animator& animator);
    int StateHash(bool mirrored) const { return mirrored && canBeMirrored ? nameHashMirrored : nameHash; }
};

class GoalkeeperAnimation : public KeeperClip {
public:
    engine::Vector2 maxMovement;  // metres that the figure may be moved to either side, and up
    float minYMovment = 0;        // metres that it may be moved down; 0 or less
    float minSpeed = 0.6f, maxSpeed = 2.5f;
    std::vector<Hitbox> hitboxes;
    engine::Vector3 extraForce;  // added to a saved ball's speed; zero: a random one
    UseBounceForce useBounceForce;
    int minAppVer = 0;  // lowest app version of an opponent who knows it
    float widest = 0;   // metres that his body gets to his right; set by KeeperAnimCreator

    // How the dive's best hit box gets to a point.
    struct Reach {
        engine::Vector2 deltaMovement, deltaMovementFull;  // with its height limits applied; without them
        float speed = 1;
        bool mirrored = false;
        bool willBlock = false;  // in time and within its limits
        int hitboxId = -1;
    };
    using GridPlace = GoalkeeperUtils::GridPlace;
    // Nothing when it has no cell near the target, or the opponent doesn't know it.
    std::optional<Reach> CheckCollision(const GridPlace& target, bool shouldClampDelta, float impactTime,
                                        bool isOpponent, int oppAppVersion) const;
    static std::vector<GridPlace> fillCells(const GridPlace& target);  // its cell and the nearer neighbours
    float GetDistanceFromMain(bool animIsMirrored, const engine::Vector3& gkPosition,
                              const engine::Quaternion& gkRotation, const engine::Vector3& worldPosition) const;

    // Plays the dive instead of the keeper's current animation, and moves him by `deltaMovement` until the impact.
    void Play(GoalkeeperBehaviour& behaviour, bool willBlock, AnimatorHandler& animatorHandler, float impactTime,
              engine::Vector2 deltaMovement, float speed, bool mirrored, const engine::Vector3& extraMovement,
              bool canChangeSpeed) const;
    // For a dive that misses: which shares of that movement, sideways and up, are done after `time` seconds.
    static engine::Vector2 MovedInMiss(float impactTime, float time);
};
