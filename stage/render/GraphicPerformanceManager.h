#pragma once
// Fits the detail of what is drawn to the device.
#include "engine/scene/Component.h"

class GraphicPerformanceManager : public engine::Component {
public:
    static GraphicPerformanceManager* Instance();  // or none

    void OnStartGame();
    void OnSetupForOffGame(bool menus);
};
