#pragma once
// A button or bubble that the player can drag within its parent. When it is let go, it stays, glides back to its place,
// sticks to the nearest edge, or flies away if it was thrown. A tap doesn't move it. Positions are from the parent's
// lower left corner to its own.
#include <array>

#include "engine/base/EnumNames.h"
#include "engine/ui/RectTransform.h"

class FloatingArea : public engine::Component {
public:
    enum class StartAnchor {
        TopLeft,
        TopCenter,
        TopRight,
        MiddleLeft,
        MiddleCenter,
        MiddleRight,
        BottomLeft,
        BottomCenter,
        BottomRight,
        Custom
    };

    // Set by the scene. With its "percentage" flag, a value is a share of the parent's free room, unless noted.
    bool squareSize = true;
    engine::Vector2 desiredSize;
    float desiredSquareSize = 0;
    StartAnchor startPositionAnchor = StartAnchor::TopLeft;
    engine::Vector2 customStartPosition;
    bool percentageCustomStartPosition = false;
    bool stickToSide = false, stickToPosition = false;  // one of them, or neither: it stays where it is let go
    float stickAnimationDuration = 0.3f;                // seconds of game time
    bool stickEasing = true;                            // goes a little too far and comes back
    engine::Vector2 stickToPositionDestination;
    bool percentageStickToPositionDestination = false;
    bool changeToStickToSideWhenMovedOverThreshold = false;  // permanently, after a drag farther than:
    float moveThreshold = 0.15f;
    bool percentageThreshold = true;    // of the parent's smaller side
    bool percentageSideOffset = false;  // of its own smaller side
    float sideOffset = 0;               // how far beyond the parent's edges it can be dragged, and where it sticks
    bool enableThrowAway = false;
    float throwAwaySpeed = 5;  // in lengths of the parent's larger side per second
    bool disableGameObjectAfterThrowAway = false;

    void Initialize();
    void ConfigureSize(bool setPosition);
    void ResetArea(bool resetPosition);
    engine::Vector2 GetCurrentPosition();
    void SetPositon(engine::Vector2 position);
    // For code that handles a touch itself: prevents a drag in this frame, and cancels one that has just begun.
    void IgnoreTouch();
    void SetStickToSide();
    void SetStickToSide(float duration, bool easing);
    void SetStickToPosition();
    void SetStickToPosition(engine::Vector2 destination, float duration, bool easing);
    void SetStickToCurrentPosition();
    void SetStickToCurrentPosition(float duration, bool easing);
    void SetNoStick();
    void Stick();  // glides to where it belongs

    engine::Vector2 GetValidPosition(engine::Vector2 desired) const;
    engine::Vector2 GetStickPosition() const;
    bool IsAtRest() const { return isAtRest_; }

    void OnStart() override { Initialize(); }
    void OnFrame() override;

private:
    struct Movement {
        engine::Vector2 way;  // in lengths of the parent's larger side
        float seconds = 0;
    };

    engine::RectTransform& Own() const { return *engine::RectTransform::Of(Owner()); }
    engine::Vector2 Room() const;  // the parent's size less its own
    engine::Vector2 ParentSize() const;
    float LargerSide() const;
    float SideOffset() const;
    engine::Vector2 StartPosition(engine::Vector2 size) const;
    void SetStickTiming(float duration, bool easing);

    void TakeTouch();
    void Drag();
    void EndDrag();
    void Rest();
    void ComputeStick();
    void Glide();
    void FlyAway();

    bool initialized_ = false, ignoreTouch_ = false, isAtRest_ = true;
    int pointerDownFrames_ = -1;  // since the press; -1: it isn't dragged
    engine::Vector2 dragStartPointer_, dragStartPosition_;
    double lastDragEndedAt_ = 0;  // game time
    engine::Vector2 stickOrigin_, stickDestination_;
    std::optional<engine::Vector2> throwAway_;  // units per second
    std::array<Movement, 4> movements_;         // of the last frames of a drag
    size_t nextMovement_ = 0;
};

template <>
struct engine::EnumNames<FloatingArea::StartAnchor> {
    using A = FloatingArea::StartAnchor;
    static constexpr EnumName<A> names[] = {{"TopLeft", A::TopLeft},           {"TopCenter", A::TopCenter},
                                            {"TopRight", A::TopRight},         {"MiddleLeft", A::MiddleLeft},
                                            {"MiddleCenter", A::MiddleCenter}, {"MiddleRight", A::MiddleRight},
                                            {"BottomLeft", A::BottomLeft},     {"BottomCenter", A::BottomCenter},
                                            {"BottomRight", A::BottomRight},   {"Custom", A::Custom}};
};
