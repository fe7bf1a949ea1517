#pragma once
// Opens popups for buttons: <ShowPopup/><Button onClick=".PushPopup(OptionsPopup)"/>
#include <string>

#include "engine/scene/Component.h"

class ShowPopup : public engine::Component {
public:
    void PushPopup(const std::string& name);
};
