#include "customization/pages/UIEquipmentSlot.h"

#include <algorithm>

#include "app/GameUtils.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/pages/UICustomizePage.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE(UIEquipmentSlot, UIEquipmentTab) {
    FIELDS(icon, bgDown, bgUp, bgSel, bgLocked, iconColor, iconLockedColor, group);
    METHODS(Signal_OnPressed);
}

void UIEquipmentSlot::Setup(EquipmentUIGroups shown, bool isSelected, bool isLocked, int /*unlockedLevel*/) {
    group = shown;
    selected = isSelected;
    locked = isLocked;
    isOver = false;
    icon->SetSprite(UIData::Get()->GetCustomizeIcons(group));
    icon->SetNativeSize();
    Show(icon, true);
    UpdateGfx();
}

void UIEquipmentSlot::SetSelected(bool value) {
    if (locked) return;
    selected = value;
    isOver = false;
    if (auto* hop = icon->Get<engine::ClipPlayer>()) {
        GameUtils::Reset(*hop);
        if (selected) hop->Play();
    }
    UpdateGfx();
}

void UIEquipmentSlot::SetLocked(bool value) {
    locked = value;
    UpdateGfx();
}

void UIEquipmentSlot::UpdateGfx() {
    Show(bgUp, !locked && !selected && isOver);
    Show(bgDown, !locked && !selected && !isOver);
    Show(bgSel, !locked && selected);
    Show(bgLocked, locked);
    icon->SetColor(locked ? iconLockedColor : iconColor);
    UpdateNewIndicator();
}

void UIEquipmentSlot::UpdateNewIndicator() {
    UICustomizePage* page = UICustomizePage::Find();
    if (!page) return;
    const CustomizationItems fresh = page->NewItems();
    Show(newIndicator, std::ranges::any_of(fresh, [&](auto* item) { return item->group->group == group; }));
    ShowText(newIndicator->GetBelow<engine::Text>(true), "!");
    page->alreadySeenNewItemsGroups.insert(group);
}

void UIEquipmentSlot::Signal_OnPressed() {
    if (locked || selected || !Press()) return;
    PlayerCustomizationDataManager::Get()->UnloadNonEquippedItemsAssetBundles(true);
    if (UICustomizePage* page = UICustomizePage::Active()) page->OnChangeSlot(*this);
}
