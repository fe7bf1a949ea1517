#pragma once
// The part of a page on which a drag turns the presented figure.
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class ObjPresenterTouch : public engine::Component, public engine::PressHandler {
public:
    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;
};
