#include "promotions/game/panels/PromoPriceRow.h"

#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "economy/goods/ProductData.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"

DESCRIBE_RECORD(PromoPriceRow) {
    FIELDS(tfPrice, tfPrevPrice, tfDiscount, currencyIcon, discountGo, actionIndex);
}

void PromoPriceRow::Fill(const std::string& productId) const {
    const auto product = ConfigurationManager::Instance()->GetProductInfo(productId);
    const RezideDoVeda* seller = RezideDoVeda::Instance();
    if (!product || !seller) return;
    const int discount = product->freePercentage;
    ShowText(tfPrice, seller->CanSell(productId) ? seller->GetPriceText(productId) : Translate("deal_not_available"));
    ShowText(tfPrevPrice, discount > 0 ? seller->GetPreviousPriceText(productId, discount) : "");
    ShowText(tfDiscount, Translate("percentage_off", discount));
    Show(tfPrevPrice, discount > 0 && seller->CanSell(productId));
    Show(discountGo, discount > 0);
    Show(currencyIcon, product->purchaseType == "soft_purchase");
    if (currencyIcon) shop::ShowCurrency(currencyIcon, product->currency);
}
