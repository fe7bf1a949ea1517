#pragma once
// The wheel of prizes.
#include "engine/scene/Component.h"

class UIWheelPanel : public engine::Component {
public:
    void FreezeButtons();
    void StartWheel();
};
