#pragma once
// Passes what fingers do on a part of the interface on to another object.
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class ClickDetection : public engine::Component, public engine::PressHandler, public engine::HoverHandler {
public:
    engine::Ref<engine::SceneObject> destGo;  // OnPointerDownDetection and so on; it needn't have them

    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;
};
