#include "economy/shop/cards/UIShopPurchaseItem.h"

#include "economy/goods/ProductData.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE(UIShopPurchaseItem) {}

DESCRIBE(UIShopDefaultItem, UIShopPurchaseItem) {
    FIELDS(tfProductName, tfProductPrice, productCurrencyIcon);
}

DESCRIBE(UIShopUpgradeItem, UIShopPurchaseItem) {
    FIELDS(tfTitle, tfDescription);
}

void UIShopDefaultItem::Setup(const Product& purchase) {
    currentData = purchase;
    tfProductName->SetText(purchase->id);
    ShowNumber(tfProductPrice, purchase->price);
}

void UIShopUpgradeItem::Setup(const Product& purchase) {
    currentData = purchase;
    tfTitle->SetText("UPGRADE");
    tfDescription->SetText("Please, update the game to be able to see this content");
}
