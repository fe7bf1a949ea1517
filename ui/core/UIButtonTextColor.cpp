#include "ui/core/UIButtonTextColor.h"

#include "engine/scene/Type.h"
#include "ui/core/UIButton.h"
#include "ui/core/UITextField.h"

using Colors = UIButtonTextColor;

DESCRIBE_AS("UIButtonTextColor", Colors) {
    FIELDS(normal, onHover, onPressed, disabled);
    METHODS(UIButtonTextColor_OnEnable, UIButtonTextColor_OnPressed, UIButtonTextColor_OnRelease,
            UIButtonTextColor_OnReleaseOutside, UIButtonTextColor_OnOver, UIButtonTextColor_OnOut,
            UIButtonTextColor_OnDisable);
}

void Colors::OnCreate() {
    if (auto* button = Get<UIButton>()) {
        button->onEnableEvent.AddTarget(Owner(), "UIButtonTextColor_OnEnable");
        button->onPressedEvent.AddTarget(Owner(), "UIButtonTextColor_OnPressed");
        button->onReleaseEvent.AddTarget(Owner(), "UIButtonTextColor_OnRelease");
        button->onReleaseOutsideEvent.AddTarget(Owner(), "UIButtonTextColor_OnReleaseOutside");
        button->onMouseOverEvent.AddTarget(Owner(), "UIButtonTextColor_OnOver");
        button->onMouseOutEvent.AddTarget(Owner(), "UIButtonTextColor_OnOut");
        button->onDisableEvent.AddTarget(Owner(), "UIButtonTextColor_OnDisable");
    }
    RefreshTextFields();
    Paint(normal);
}

void Colors::RefreshTextFields() {
    textFields_.clear();
    for (UITextField* field : Owner().GetAllBelow<UITextField>(true)) textFields_.emplace_back(field);
    SetEnabled(!textFields_.empty());
}

void Colors::Paint(const engine::Color& color) {
    for (const auto& field : textFields_)
        if (field) field->SetColor(color);
}
