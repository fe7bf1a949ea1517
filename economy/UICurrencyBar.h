#pragma once
// The player's coins and cash, counting up and down. CurrencyBarManager lends it to the pages.
#include "engine/scene/Component.h"

class UICurrencyBar : public engine::Component {
public:
    bool updateInterfaceEnabled = true;  // off: what it shows stands still

    void UpdateCurrencyBar(bool userPrevValue);  // at once, without counting
    void SetLerpingSoftCurrencyEnabled(bool enabled);
    void SetLerpingHardCurrencyEnabled(bool enabled);
    void EnableSoftCurrencyPlusButton();
    void DisableSoftCurrencyPlusButton();
    void EnableHardCurrencyPlusButton();
    void DisableHardCurrencyPlusButton();
};
