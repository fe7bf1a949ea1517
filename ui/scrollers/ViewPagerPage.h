#pragma once
// What a ViewPager shows. Two of them take turns, and are told which page they are.
#include <any>

#include "engine/ui/RectTransform.h"

class ViewPagerPage : public engine::Component {
public:
    using Component::OnCreate;
    virtual void OnCreate(const engine::Rect& containerRect) = 0;  // once
    virtual void OnShowPage(int index, const std::any& data) = 0;
    virtual void OnDestroy() {}  // by the pager, and again when the view ends
    void OnEnd() override { OnDestroy(); }

protected:
    ViewPagerPage() = default;
};
