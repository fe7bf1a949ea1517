#pragma once
// The wheel of prizes.
#include <string>

#include "engine/scene/Component.h"

struct SpinAndWinBagReward;

class UIWheelPanel : public engine::Component {
public:
    void FreezeButtons();
    void StartWheel();

    void OnSpinResult(const std::string& type, int amount, bool freeSpin, bool isBag,
                      const SpinAndWinBagReward& bagReward);
    void OnSpinResultFail();
    void UnfreezeButtons();
    void OnFreeSpinAvailable();
};
