#pragma once
// Offers to go on with a lost mini-game. Open it with UIRoot::ShowContinuePlayPanel.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UIContinuePlayPanel : public engine::Component {
public:
    enum LoseReason { TimeLimit, LifeLimit, RedBoxDown };
    static inline engine::PerRun<int> lastLoseReason;  // why it shows
};
