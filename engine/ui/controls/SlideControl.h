#pragma once
// Base of the controls whose handle is moved along a track.
#include "engine/base/EnumNames.h"
#include "engine/scene/Event.h"
#include "engine/ui/controls/Selectable.h"

namespace engine {

enum class SlideDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
template <>
struct EnumNames<SlideDirection> {
    static constexpr EnumName<SlideDirection> names[] = {{"LeftToRight", SlideDirection::LeftToRight},
                                                         {"RightToLeft", SlideDirection::RightToLeft},
                                                         {"BottomToTop", SlideDirection::BottomToTop},
                                                         {"TopToBottom", SlideDirection::TopToBottom}};
};

class SlideControl : public Selectable, public DragHandler {
public:
    Event<float> onValueChanged;  // by the player or by code
    SlideDirection direction = SlideDirection::LeftToRight;
    Ref<RectTransform> handle;  // its parent is the track

    void OnPointerDown(PointerEvent& event) override;
    void OnDragPrepared(PointerEvent& event) override { event.waitsForDistance = false; }
    void OnDrag(PointerEvent& event) override;

protected:
    // Called with the place on the track to which the finger moves the handle's middle: 0 is the beginning, 1 the end.
    virtual void MoveTo(float share) = 0;
    void Span(RectTransform& rect, float from, float to) const;  // stretches it over that part of its parent

private:
    std::optional<float> ShareAt(Vector2 screenPoint) const;
    float grip_ = 0;  // from the handle's middle to the finger
};

}  // namespace engine
