#pragma once
// Shows a part of the content below its offset node, and lets a finger scroll it: with inertia, springs at the edges
// and, if wanted, cells that it snaps to. Areas and offsets are in its local space. UIManager drives it, by the
// TimeSource on the manager's object.
#include <vector>

#include "core/Signal.h"
#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

class UIButton;

class UIScroller : public engine::Component {
public:
    using Axis = engine::Axis;
    enum class DragActions { Free, Locked, Snap };
    static constexpr float maxSpeed = 32;  // in each direction

    int inputLayer = 0;  // a touch goes to the highest one; its own buttons are one higher
    float mSpringK = 50;
    float mSpringBounce = 0, mSpringRebound = 15;  // damping on the way out, and back
    float mDamping = 0.6f;                         // share of the speed that is lost in a second
    DragActions xDragSets = DragActions::Snap, yDragSets = DragActions::Snap;
    engine::Vector2 mSnapSpace;  // size of a cell; 0: none in that direction
    int snapStartXInterval = 0, snapEndXInterval = 0, snapStartYInterval = 0, snapEndYInterval = 0;  // both included
    float dampTime = 0.4f;                        // seconds after a drag until the springs have their full strength
    engine::Ref<engine::SceneObject> offsetNode;  // holds the content; made when the scene has none
    Vosk::Core::Signal onSnapDataChangedEvent;    // passes the scroller
    Vosk::Core::Signal onClickEvent;              // passes the point of the screen

    engine::Vector2 Offset() const { return offset_; }
    void SetOffset(engine::Vector2 offset);
    engine::Vector2 OffsetVelocity() const { return velocity_; }
    void SetOffsetVelocity(engine::Vector2 velocity);
    bool IsDragging() const { return isDragging_; }
    void SetIsDragging(bool dragging);
    bool IsEasing() const { return snaps_[0].isEasing || snaps_[1].isEasing; }
    const engine::Rect& ScrollArea() const { return scrollArea_; }
    void SetScrollArea(const engine::Rect& area);
    const engine::Rect& TotalArea() const { return totalArea_; }  // of its content
    void SetTotalArea(const engine::Rect& area) { totalArea_ = area; }
    engine::Rect OffsetRect() const;  // in which the offset comes to rest
    float Damping() const { return damping_; }
    void SetDamping(float damping) { damping_ = engine::Clamp01(damping); }
    bool Scrolls(Axis axis) const { return DragSets(axis) != DragActions::Locked; }
    bool ScrollX() const { return Scrolls(Axis::Horizontal); }
    bool ScrollY() const { return Scrolls(Axis::Vertical); }
    int StartInputLayer() const { return startInputLayer_; }
    int NumberOfElements() const { return elementCount_; }
    bool Contains(engine::Vector2 worldPoint) const;  // whether the point lies in the area that shows

    // The current cell. SetSnapX jumps there, easeToSnapX glides, and setSnapX only sets where the springs pull.
    int snapX() const { return snaps_[0].index; }
    int snapY() const { return snaps_[1].index; }
    void SetSnapX(int index) { JumpToSnap(Axis::Horizontal, index); }
    void SetSnapY(int index) { JumpToSnap(Axis::Vertical, index); }
    void easeToSnapX(int index) { EaseToSnap(Axis::Horizontal, index); }
    void easeToSnapY(int index) { EaseToSnap(Axis::Vertical, index); }
    void setSnapX(int index) { AimAtSnap(Axis::Horizontal, index); }
    void setSnapY(int index) { AimAtSnap(Axis::Vertical, index); }
    void UpdateSnapData();

    // Adds content at run time. Objects that are made children of the scroller are also found automatically.
    void BeginAddElements();
    void AddElement(engine::SceneObject& element);
    void AddElement(engine::SceneObject& element, const engine::Vector3& localScale);
    void ExtendsAreaBounds(const engine::Bounds& worldBounds);
    void EndAddElements();
    void SetTotalArea();      // measures it anew
    void UpdateOffsetRect();  // keeps the offset within what the areas allow

    // For a scroll bar: where it starts in the world, and the offset that puts it there.
    engine::Vector3 GetScrollerX() const { return BarStart(Axis::Horizontal); }
    engine::Vector3 GetScrollerY() const { return BarStart(Axis::Vertical); }
    float GetOffsetXFromPosition(const engine::Vector3& point) const {
        return OffsetFromBarStart(Axis::Horizontal, point);
    }
    float GetOffsetYFromPosition(const engine::Vector3& point) const {
        return OffsetFromBarStart(Axis::Vertical, point);
    }
    engine::Vector3 BarStart(Axis axis) const;
    float OffsetFromBarStart(Axis axis, const engine::Vector3& worldPoint) const;

    void UpdateScroller(float deltaTime, bool held);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct SnapState {
        int index = 0;
        float target = 0;
        bool isEasing = false;
    };
    struct Spring {  // a value that approaches the authored one
        float value = 0, velocity = 0;
        void Approach(float goal, float time, float step);
    };
    struct Range {
        float from = 0, to = 0;
        float Clamped(float value) const { return engine::Clamp(value, from, to); }
    };
    DragActions DragSets(Axis axis) const { return axis == Axis::Horizontal ? xDragSets : yDragSets; }
    Range OffsetRange(Axis axis) const;  // where it rests
    Range ExtraRange(Axis axis) const;   // to where it can be pulled
    float BarWay(Axis axis) const;       // how far the bar can move
    int SnapInInterval(Axis axis, int index) const;
    SnapState& AimAtSnap(Axis axis, int index);
    void JumpToSnap(Axis axis, int index);
    void EaseToSnap(Axis axis, int index);
    void Enclose(const engine::SceneObject& element);  // extends the total area by it, and lists its buttons
    void Gather();                                     // moves the scroller's other children into the offset node
    void Collect();
    float SpringForce(Axis axis);

    std::vector<engine::Ref<UIButton>> buttons_;
    int elementCount_ = 0, startInputLayer_ = 0;
    engine::Rect scrollArea_{0, 0, 1, 1}, totalArea_{0, 0, 1, 1};
    engine::Vector2 offset_, velocity_;
    engine::Vector2 wayBack_;  // back into its range, while a spring pulls it there
    SnapState snaps_[2];
    Spring k_, bounce_, rebound_;
    float damping_ = 0.8f;
    bool isDragging_ = false;
    bool isMeasured_ = false;  // the total area encloses something
};
template <>
struct engine::EnumNames<UIScroller::DragActions> {
    using D = UIScroller::DragActions;
    static constexpr EnumName<D> names[] = {{"Free", D::Free}, {"Locked", D::Locked}, {"Snap", D::Snap}};
};
