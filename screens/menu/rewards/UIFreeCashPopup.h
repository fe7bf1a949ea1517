#pragma once
// Ways to free coins.
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class UIFreeCashPopup : public engine::Component {
public:
    static inline engine::PerRun<bool> FromShop;  // opened there

    // The server's answers about the ladder of video prizes.
    void ProgressiveRewardSuccess();
    void ProgressiveRewardFail();
    void RefreshProgressiveRewards();
};
