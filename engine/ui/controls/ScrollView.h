#pragma once
// Scrolls content that is larger than the view: the content follows the finger, runs on when released, and springs back
// from its ends. Put a Mask on the same object, or on its viewport. It also moves while the game is paused.
#include "engine/base/EnumNames.h"
#include "engine/scene/Event.h"
#include "engine/ui/controls/Scrollbar.h"
#include "engine/ui/PointerHandlers.h"

namespace engine {

enum class MovementType { Unrestricted, Elastic, Clamped };
template <>
struct EnumNames<MovementType> {
    static constexpr EnumName<MovementType> names[] = {{"Unrestricted", MovementType::Unrestricted},
                                                       {"Elastic", MovementType::Elastic},
                                                       {"Clamped", MovementType::Clamped}};
};

class ScrollView : public Component, public DragHandler, public WheelHandler {
public:
    Event<Vector2> onValueChanged;  // the normalised position, in each frame in which the content has moved

    Ref<RectTransform> content;
    Ref<RectTransform> viewport;  // none: its own rectangle
    Ref<Scrollbar> horizontalBar, verticalBar;
    bool horizontal = true, vertical = true;
    MovementType movement = MovementType::Elastic;
    float elasticity = 0.1f;  // about how many seconds it takes to spring back
    bool inertia = true;
    float slowing = 0.135f;  // the share of its speed that it keeps in a second
    float wheelStep = 90;    // units for each notch

    // Units per second. A press on content that runs faster is only meant to stop it, and clicks nothing there.
    static constexpr float kAimable = 120;

    Vector2 Velocity() const { return velocity_; }  // of the content, in units of the canvas per second
    void SetVelocity(Vector2 velocity) { velocity_ = velocity; }
    void StopMovement() { velocity_ = {}; }
    // While other code moves the content, it neither runs on nor springs back.
    void Steer(bool byOthers) {
        steered_ = byOthers;
        velocity_ = {};
    }
    void LetGo();  // stops the movement, and ends the drag until the next press
    bool IsDragging() const { return finger_.has_value(); }

    // 0 shows the left and lower end of the content, 1 the right and upper one.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 position);
    void SetVerticalPosition(float position) { SetNormalizedPosition({NormalizedPosition().x, position}); }

    void OnDragPrepared(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnWheel(PointerEvent& event) override;
    void OnLateFrame() override;
    void OnDisable() override { LetGo(); }

private:
    RectTransform& View() const { return viewport ? *viewport : *RectTransform::Of(Owner()); }
    struct Extent {  // along one axis, in the view's space
        float from, to, viewFrom, viewTo;
    };
    Extent ExtentAlong(Axis axis) const;
    float Excess(Axis axis, float step) const;  // how far it would be beyond an end if it moved on by `step`
    void MoveContent(Vector2 position);
    float Glide(Axis axis, float seconds);
    void MeasureSpeed(float seconds);
    void FollowBar(const Scrollbar* bar, Axis axis);
    void ShowOnBar(Scrollbar* bar, Axis axis);

    Vector2 velocity_, lastPosition_, dragStart_;
    std::optional<Vector2> dragPoint_;  // where the drag began, in the view's space
    Vector2 shown_{-1, -1};
    Vector2 onBars_{-1, -1};  // values that it gave to the bars; a bar that differs was moved by the player or by code
    std::optional<int> finger_;  // the finger that drags it; others are ignored
    bool steered_ = false;
    bool runs_ = false;        // the content runs by itself, faster than kAimable
    bool isMeasured_ = false;  // OnDrag has measured the speed in this frame
};

}  // namespace engine
