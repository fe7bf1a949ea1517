#include "events/entry/UIBecomeVipPanel.h"

#include "app/state/AppStateManager.h"
#include "economy/currency/UICurrencyBar.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/UISound.h"

DESCRIBE(UIBecomeVipPanel, VipPassPrizesGenerator) {
    FIELDS(currencyBarPlaceholder);
    METHODS(Signal_OnBackRelease);
}

void UIBecomeVipPanel::OnShow() {
    SetupPrizes(false);
    UISound::Play("free_golden_switch");
    Enter();
    CurrencyBarManager::Get()->ShowCurrencyBar(currencyBarPlaceholder, true).SetButtonActiveForBoth(false);
    AppStateManager::Report(StateManagement::State::SpecialEventVipPassPanel, "PopupDisabled");
}

void UIBecomeVipPanel::OnHide() {
    if (Close()) UISound::Panel();
}

void UIBecomeVipPanel::Signal_OnBackRelease() {
    OnHide();
    UISound::Click();
}

void UIBecomeVipPanel::OnLeft() {
    Remove();
    CurrencyBarManager* bar = CurrencyBarManager::Get();
    const bool isHere = bar->HasCurrencyBar() && bar->CurrencyBar()->Owner().Parent() == currencyBarPlaceholder;
    if (isHere) bar->BackToPrevious();  // else a page has taken it meanwhile
}
