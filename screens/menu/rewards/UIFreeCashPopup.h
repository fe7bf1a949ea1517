#pragma once
// Ways to free coins.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UIFreeCashPopup : public engine::Component {
public:
    static inline engine::PerRun<bool> FromShop;  // opened there
};
