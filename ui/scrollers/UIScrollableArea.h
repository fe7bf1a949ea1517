#pragma once
// A section of a UIRoyaleScroller, such as the coins in the shop. The scroller builds and shows it in small steps, so
// that no frame takes long. Each step returns whether it was the last.
#include <any>

#include "engine/scene/Component.h"

class UIRoyaleScroller;

class UIScrollableArea : public engine::Component {
public:
    float scrollAnchor = 0.58f;  // scrolling to it puts this point of it (0: top, 1: bottom) in the view's middle

    virtual bool ShouldExist() { return true; }
    using Component::OnCreate;
    virtual void OnCreate(const std::any& data, UIRoyaleScroller& scroller) = 0;  // once, before the first step
    virtual void OnRefreshData(const std::any& data) = 0;
    virtual bool OnInstantiate(int step) = 0;
    virtual bool OnShow(int step) = 0;
    virtual void OnHide() = 0;  // it has left the view
    virtual void OnDestroy() = 0;
    virtual void OnScroll(float from, float to) = 0;  // the part of it in view, counted down from its upper edge

    void OnEnd() final { OnDestroy(); }
};

// A section that can be told to show changed data.
class UIScrollableUpdateableArea : public UIScrollableArea {
public:
    virtual void OnUpdateData(const std::any& /*data*/) {}
    virtual void OnUpdateData() {}
};
