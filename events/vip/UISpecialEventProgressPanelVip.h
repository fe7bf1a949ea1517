#pragma once
// The progress of an event that has a VIP pass.
#include "events/progress/UISpecialEventProgressPanel.h"

class UISpecialEventProgressPanelVip : public UISpecialEventProgressPanel {
public:
    void SetForMatchmaking();
    void TriggerVipAnimation();
    void AnimateVipBt();
};
