#include "ui/shell/CurrencyBarManager.h"

#include "economy/currency/UICurrencyBar.h"
#include "engine/ui/RectTransform.h"

using engine::SceneObject;

DESCRIBE(CurrencyBarManager) {
    FIELDS(currencyBarPrefab);
}

CurrencyBarManager& CurrencyBarManager::ShowCurrencyBar(SceneObject* parent, bool callUpdate) {
    if (currencyBar_) {
        SceneObject* before = currencyBar_->Owner().Parent();
        previousParent_ = before && engine::RectTransform::Of(*before) ? before : nullptr;
        currencyBar_->Owner().SetParent(parent);
        Place();
    } else {
        InstantiateCurrencyBar(parent);
    }
    if (!currencyBar_) return *this;
    currencyBar_->Owner().SetActive(true);
    if (callUpdate) currencyBar_->UpdateCurrencyBar(false);
    return *this;
}

CurrencyBarManager& CurrencyBarManager::InstantiateCurrencyBar(SceneObject* parent) {
    if (SceneObject* bar = engine::World::Clone(currencyBarPrefab, parent)) currencyBar_ = bar->Get<UICurrencyBar>();
    previousParent_ = parent;
    if (currencyBar_) Place();
    return *this;
}

void CurrencyBarManager::Place() {
    currencyBar_->Owner().SetLocalPosition({});
    currencyBar_->Owner().SetLocalScale(engine::Vector3::One());  // its parent may be growing or shrinking just now
}

CurrencyBarManager& CurrencyBarManager::BackToPrevious() {
    return previousParent_ ? ShowCurrencyBar(previousParent_, true) : HideCurrencyBar();
}

CurrencyBarManager& CurrencyBarManager::HideCurrencyBar() {
    if (currencyBar_) currencyBar_->Owner().SetActive(false);
    return *this;
}

void CurrencyBarManager::DestroyCurrencyBar() {
    if (currencyBar_) currencyBar_->Owner().Destroy();
    currencyBar_ = nullptr;
}

CurrencyBarManager& CurrencyBarManager::SetButtonActiveForBoth(bool val) {
    if (!currencyBar_) return *this;
    val ? currencyBar_->EnableSoftCurrencyPlusButton() : currencyBar_->DisableSoftCurrencyPlusButton();
    val ? currencyBar_->EnableHardCurrencyPlusButton() : currencyBar_->DisableHardCurrencyPlusButton();
    return *this;
}

CurrencyBarManager& CurrencyBarManager::SetLerpingActiveForBoth(bool val) {
    if (!currencyBar_) return *this;
    currencyBar_->SetLerpingSoftCurrencyEnabled(val);
    currencyBar_->SetLerpingHardCurrencyEnabled(val);
    return *this;
}

CurrencyBarManager& CurrencyBarManager::EnableLerpingForType(bool forHardCurrency) {
    if (!currencyBar_) return *this;
    currencyBar_->updateInterfaceEnabled = true;
    forHardCurrency ? currencyBar_->SetLerpingSoftCurrencyEnabled(true)
                    : currencyBar_->SetLerpingHardCurrencyEnabled(true);
    return *this;
}

CurrencyBarManager& CurrencyBarManager::SetUpdateInterfaceEnabled(bool val) {
    if (currencyBar_) currencyBar_->updateInterfaceEnabled = val;
    return *this;
}
