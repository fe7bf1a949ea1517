#pragma once
// The options.
#include "engine/scene/Component.h"

class UIOptionsPopup : public engine::Component {
public:
    void DisableElementsForFPS();
    void ReEnableElementsForFPS();
};
