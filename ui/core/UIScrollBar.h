#pragma once
// Shows where a scroller stands, as a UINineSlice on the same object, and lets the finger drag it.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

class UINineSlice;
class UIScroller;

class UIScrollBar : public engine::Component {
public:
    engine::Ref<UIScroller> scroller;
    float minWidth = 0.1f, minHeight = 0.1f;  // smallest length of the bar, in metres
    bool draggable = false;
    engine::Ref<UINineSlice> bg;  // its background, as long as the scroller's view

    void SetBar();
    void Signal_OnScrollbarPressed();
    void Signal_OnScrollbarRelease() { isDragging_ = false; }

    void OnStart() override;
    void OnFrame() override;

private:
    void PlaceAlong(engine::Axis axis);
    engine::Vector3 PointerInWorld() const;
    void UpdateDragging();

    engine::Rect scrollArea_;  // the scroller's area and offset when the bar was last placed
    engine::Vector2 offset_;
    bool isDragging_ = false;
    engine::Vector3 lastInputPosition_, inputOffset_;
};
