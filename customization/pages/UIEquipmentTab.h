#pragma once
// What the customize page's tabs have in common: one is selected, and the others react to the pointer.
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class UIEquipmentTab : public engine::Component, public engine::HoverHandler {
public:
    engine::Ref<engine::SceneObject> newIndicator;  // set by the scene
    bool selected = false, locked = false, isOver = false;

    virtual void UpdateGfx() = 0;
    void Signal_OnOver() { SetOver(true); }
    void Signal_OnOut() { SetOver(false); }
    void OnPointerEnter(engine::PointerEvent&) override { Signal_OnOver(); }
    void OnPointerExit(engine::PointerEvent&) override { Signal_OnOut(); }

private:
    void SetOver(bool over);
};
