#pragma once
// A page object of a ViewPager. The pager has two of them, which take turns, and tells them which page to show.
#include <any>

#include "engine/ui/RectTransform.h"

class ViewPagerPage : public engine::Component {
public:
    using Component::OnCreate;
    virtual void OnCreate(const engine::Rect& containerRect) = 0;  // once
    virtual void OnShowPage(int index, const std::any& data) = 0;
    virtual void OnDestroy() {}  // called by the pager, and again when the object is destroyed
    void OnEnd() override { OnDestroy(); }

protected:
    ViewPagerPage() = default;
};
