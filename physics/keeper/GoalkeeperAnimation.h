#pragma once
// One dive that keepers know: which cells of the goal it covers at which of its frames, how far it may be moved and how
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

// The margins of a cell that are not covered, in cells; below 0, what covers it stands out. Left is towards column 0.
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
    void Cover(const engine::Rect& area);  // sets the margins; in metres, as the keeper sees it
};

// A dive's clip and the two states that play it.
struct KeeperClip {
    std::string clipName;       // also the name of its state
    bool canBeMirrored = true;  // there is a state with "_mirrored" behind the name
    int nameHash = 0, nameHashMirrored = 0;
    float duration = -1;  // seconds, once known

    void Initialize(const engine::Animator& animator);
    int StateHash(bool mirrored) const { return mirrored && canBeMirrored ? nameHashMirrored : nameHash; }
};

class GoalkeeperAnimation : public KeeperClip {
public:
    engine::Vector2 maxMovement;  // metres that the figure may be moved: to either side, and up
    float minYMovment = 0;        // and down
    float minSpeed = 0.6f, maxSpeed = 2.5f;
    std::vector<Hitbox> hitboxes;
    engine::Vector3 extraForce;  // that a saved ball gets; zero: at random
    UseBounceForce useBounceForce;
    int minAppVer = 0;  // of opponents who know it
    float widest = 0;   // metres to his right that it takes him, as KeeperAnimCreator finds

    // How its best hit box gets to a point.
    struct Reach {
        engine::Vector2 deltaMovement, deltaMovementFull;  // within its limits of height, and as needed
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

    // Plays it in place of whatever the keeper does, and moves him by so much until the impact.
    void Play(GoalkeeperBehaviour& behaviour, bool willBlock, AnimatorHandler& animatorHandler, float impactTime,
              engine::Vector2 deltaMovement, float speed, bool mirrored, const engine::Vector3& extraMovement,
              bool canChangeSpeed) const;
    // The shares of that movement, aside and up, which a dive that misses has made after so many seconds.
    static engine::Vector2 MovedInMiss(float impactTime, float time);
};
