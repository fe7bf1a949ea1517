#pragma once
// The player's skills and their upgrades.
#include "engine/scene/PerRun.h"
#include "engine/scene/Component.h"

class UISkillsPanel : public engine::Component {
public:
    bool upgradingStat = false;  // an upgrade is being shown
    static inline engine::PerRun<bool> FromOpenBagPage;
};
