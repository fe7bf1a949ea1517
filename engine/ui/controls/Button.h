#pragma once
// A control that tells of a tap, and is squeezed by it.
#include "engine/scene/Event.h"
#include "engine/ui/controls/Selectable.h"

namespace engine {

class Button : public Selectable, public ClickHandler {
public:
    Event<> onClick;
    bool isSwitch = false;  // each tap undoes the one before: the second of a double tap doesn't count

    Button() { squash = 0.93f; }
    void OnPointerClick(PointerEvent& event) override;
    bool IsSwitch() const override { return isSwitch; }
};

}  // namespace engine
