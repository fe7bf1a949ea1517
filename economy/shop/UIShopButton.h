#pragma once
// The way to the shop, with the number of bags that wait there.
#include "engine/scene/Component.h"

class UIShopButton : public engine::Component {
public:
    void Setup();
};
