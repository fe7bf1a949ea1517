#include "customization/pages/UIEquipmentCategory.h"

#include <algorithm>

#include "app/GameManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/pages/UICustomizePage.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE(UIEquipmentCategory, UIEquipmentTab) {
    METHODS(Signal_OnPressed);
}

void UIEquipmentCategory::Init(EquipmentUICategories shown) {
    auto image = [&](std::string_view path) { return Owner().FindChild(path)->Get<engine::UIImage>(); };
    cat = shown;
    tfCategoryName_ = Owner().FindChild("bt/tfName")->Get<engine::Text>();
    icon_ = image("bt/icon");
    bgUp_ = image("bt/bg_up");
    bgDown_ = image("bt/bg_dn");
    bgSel_ = image("bt/bg_sel");
    icon_->SetSprite(UIData::Get()->GetCustomizeCategoryIcon(cat));
    icon_->SetNativeSize();
    Show(icon_, true);
    SetName();
    UpdateGfx();
}

void UIEquipmentCategory::SetName() {
    ShowText(tfCategoryName_, GameManager::Instance()->GetCustomizeUICategoryName(cat));
}

void UIEquipmentCategory::SetSelected(bool value) {
    selected = value;
    isOver = false;
    UpdateGfx();
}

void UIEquipmentCategory::UpdateGfx() {
    Show(bgUp_, !selected && isOver);
    Show(bgDown_, !selected && !isOver);
    Show(bgSel_, selected);
    UpdateNewIndicator();
}

void UIEquipmentCategory::UpdateNewIndicator() {
    const UICustomizePage* page = UICustomizePage::Find();
    if (!page) return;
    const auto count = std::ranges::count(page->NewItems(), cat, [](auto* item) { return item->group->category; });
    Show(newIndicator, count > 0);
    ShowNumber(newIndicator->GetBelow<engine::Text>(true), count);
}

void UIEquipmentCategory::Signal_OnPressed() {
    if (selected || !Press()) return;
    if (UICustomizePage* page = UICustomizePage::Active()) page->OnChangeCategory(*this);
}
