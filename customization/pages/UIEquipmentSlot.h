#pragma once
// The tab of a group of items: shirts, shoes, hair.
#include "customization/pages/UIEquipmentTab.h"
#include "customization/types.h"
#include "engine/base/Math.h"

namespace engine {
class UIImage;
}

class UIEquipmentSlot : public UIEquipmentTab {
public:
    // Set by the scene
    engine::Ref<engine::UIImage> icon, bgDown, bgUp, bgSel, bgLocked;  // backgrounds: plain, hovered, selected, locked
    engine::Color iconColor, iconLockedColor;

    EquipmentUIGroups group = EquipmentUIGroups::skins;

    void Setup(EquipmentUIGroups shown, bool isSelected, bool isLocked, int unlockedLevel);
    void SetSelected(bool value);  // not while it is locked
    void SetLocked(bool value);
    void UpdateGfx() override;
    void UpdateNewIndicator();

    void Signal_OnPressed();
};
