#pragma once
// Forwards the touches on its object to another object.
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class ClickDetection : public engine::Component, public engine::PressHandler, public engine::HoverHandler {
public:
    engine::Ref<engine::SceneObject> destGo;  // gets OnPointerDownDetection and so on; needn't have these methods

    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent& event) override;
    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;
};
