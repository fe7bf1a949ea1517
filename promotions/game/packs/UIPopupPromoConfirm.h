#pragma once
// Shows the goods of a pack and asks whether to buy it. Open it with UIRoot::ShowPopupPromoConfirm.
#include <functional>
#include <string>
#include <vector>

#include "promotions/game/panels/PromoPriceRow.h"
#include "protocol/forward.h"
#include "ui/UIWindow.h"

class UIPromoGoods;

class UIPopupPromoConfirm : public UIWindow {
public:
    using Products = std::vector<vazizo::user_info_update>;
    using Answer = std::function<void(bool)>;

    // Set by the scene
    engine::Ref<engine::Text> tfTitle;
    engine::Ref<UIPromoGoods> goods;
    PromoPriceRow priceRow;

    // With a product id, that product's price is shown, not `price`. `callback` is called once, after the popup closes.
    using UIWindow::OnShow;
    void OnShow(const Products& updates, int price, bool hardCurrency, const std::string& title, const Answer& callback,
                const std::string& inAppProductId);
    void OnHide() override;  // calls `callback` with false, unless it was called already
    void OnClose() { Close(); }
    void Signal_OnBuyRelease();

private:
    void OnLeft() override;
    void GiveAnswer(bool buys);

    Answer callback_;
    int price_ = 0;  // 0 for a product: its purchase checks the money itself
    bool costsCash_ = false, buys_ = false;
};
