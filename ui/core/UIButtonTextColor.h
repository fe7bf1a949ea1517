#pragma once
// Colours the texts of the button on the same object by its state.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class UITextField;

class UIButtonTextColor : public engine::Component {
public:
    engine::Color normal, onHover, onPressed, disabled;

    void RefreshTextFields();  // after texts came or went

    // Called by the button's signals
    void UIButtonTextColor_OnEnable() { Paint(normal); }
    void UIButtonTextColor_OnPressed() { Paint(onPressed); }
    void UIButtonTextColor_OnRelease() { Paint(onHover); }
    void UIButtonTextColor_OnReleaseOutside() { Paint(normal); }
    void UIButtonTextColor_OnOver() { Paint(onHover); }
    void UIButtonTextColor_OnOut() { Paint(normal); }
    void UIButtonTextColor_OnDisable() { Paint(disabled); }

    void OnCreate() override;

private:
    void Paint(const engine::Color& color);
    std::vector<engine::Ref<UITextField>> textFields_;
};
