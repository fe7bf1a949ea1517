#include "ui/widgets/ButtonStateSwapper.h"

#include <algorithm>

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/UIImage.h"
#include "ui/text/RtlTextEx.h"

using engine::PointerEvent;
using engine::PointerEventKind;

DESCRIBE(ButtonStateSwapper) {
    type.Needs<engine::Button>();
    type.Field("selected", &Self::IsSelected, &Self::SetSelected);
    FIELDS(normalGameObject, overGameObject, disabledGameObject, selectedGameObject, tfLabel, labelNormalColor,
           labelOverColor, labelDisabledColor, labelSelectedColor, icon, iconNormalColor, iconOverColor,
           iconDisabledColor, iconSelectedColor, onNormalSignal, onOverSignal, onDisabledSignal, onSelectedSignal);
    METHODS(SetSelected, SetEnabled, SetDisabled);
}

void ButtonStateSwapper::OnCreate() {
    button_ = Get<engine::Button>();
    AddEventTrigger([this](PointerEvent& data) { OnPointerEnter(data); }, PointerEventKind::Enter);
    AddEventTrigger([this](PointerEvent& data) { OnPointerExit(data); }, PointerEventKind::Exit);
}

void ButtonStateSwapper::AddEventTrigger(std::function<void(PointerEvent&)> action, PointerEventKind triggerType) {
    auto* trigger = Get<engine::EventTrigger>();
    if (!trigger) trigger = Owner().AddComponent<engine::EventTrigger>();
    trigger->entries.push_back({triggerType, std::move(action)});
}

void ButtonStateSwapper::AddEventTrigger(std::function<void()> action, PointerEventKind triggerType) {
    AddEventTrigger([action = std::move(action)](PointerEvent&) { action(); }, triggerType);
}

void ButtonStateSwapper::SetSelected(bool value) {
    selected_ = value;
    UpdateGfx();
}

void ButtonStateSwapper::SetEnabled() {
    isButtonEnabled_ = true;
    UpdateGfx();
}

void ButtonStateSwapper::SetDisabled() {
    isButtonEnabled_ = isOver_ = false;
    UpdateGfx();
}

void ButtonStateSwapper::OnFrame() {
    if (selected_ || !button_ || button_->interactable == isButtonEnabled_) return;
    if (button_->interactable)
        SetEnabled();
    else
        SetDisabled();
}

void ButtonStateSwapper::OnPointerEnter(PointerEvent&) {
    SetOver(true);
}

void ButtonStateSwapper::OnPointerExit(PointerEvent&) {
    SetOver(false);
}

void ButtonStateSwapper::SetOver(bool over) {
    if (!isButtonEnabled_) return;
    isOver_ = over;
    if (!selected_) UpdateGfx();
}

void ButtonStateSwapper::UpdateGfx() {
    const bool disabled = !isButtonEnabled_, selected = !disabled && selected_;
    const bool over = !disabled && !selected && isOver_, normal = !disabled && !selected && !over;
    struct Look {
        bool on;  // true for exactly one of them
        engine::SceneObject* object;
        const Vosk::Core::Signal& signal;
        const engine::Color &label, &icon;
        bool comesUp = on && object && !object->IsActive();
    };
    const Look looks[] = {
        {normal, normalGameObject, onNormalSignal, labelNormalColor, iconNormalColor},
        {over, overGameObject, onOverSignal, labelOverColor, iconOverColor},
        {disabled, disabledGameObject, onDisabledSignal, labelDisabledColor, iconDisabledColor},
        {selected, selectedGameObject, onSelectedSignal, labelSelectedColor, iconSelectedColor},
    };
    for (const Look& look : looks)
        if (look.comesUp) look.signal.Invoke(this);

    const Look& current = *std::ranges::find(looks, true, &Look::on);
    const bool standsIn = !current.object && !disabled;
    if (normalGameObject) normalGameObject->SetActive(normal || standsIn);
    for (const Look& look : looks)
        if (look.object && look.object != normalGameObject.Get()) look.object->SetActive(look.on);
    if (tfLabel) tfLabel->SetColor(current.label);
    if (icon) icon->SetColor(current.icon);
}
