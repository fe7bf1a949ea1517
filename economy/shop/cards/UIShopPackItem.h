#pragma once
// A pack of coins or cash, in either shop: what is in it, how much of that is a bonus, and its price.
#include <string>

#include "economy/shop/cards/UIShopPurchaseItem.h"
#include "engine/base/Math.h"

namespace engine {
class Button;
class RectTransform;
class Text;
class UIImage;
}  // namespace engine

class UIShopPackItem : public UIShopPurchaseItem {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> OfferGo, PrevPriceGo;
    engine::Ref<engine::Text> tfOfferPerc, tfPrevPrice, tfTotal, tfPrice;
    engine::Ref<engine::RectTransform> lineRectTransform;  // strikes out the amount without the bonus
    engine::Ref<engine::UIImage> icon, priceIcon;
    engine::Ref<engine::Button> button;
    float rowWidthMult = 16, minRowWidth = 30, maxRowWidth = 250;  // the line's width: per character, least, most

    std::string productId;
    bool isHardCurrency = false;
    int rowIndex = -1;  // 0 is the largest pack

protected:
    void ShowPack(const std::string& purchaseId);
};

// In the scrolling shop.
class UIShopCurrencyItem : public UIShopPackItem {
public:
    engine::Ref<engine::Text> tfTitle;
    engine::Ref<engine::SceneObject> oldGFXExtraGO, newGFXExtraGO;
    engine::Color prevPriceHardCurrColor, priceHardCurrColor;

    void Setup(const Product& purchase) override;
    void Signal_OnClick();

private:
    void ShowIcon();
};

// In the shop's popup.
class UIShopCashGoldItem : public UIShopPackItem {
public:
    engine::Ref<engine::SceneObject> TagGo;
    engine::Ref<engine::Text> tfTag;

    void Setup(bool hardCurrency, int row);
    void Setup(const Product& purchase) override;
    void Signal_OnClick();

private:
    engine::Ref<engine::SceneObject> piles_[2];  // of coins and of cash, each made once
};
