#include "ui/widgets/UIDropDownItem.h"

#include "engine/scene/Type.h"
#include "ui/text/RtlTextEx.h"
#include "ui/widgets/UIDropDown.h"

DESCRIBE(UIDropDownItem) {
    FIELDS(dropdown, idx, tfLabel, checkGo, valueStr);
    METHODS(Signal_OnItemClick);
}

void UIDropDownItem::Setup(const std::string& str, const std::string& value) {
    tfLabel->SetText(str);
    valueStr = value;
}

void UIDropDownItem::SetSelected(bool value) {
    if (checkGo) checkGo->SetActive(value);
}

std::string UIDropDownItem::GetText() const {
    return tfLabel->GetText();
}

void UIDropDownItem::Signal_OnItemClick() {
    if (dropdown) dropdown->Signal_OnItemClick(idx);
}
