#pragma once
// Plays a sound as soon as a finger touches the control on its object. What the control then does has its own sounds.
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class TouchSound : public engine::Component, public engine::PressHandler {
public:
    std::string sound = "press";

    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent&) override {}
};
