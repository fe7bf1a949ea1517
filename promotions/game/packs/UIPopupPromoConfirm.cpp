#include "promotions/game/packs/UIPopupPromoConfirm.h"

#include <utility>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "promotions/game/panels/UIPromoGoods.h"
#include "ui/Show.h"
#include "ui/UISound.h"

DESCRIBE(UIPopupPromoConfirm, UIWindow) {
    FIELDS(tfTitle, goods, priceRow);
    using Words = const std::string&;
    using Opening = void (Self::*)(const Self::Products&, int, bool, Words, const Self::Answer&, Words);
    type.Method("OnShow", static_cast<Opening>(&Self::OnShow));
    METHODS(OnClose, Signal_OnBuyRelease);
}

void UIPopupPromoConfirm::OnShow(const Products& updates, int price, bool hardCurrency, const std::string& title,
                                 const Answer& callback, const std::string& inAppProductId) {
    GiveAnswer(false);
    callback_ = callback;
    price_ = inAppProductId.empty() ? price : 0;
    costsCash_ = hardCurrency;
    buys_ = false;

    tfTitle->SetText(title);
    goods->Fill(updates);
    if (inAppProductId.empty()) {
        ShowNumber(priceRow.tfPrice, price);
        shop::ShowCurrency(priceRow.currencyIcon, hardCurrency ? "cash" : "coins");
        Show(priceRow.currencyIcon, true);
        Show(priceRow.tfPrevPrice, false);
        Show(priceRow.discountGo, false);
    } else {
        priceRow.Fill(inAppProductId);
    }
    UISound::Panel();
    Enter();
}

void UIPopupPromoConfirm::Signal_OnBuyRelease() {
    if (!Press()) return;
    const CurrencyType currency = costsCash_ ? CurrencyType::HardCurrency : CurrencyType::SoftCurrency;
    buys_ = price_ <= 0 || PlayerData::Instance()->CanAfford(currency, price_);
    Close();
    if (!buys_) GameManager::OpenShopFor(currency);
}

void UIPopupPromoConfirm::OnLeft() {
    Remove();
    goods->Fill({});
    GiveAnswer(buys_);
}

void UIPopupPromoConfirm::OnHide() {
    goods->Fill({});
    GiveAnswer(false);
}

void UIPopupPromoConfirm::GiveAnswer(bool buys) {
    if (const Answer callback = std::exchange(callback_, nullptr)) callback(buys);
}
