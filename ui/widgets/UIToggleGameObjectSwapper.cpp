#include "ui/widgets/UIToggleGameObjectSwapper.h"

#include "engine/scene/Type.h"

DESCRIBE(UIToggleGameObjectSwapper) {
    FIELDS(onGo, offGo);
    PROPERTIES(IsOn);
    FIELDS(OnToggleSignal);
    METHODS(OnToggleClick);
}

void UIToggleGameObjectSwapper::SetIsOn(bool value) {
    isOn_ = value;
    if (onGo) onGo->SetActive(value);
    if (offGo) offGo->SetActive(!value);
}

void UIToggleGameObjectSwapper::OnToggleClick() {
    SetIsOn(!isOn_);
    OnToggleSignal.Invoke(isOn_);
}
