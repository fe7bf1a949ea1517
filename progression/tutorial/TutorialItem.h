#pragma once
// A button or widget of the menus that the tutorial can lock.
#include "engine/scene/Component.h"

class TutorialItem : public engine::Component {
public:
    bool usable = true, isUnlocking = false;
    void CheckUnlockState();
};
