#pragma once
// The rectangle of an object in the user interface, pinned to the rectangle of its parent. In content its fields are
// attributes of the object:
//
//     <object name="Title" anchor="top" size="400 80" at="0 -20">      in the middle, 20 below the upper edge
//     <object name="Bar" anchor="bottom stretch" height="120">         as wide as the parent
//     <object name="Panel" anchor="stretch" margins="20 100 20 40">    left, bottom, right, top
//     <object name="Icon" anchor="left" size="64 64" at="50 0" pivot="center">
//
// `anchor` names a side, a corner or the center, and takes the pivot there; "stretch" fills the direction that isn't
// named. Reading a place or size first finishes all layout that is due.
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
    // The point that is placed, and around which the object turns and grows, as shares of its own size.
    Vector2 Pivot() const { return pivot_; }
    void SetPivot(Vector2 pivot);

    // Where the pivot lies from the same point between the anchors. The object's LocalPosition counts from the pivot of
    // the parent instead; setting either moves both.
    Vector2 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 position);
    void SetAnchoredX(float x) { SetAnchoredPosition({x, AnchoredPosition().y}); }
    void SetAnchoredY(float y) { SetAnchoredPosition({AnchoredPosition().x, y}); }
    // How much larger it is than the distance between the anchors: its size where they are one point.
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
    void SetWidth(float width);  // by its size delta, whatever the anchors are
    void SetHeight(float height);
    Rect LocalRect() const;                       // around the pivot, in its own space
    std::array<Vector3, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right

    // The point of its plane that shows at this point of the screen; none when the canvas isn't seen there.
    std::optional<Vector2> FromScreen(Vector2 point) const;
    bool ContainsScreenPoint(Vector2 point) const;

    // The short forms of content. Margins are distances from the edges to which it is pinned; they set the size delta
    // and position once, and read as none.
    Span Anchors() const { return {anchorMin_, anchorMax_}; }
    void SetAnchorSpan(const Span& span);  // with the pivot at the same place, and filling where it begins to stretch
    Spot PivotSpot() const { return {pivot_}; }
    void SetPivotSpot(const Spot& spot) { SetPivot(spot.share); }
    std::optional<Insets> Margins() const { return {}; }
    void SetMargins(const std::optional<Insets>& margins);

    // For layout groups: puts it so far from the upper left corner of its parent, in one direction.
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
    void Changed();  // its size, maybe: what hangs on it must be placed anew
    void MarkStale();
    Vector2 Reference() const;  // the point from which the anchored position counts, in the parent's space
    void Place();

    Vector2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
    Vector2 anchoredPosition_, sizeDelta_{100, 100};
    Vector2 size_, toldSize_{-1, -1};
    std::unique_ptr<UIParts> parts_;
    bool stale_ = true;  // then those of all rectangles below are as well
};

}  // namespace engine
