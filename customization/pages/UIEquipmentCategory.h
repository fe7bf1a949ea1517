#pragma once
// The tab of a category: style, outfit or add-ons. Its parts lie below its child "bt".
#include "customization/types.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

namespace engine {
class Text;
class UIImage;
}  // namespace engine

class UIEquipmentCategory : public engine::Component, public engine::HoverHandler {
public:
    engine::Ref<engine::SceneObject> newIndicator;  // set by the scene

    EquipmentUICategories cat = EquipmentUICategories::style;
    bool selected = false, isOver = false;

    void Init(EquipmentUICategories shown);
    void SetName();
    void SetSelected(bool value);
    void UpdateGfx();
    void UpdateNewIndicator();

    void Signal_OnPressed();
    void Signal_OnOver() { SetOver(true); }
    void Signal_OnOut() { SetOver(false); }
    void OnPointerEnter(engine::PointerEvent&) override { Signal_OnOver(); }
    void OnPointerExit(engine::PointerEvent&) override { Signal_OnOut(); }

private:
    void SetOver(bool over);

    engine::Ref<engine::Text> tfCategoryName_;
    engine::Ref<engine::UIImage> icon_, bgDown_, bgUp_, bgSel_;
};
