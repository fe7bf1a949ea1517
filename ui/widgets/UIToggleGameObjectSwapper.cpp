#include "ui/widgets/UIToggleGameObjectSwapper.h"

#include "engine/scene/Type.h"

static const auto type = engine::Describe<UIToggleGameObjectSwapper>("UIToggleGameObjectSwapper")
                             .Field("onGo", &UIToggleGameObjectSwapper::onGo)
                             .Field("offGo", &UIToggleGameObjectSwapper::offGo)
                             .Field("isOn", &UIToggleGameObjectSwapper::IsOn, &UIToggleGameObjectSwapper::SetIsOn)
                             .Field("OnToggleSignal", &UIToggleGameObjectSwapper::OnToggleSignal)
                             .Method("OnToggleClick", &UIToggleGameObjectSwapper::OnToggleClick);

void UIToggleGameObjectSwapper::SetIsOn(bool value) {
    isOn_ = value;
    if (onGo) onGo->SetActive(value);
    if (offGo) offGo->SetActive(!value);
}

void UIToggleGameObjectSwapper::OnToggleClick() {
    SetIsOn(!isOn_);
    OnToggleSignal.Invoke(isOn_);
}
