#pragma once
// Waits for the server, over everything.
#include "engine/scene/Component.h"

class UIWaitConnectionPanel : public engine::Component {
public:
    bool comingFromLogin = false;
};
