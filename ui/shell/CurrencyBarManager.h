#pragma once
// Moves the one currency bar to the page or panel that wants it, and back. The calls can be chained:
//     CurrencyBarManager::Get()->ShowCurrencyBar(placeholder, true).SetButtonActiveForBoth(true);
#include "core/Manager.h"

class UICurrencyBar;

class CurrencyBarManager : public Manager<CurrencyBarManager> {
public:
    std::string currencyBarPrefab = "ui/shell/CurrencyBar";  // the template

    UICurrencyBar* CurrencyBar() const { return currencyBar_; }
    bool HasCurrencyBar() const { return currencyBar_; }

    CurrencyBarManager& ShowCurrencyBar(engine::SceneObject* parent, bool callUpdate);
    CurrencyBarManager& InstantiateCurrencyBar(engine::SceneObject* parent);  // called by the first ShowCurrencyBar()
    CurrencyBarManager& BackToPrevious();  // to where it was before; only one step is remembered
    CurrencyBarManager& HideCurrencyBar();
    void DestroyCurrencyBar();

    CurrencyBarManager& SetButtonActiveForBoth(bool val);   // the plus buttons, which lead to the shop
    CurrencyBarManager& SetLerpingActiveForBoth(bool val);  // true: amounts count to their new value; false: they jump
    CurrencyBarManager& EnableLerpingForType(bool forHardCurrency);  // true: coins count; false: cash counts
    CurrencyBarManager& SetUpdateInterfaceEnabled(bool val);

private:
    void Place();

    engine::Ref<UICurrencyBar> currencyBar_;
    engine::Ref<engine::SceneObject> previousParent_;
};
