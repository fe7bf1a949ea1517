#pragma once
// The tab of a category: style, outfit or add-ons. Its parts lie below its child "bt".
#include "customization/pages/UIEquipmentTab.h"
#include "customization/types.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UIEquipmentCategory : public UIEquipmentTab {
public:
    EquipmentUICategories cat = EquipmentUICategories::style;

    void Init(EquipmentUICategories shown);
    void SetName();
    void SetSelected(bool value);
    void UpdateGfx() override;
    void UpdateNewIndicator();

    void Signal_OnPressed();

private:
    engine::Ref<engine::Text> tfCategoryName_;
    engine::Ref<engine::UIImage> icon_, bgDown_, bgUp_, bgSel_;
};
