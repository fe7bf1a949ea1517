#pragma once
// A control that reports taps, and shrinks a little while pressed.
#include "engine/scene/Event.h"
#include "engine/ui/controls/Selectable.h"

namespace engine {

class Button : public Selectable, public ClickHandler {
public:
    Event<> onClick;
    bool isSwitch = false;  // each tap undoes the previous one, so the second of a double tap is ignored

    Button() { squash = 0.93f; }
    void OnPointerClick(PointerEvent& event) override;
    bool IsSwitch() const override { return isSwitch; }
};

}  // namespace engine
