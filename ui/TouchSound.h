#pragma once
// What a control says as soon as a finger is on it. What it does then has sounds of its own.
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class TouchSound : public engine::Component, public engine::PressHandler {
public:
    std::string sound = "press";

    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent&) override {}
};
