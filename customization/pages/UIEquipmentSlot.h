#pragma once
// The tab of a group of items: shirts, shoes, hair.
#include "customization/types.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

namespace engine {
class UIImage;
}

class UIEquipmentSlot : public engine::Component, public engine::HoverHandler {
public:
    // Set by the scene
    engine::Ref<engine::UIImage> icon, bgDown, bgUp, bgSel, bgLocked;  // plain, under the pointer, selected, locked
    engine::Color iconColor, iconLockedColor;
    engine::Ref<engine::SceneObject> newIndicator;

    EquipmentUIGroups group = EquipmentUIGroups::skins;
    bool selected = false, locked = false, isOver = false;

    void Setup(EquipmentUIGroups shown, bool isSelected, bool isLocked, int unlockedLevel);
    void SetSelected(bool value);  // not while it is locked
    void SetLocked(bool value);
    void UpdateGfx();
    void UpdateNewIndicator();

    void Signal_OnPressed();
    void Signal_OnOver() { SetOver(true); }
    void Signal_OnOut() { SetOver(false); }
    void OnPointerEnter(engine::PointerEvent&) override { Signal_OnOver(); }
    void OnPointerExit(engine::PointerEvent&) override { Signal_OnOut(); }

private:
    void SetOver(bool over);
};
