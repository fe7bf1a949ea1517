#pragma once
// The rectangle of an object in the user interface, pinned to the rectangle of its parent. In content its fields are
// attributes of the object:
//
//     <object name="Title" anchor="top" size="400 80" at="0 -20">      in the middle, 20 below the upper edge
//     <object name="Bar" anchor="bottom stretch" height="120">         as wide as the parent
//     <object name="Panel" anchor="stretch" margins="20 100 20 40">    left, bottom, right, top
//     <object name="Icon" anchor="left" size="64 64" at="50 0" pivot="center">
//
// `anchor` names a side, a corner or the center of the parent, and moves the pivot to the same place; "stretch" fills
// the direction that isn't named. Reading a place or size first finishes all pending layout.
#include <array>
#include <memory>
#include <optional>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Placing.h"

namespace engine {

struct UIParts;

enum class Axis { Horizontal, Vertical };
inline constexpr Axis kAxes[] = {Axis::Horizontal, Axis::Vertical};
constexpr float& Along(Vector2& v, Axis axis) {
    return axis == Axis::Horizontal ? v.x : v.y;
}
constexpr float Along(const Vector2& v, Axis axis) {
    return axis == Axis::Horizontal ? v.x : v.y;
}

// A component that is told when its object has another size: once a frame, after layout.
class SizeListener {
public:
    virtual void OnSizeChanged() = 0;

protected:
    ~SizeListener() = default;
};

class RectTransform final : public Component, public Placement {
public:
    RectTransform();
    ~RectTransform() override;
    // nullptr for objects outside of the user interface.
    static RectTransform* Of(const SceneObject& object) { return static_cast<RectTransform*>(object.GetPlacement()); }
    RectTransform* ParentRect() const { return Owner().Parent() ? Of(*Owner().Parent()) : nullptr; }

    // Points of the parent to which the lower left and the upper right corner are pinned, as shares of its size.
    Vector2 AnchorMin() const { return anchorMin_; }
    Vector2 AnchorMax() const { return anchorMax_; }
    void SetAnchorMin(Vector2 min) { SetAnchors(min, anchorMax_); }
    void SetAnchorMax(Vector2 max) { SetAnchors(anchorMin_, max); }
    void SetAnchors(Vector2 min, Vector2 max);
    // The point to which the position refers, and around which the object turns and scales, as shares of its own size.
    Vector2 Pivot() const { return pivot_; }
    void SetPivot(Vector2 pivot);

    // The pivot's position, measured from the point at the same share between the anchors. LocalPosition is measured
    // from the parent's pivot instead; setting either changes both.
    Vector2 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 position);
    void SetAnchoredX(float x) { SetAnchoredPosition({x, AnchoredPosition().y}); }
    void SetAnchoredY(float y) { SetAnchoredPosition({AnchoredPosition().x, y}); }
    // Its size minus the distance between the anchors: just its size if both anchors are one point.
    Vector2 SizeDelta() const;
    void SetSizeDelta(Vector2 delta);
    float SizeDeltaX() const { return SizeDelta().x; }
    float SizeDeltaY() const { return SizeDelta().y; }
    void SetSizeDeltaX(float x) { SetSizeDelta({x, SizeDelta().y}); }
    void SetSizeDeltaY(float y) { SetSizeDelta({SizeDelta().x, y}); }
    // Distances of its corners from their anchors.
    Vector2 OffsetMin() const { return AnchoredPosition() - sizeDelta_ * pivot_; }
    Vector2 OffsetMax() const { return AnchoredPosition() + sizeDelta_ * (Vector2{1, 1} - pivot_); }
    void SetOffsetMin(Vector2 offset);
    void SetOffsetMax(Vector2 offset);

    Vector2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    void SetWidth(float width);  // changes the size delta; works with any anchors
    void SetHeight(float height);
    Rect LocalRect() const;                       // in its own space, where the pivot is at 0, 0
    std::array<Vector3, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right

    // Converts a point of the screen to the object's own space; nullopt if the object's plane isn't seen there.
    std::optional<Vector2> FromScreen(Vector2 point) const;
    bool ContainsScreenPoint(Vector2 point) const;

    // Short forms for content. Margins are distances from the edges to which it is anchored. Setting them changes the
    // size delta and position once; they aren't stored, and read as none.
    Span Anchors() const { return {anchorMin_, anchorMax_}; }
    void SetAnchorSpan(const Span& span);  // moves the pivot there, too; fills a direction that begins to stretch
    Spot PivotSpot() const { return {pivot_}; }
    void SetPivotSpot(const Spot& spot) { SetPivot(spot.share); }
    std::optional<Insets> Margins() const { return {}; }
    void SetMargins(const std::optional<Insets>& margins);

    // For layout groups: sets its size, and its distance from the parent's left or upper edge, in one direction.
    void PlaceAlong(Axis axis, float distance, float size);

    void OnAttach() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnEnd() override { Owner().SetPlacement(nullptr); }

    void Resolve() override;
    void Moved() override;
    void ParentChanged() override;
    void ChildrenChanged() override;
    void ComponentAdded(Component& component) override;

    const UIParts& Parts() const { return *parts_; }  // for the sources of this folder

private:
    friend class Layout;
    void Changed();  // call it when the size may have changed
    void MarkStale();
    Vector2 Reference() const;  // the point from which the anchored position counts, in the parent's space
    void Place();

    Vector2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
    Vector2 anchoredPosition_, sizeDelta_{100, 100};
    Vector2 size_, toldSize_{-1, -1};
    std::unique_ptr<UIParts> parts_;
    bool stale_ = true;  // must be placed again, and so must all rectangles below
};

}  // namespace engine
