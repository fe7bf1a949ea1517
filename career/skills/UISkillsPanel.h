#pragma once
// The player's skills and their upgrades.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UISkillsPanel : public engine::Component {
public:
    bool upgradingStat = false;  // an upgrade is being shown
    static inline engine::PerRun<bool> FromOpenBagPage;
};
