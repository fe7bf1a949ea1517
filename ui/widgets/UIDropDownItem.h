#pragma once
// An entry of a UIDropDown.
#include <string>

#include "engine/scene/Component.h"

class RtlTextEx;
class UIDropDown;

class UIDropDownItem : public engine::Component {
public:
    engine::Ref<UIDropDown> dropdown;
    int idx = 0;
    engine::Ref<RtlTextEx> tfLabel;
    engine::Ref<engine::SceneObject> checkGo;  // on the chosen entry; may be nullptr
    std::string valueStr;                      // what it stands for

    void Setup(const std::string& str, const std::string& value);
    void SetSelected(bool value);
    std::string GetText() const;
    const std::string& GetValueStr() const { return valueStr; }
    void Signal_OnItemClick();
};
