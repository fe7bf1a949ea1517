#pragma once
// A popup behind the news board. A press on it closes both.
#include "engine/scene/Component.h"

class UIInputBlockingPopup : public engine::Component {
public:
    void Signal_OnClosePopup();
};
