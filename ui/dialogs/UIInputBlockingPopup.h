#pragma once
// Lies behind the board of news, and closes it.
#include "engine/scene/Component.h"

class UIInputBlockingPopup : public engine::Component {
public:
    void Signal_OnClosePopup();
};
