#pragma once
// A switch that is on or off. Below an object with a ToggleGroup, only one of them is on.
#include "engine/scene/Event.h"
#include "engine/ui/controls/Selectable.h"

namespace engine {

class Toggle : public Selectable, public ClickHandler {
public:
    Event<bool> onValueChanged;  // by the player or by code
    Ref<SceneObject> mark;       // shown while it is on

    Toggle() { squash = 0.93f; }
    bool IsOn() const { return on_; }
    void SetIsOn(bool on);

    void OnPointerClick(PointerEvent& event) override;
    bool IsSwitch() const override { return true; }
    void OnFieldsChanged() override { Show(); }

private:
    void Show();
    bool on_ = false;
};

}  // namespace engine
